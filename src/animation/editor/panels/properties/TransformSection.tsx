/*
 * Lays out the fields for a layer's position, size, scale, rotation, opacity and anchor, and below
 * them the buttons that align the selection to the composition. Each field reads and writes its
 * own property through `PropertyField`, so this component holds no values. The alignment buttons
 * are drawn from the table at the end and call the layer operations with an axis and an edge.
 * `isFixed` governs the fields and `canAlign` the alignment, independently of each other.
 */
import { AlignBottomSimpleIcon } from '@phosphor-icons/react/dist/csr/AlignBottomSimple';
import { AlignCenterHorizontalSimpleIcon } from '@phosphor-icons/react/dist/csr/AlignCenterHorizontalSimple';
import { AlignCenterVerticalSimpleIcon } from '@phosphor-icons/react/dist/csr/AlignCenterVerticalSimple';
import { AlignLeftSimpleIcon } from '@phosphor-icons/react/dist/csr/AlignLeftSimple';
import { AlignRightSimpleIcon } from '@phosphor-icons/react/dist/csr/AlignRightSimple';
import { AlignTopSimpleIcon } from '@phosphor-icons/react/dist/csr/AlignTopSimple';
import { LinkSimpleIcon } from '@phosphor-icons/react/dist/csr/LinkSimple';
import { translate } from '#platform';
import { Button, Details, IconButton } from '#platform/ui';
import { canEditLayer } from '../../commands/conditions';
import { useEditor } from '../../useEditor';
import { PropertyField } from './PropertyField';
import styles from './Section.module.css';

/** Where the layer stands, how large it is and how it is turned. */
export function TransformSection({ isFixed }: { isFixed: boolean }) {
  const { screen, layers } = useEditor();
  // Only shown and toggled here. The W and H fields each commit just their own property, so any
  // ratio has to be kept behind `setSelectedLayerValues`.
  const aspectLocked = useEditor((state) => state.aspectLocked);
  // Of several layers, those that aren't locked are aligned all the same.
  const canAlign = useEditor(canEditLayer);
  // A disabled fieldset disables every control inside it, so `isFixed` also reaches the aspect
  // lock in the heading. The centre button stands outside both fieldsets and needs its own
  // `disabled`. All `min` and `max` are stored numbers that `PropertyField` multiplies by its
  // scale: with a factor of 100, the range of -10 to 10 for `scaleX` would show as -1000 to 1000.
  // W and H start at 0.01 so that a size can't be typed as zero. `useSections` falls back to the
  // name `transform` and scrolls to the very top for it.
  return (
    <section className={styles.section} data-section="transform">
      <fieldset className={styles.fields} disabled={isFixed}>
        <h3 className={styles.heading}>
          {translate('Трансформация')}
          <IconButton
            label={translate('Сохранять пропорции')}
            active={aspectLocked}
            aria-pressed={aspectLocked}
            onClick={screen.toggleAspectLock}
          >
            <LinkSimpleIcon />
          </IconButton>
        </h3>
        <div className={styles.pairs}>
          <PropertyField property="x" caption="X" min={-10_000} max={10_000} />
          <PropertyField property="y" caption="Y" min={-10_000} max={10_000} />
          <PropertyField property="width" caption="W" min={0.01} max={16_384} />
          <PropertyField property="height" caption="H" min={0.01} max={16_384} />
        </div>
        <PropertyField property="scaleX" caption="Scale X, %" min={-10} max={10} />
        <PropertyField property="scaleY" caption="Scale Y, %" min={-10} max={10} />
        <PropertyField property="rotation" caption="Rotation °" min={-10_000} max={10_000} />
        <PropertyField property="opacity" caption="Opacity %" min={0} max={100} />
        <Details title={translate('Якорь и параметры размера')}>
          <div className={styles.section}>
            <PropertyField property="anchorX" caption="Anchor X" min={-10_000} max={10_000} />
            <PropertyField property="anchorY" caption="Anchor Y" min={-10_000} max={10_000} />
            <p className={styles.note}>
              {translate('W/H — размер геометрии до масштаба. Рамка меняет масштаб; поворот сохраняется.')}
            </p>
          </div>
        </Details>
      </fieldset>
      <fieldset className={styles.buttons} disabled={!canAlign} aria-label={translate('Быстрое выравнивание')}>
        {alignments.map(({ label, Icon, axis, edge }) => (
          <IconButton
            key={label}
            label={translate(label)}
            onClick={() => layers.alignSelectionToComposition(axis, edge)}
          >
            <Icon />
          </IconButton>
        ))}
      </fieldset>
      <Button disabled={!canAlign} onClick={layers.centerSelection}>
        {translate('По центру холста')}
      </Button>
    </section>
  );
}

/**
 * `min` is the left edge on x and the top edge on y. `as const` keeps the axes and edges as
 * literal types instead of plain strings. The label is also the React key, so no two entries may
 * share one.
 */
const alignments = [
  { label: 'По левому краю', Icon: AlignLeftSimpleIcon, axis: 'x', edge: 'min' },
  { label: 'По центру X', Icon: AlignCenterHorizontalSimpleIcon, axis: 'x', edge: 'center' },
  { label: 'По правому краю', Icon: AlignRightSimpleIcon, axis: 'x', edge: 'max' },
  { label: 'По верхнему краю', Icon: AlignTopSimpleIcon, axis: 'y', edge: 'min' },
  { label: 'По центру Y', Icon: AlignCenterVerticalSimpleIcon, axis: 'y', edge: 'center' },
  { label: 'По нижнему краю', Icon: AlignBottomSimpleIcon, axis: 'y', edge: 'max' },
] as const;
