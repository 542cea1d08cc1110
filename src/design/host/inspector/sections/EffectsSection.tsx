/*
 * Lists the effects of the inspected layers and lets them be added, changed, hidden and removed.
 * `inspectList` is told how to read, write and compare effects; each entry it gives holds the
 * effects at one place of the list, one from each layer. An `EffectEditor` shows such an entry as
 * a row and sends its changes through the edit for that place. Kinds go through `kindOf`, so that
 * the two names for the blur of a layer are treated as one throughout.
 */
import { DropHalfIcon } from '@phosphor-icons/react/dist/csr/DropHalf';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { useState } from 'react';
import { type Effect, type EffectType, NODES_WITHOUT_SHADOWS } from '#design/scene';
import { numberText, translate } from '#platform';
import { IconButton, SelectField } from '#platform/ui';
import { type EntryChange, inspectList } from '../fields/inspectList';
import { PropertyNumber } from '../fields/PropertyNumber';
import { partOf, type ValueEdit } from '../fields/ValueEdit';
import type { InspectedLayers } from '../InspectedLayers';
import styles from '../Inspector.module.css';
import { ColorAndAlpha } from '../paints/ColorAndAlpha';
import paintStyles from '../paints/PaintEditor.module.css';
import { PaintRow } from '../paints/PaintRow';
import { Section } from '../Section';
import { sharedValue } from '../sharedValue';
import { translated } from '../translated';

/** Shadows and blurs. */
export function EffectsSection({ layers }: { layers: InspectedLayers }) {
  // Effects are matched by kind alone, so two shadows with different radii still make one entry,
  // whose differing values the editor then shows as mixed. Lists that can't be matched have no
  // entries, and a note takes their place.
  const list = inspectList<Effect>(layers, {
    listsOf: (node) => [node.effects],
    changesFor: (node, change) => ({ effects: change(node.effects) }),
    isAlike: (a, b) => kindOf(a) === kindOf(b),
  });
  const castNone = layers.nodes.every(({ type }) => NODES_WITHOUT_SHADOWS.has(type));
  // The section goes away only if none of the layers can have shadows and there are no common
  // effects to show. Existing ones keep it open, so that they can still be changed or removed.
  if (castNone && !list.entries?.length) return null;
  return (
    <Section
      title={translate('Эффекты')}
      {...(list.entries && { count: list.entries.length })}
      actions={
        <IconButton label={translate('Добавить эффект')} onClick={() => list.add(newEffect)}>
          <PlusIcon />
        </IconButton>
      }
    >
      {!list.entries && <p className={styles.note}>{translate('Нажмите +, чтобы заменить смешанные эффекты')}</p>}
      {list.entries?.map((effects, k) => (
        <EffectEditor
          // biome-ignore lint/suspicious/noArrayIndexKey: an effect is its place
          key={k}
          label={`${translate('Эффект')} ${k + 1}`}
          effects={effects}
          edit={list.at(k)}
          onRemove={() => list.remove(k)}
        />
      ))}
    </Section>
  );
}

interface EffectEditorProps {
  label: string;
  /** The same one of several layers. */
  effects: readonly Effect[];
  /**
   * Takes plain fields, such as `{ type: next }`, or a function of the effect. An offset needs the
   * latter: changing x must keep the y of each effect, which may differ from layer to layer.
   */
  edit: ValueEdit<EntryChange<Effect>>;
  onRemove(): void;
}

function EffectEditor({ label, effects, edit, onRemove }: EffectEditorProps) {
  // Entries are keyed by their index, so being open belongs to the place: when the first effect is
  // removed, the next one moves up and takes over its state.
  const [isOpen, setOpen] = useState(false);
  // The first effect can speak for all of them, as an entry holds effects of one kind. The list
  // must not be empty.
  const kind = kindOf(effects[0]);
  // One visible effect is enough for the row to count as visible. If one of two is hidden, the
  // first press hides both and the next shows both.
  const visible = effects.some((effect) => effect.visible);
  const shared = <Value,>(read: (effect: Effect) => Value) => sharedValue(effects, read);
  const isShadow = kind === 'DROP_SHADOW' || kind === 'INNER_SHADOW';
  // A shadow with offset 0 and 4 and radius 12 gives 0, 4, 12, and a blur just its radius. Without
  // a common value the row says that they differ.
  const figures = shared(({ offset, radius }) => (isShadow ? [offset.x, offset.y, radius] : [radius]));
  // A kind that isn't offered stays in the list while the effect has it. For GLASS there are five
  // options; once a shadow is chosen there are four, and GLASS can't be picked again.
  const options = translated(effectKinds.filter(({ id, isOffered }) => isOffered || id === kind));
  return (
    <PaintRow
      label={label}
      isVisible={visible}
      onToggle={() => edit.set({ visible: !visible })}
      onRemove={onRemove}
      value={
        <button type="button" aria-expanded={isOpen} className={paintStyles.name} onClick={() => setOpen(!isOpen)}>
          <DropHalfIcon size={16} />
          <span>{options.find(({ id }) => id === kind)?.name}</span>
          <span className={paintStyles.figures}>
            {figures?.map((figure) => numberText(figure, 1)).join(', ') ?? translate('Разные')}
          </span>
        </button>
      }
    >
      {isOpen && (
        <>
          <SelectField
            aria-label={translate('Тип эффекта')}
            options={options}
            value={kind}
            onChange={(next) => edit.set({ type: next })}
          />
          <div className={styles.pair}>
            <PropertyNumber
              label={translate('Смещение X')}
              value={shared(({ offset }) => offset.x)}
              edit={partOf(edit, (x) => ({ offset }) => ({ offset: { ...offset, x } }))}
            />
            <PropertyNumber
              label={translate('Смещение Y')}
              value={shared(({ offset }) => offset.y)}
              edit={partOf(edit, (y) => ({ offset }) => ({ offset: { ...offset, y } }))}
            />
            <PropertyNumber
              label={translate('Радиус')}
              value={shared(({ radius }) => radius)}
              min={0}
              max={500}
              edit={partOf(edit, (next) => ({ radius: next }))}
            />
            <PropertyNumber
              label={translate('Расширение')}
              value={shared(({ spread }) => spread)}
              min={-500}
              max={500}
              edit={partOf(edit, (next) => ({ spread: next }))}
            />
            <ColorAndAlpha
              label={translate('Цвет эффекта')}
              alphaLabel={translate('Непрозрачность %')}
              colors={effects.map(({ color }) => color)}
              edit={partOf(edit, (change) => ({ color }) => ({ color: change(color) }))}
            />
          </div>
        </>
      )}
    </PaintRow>
  );
}

/**
 * Leaving this name out of the type keeps it from getting a second entry in the list of kinds.
 */
type EffectKind = Exclude<EffectType, 'FOREGROUND_BLUR'>;

/** Files have a name of their own for the blur of a layer. */
function kindOf({ type }: Effect): EffectKind {
  // Only what is shown and compared is mapped. The effect keeps the type it has until another is
  // chosen.
  return type === 'FOREGROUND_BLUR' ? 'LAYER_BLUR' : type;
}

/** Those that aren't offered come with files. */
const effectKinds: readonly { id: EffectKind; name: string; isOffered?: boolean }[] = [
  { id: 'DROP_SHADOW', name: 'Тень', isOffered: true },
  { id: 'INNER_SHADOW', name: 'Внутренняя тень', isOffered: true },
  { id: 'LAYER_BLUR', name: 'Размытие слоя', isOffered: true },
  { id: 'BACKGROUND_BLUR', name: 'Размытие фона', isOffered: true },
  { id: 'REPEAT', name: 'Повторение' },
  { id: 'SYMMETRY', name: 'Симметрия' },
  { id: 'GRAIN', name: 'Зерно' },
  { id: 'NOISE', name: 'Шум' },
  { id: 'GLASS', name: 'Стекло' },
  { id: 'CUSTOM', name: 'Особый эффект' },
];

/**
 * Each press of the plus passes on this very object, so edits have to build new objects, as those
 * of the offset do, and not write into it.
 */
const newEffect: Effect = {
  type: 'DROP_SHADOW',
  color: { r: 0, g: 0, b: 0, a: 0.25 },
  offset: { x: 0, y: 4 },
  radius: 12,
  spread: 0,
  visible: true,
};
