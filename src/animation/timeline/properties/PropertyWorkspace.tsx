import { ArrowClockwiseIcon } from '@phosphor-icons/react/dist/csr/ArrowClockwise';
import { ArrowsOutCardinalIcon } from '@phosphor-icons/react/dist/csr/ArrowsOutCardinal';
import { CrosshairIcon } from '@phosphor-icons/react/dist/csr/Crosshair';
import { ResizeIcon } from '@phosphor-icons/react/dist/csr/Resize';
import { SlidersHorizontalIcon } from '@phosphor-icons/react/dist/csr/SlidersHorizontal';
import { type AnimatableProperty, layerPoseAt } from '#animation/document';
import { propertyLabel, translate } from '#platform';
import { IconButton } from '#platform/ui';
import { CurveGlyph } from '../curves/CurveGlyph';
import { KeyToggle } from '../keys/KeyToggle';
import { ValueAdjustPad } from '../pad/ValueAdjustPad';
import { useCurrentTime } from '../panel/useCurrentTime';
import { useOwner, useTimeline } from '../panel/useTimeline';
import type { EditedProperty } from './EditedProperty';
import { PropertySelect } from './PropertySelect';
import { PropertyValueField } from './PropertyValueField';
import styles from './PropertyWorkspace.module.css';
import { ShapeFields } from './ShapeFields';
import { shownProperties } from './shownProperties';

/** A property and its partner: their values, their key, and a field on which they are dragged. */
export function PropertyWorkspace({ layer, property, isLocked }: EditedProperty) {
  const { core, modes, store } = useTimeline();
  const { project, onAdjustValues, onGraphTrackChange } = useOwner();
  const shown = shownProperties(property);
  const pose = layerPoseAt(layer, useCurrentTime());

  return (
    <div className={styles.workspace}>
      <div className={styles.rail}>
        <KeyToggle
          track={layer.tracks[property]}
          disabled={isLocked}
          onToggle={() => core.input.onToggleKey(layer.id, property)}
          label={(isKeyed) =>
            translate('{v0} ключ: {v1}', {
              v0: translate(isKeyed ? 'Удалить' : 'Добавить'),
              v1: propertyLabel(property),
            })
          }
        />
        <IconButton
          label={translate('Редактировать кривую')}
          disabled={!onGraphTrackChange}
          onClick={() => store.setState({ isCurveOpen: true })}
        >
          <CurveGlyph path="M5 17C16 17 14 3 25 3" />
        </IconButton>
        <IconButton label={translate('Управление ключом')} onClick={() => store.setState({ isKeyEditorOpen: true })}>
          <SlidersHorizontalIcon />
        </IconButton>
      </div>
      <div className={styles.values}>
        <div className={styles.fields}>
          {shown.map((id) => (
            <PropertyValueField
              key={id}
              layer={layer}
              property={id}
              disabled={isLocked}
              caption={shortNames[id] ?? propertyLabel(id)}
              {...(id === property && shown.length > 1 && { className: styles.active })}
              onStart={() => modes.openProperty(layer.id, id)}
            />
          ))}
        </div>
        <ShapeFields layer={layer} property={property} pose={pose} isLocked={isLocked} />
        <ValueAdjustPad
          pose={isLocked ? { ...pose, locked: true } : pose}
          properties={shown}
          composition={project}
          {...(onAdjustValues && { onAdjust: onAdjustValues })}
        />
      </div>
      <div className={styles.rail} data-wide>
        {mainProperties.map(({ label, id, Icon }) => (
          <IconButton
            key={id}
            label={translate(label)}
            active={shown.includes(id)}
            aria-pressed={shown.includes(id)}
            onClick={() => modes.openProperty(layer.id, id)}
          >
            <Icon />
          </IconButton>
        ))}
        <PropertySelect
          layer={layer}
          property={property}
          label={shortNames[property] ?? ''}
          className={styles.select}
        />
      </div>
    </div>
  );
}

const mainProperties: readonly { label: string; id: AnimatableProperty; Icon: typeof ResizeIcon }[] = [
  { label: 'Позиция', id: 'x', Icon: ArrowsOutCardinalIcon },
  { label: 'Поворот', id: 'rotation', Icon: ArrowClockwiseIcon },
  { label: 'Масштаб', id: 'scaleX', Icon: ResizeIcon },
  { label: 'Якорь', id: 'anchorX', Icon: CrosshairIcon },
];

/** Two fields beside each other have no room for more. */
const shortNames: Partial<Record<AnimatableProperty, string>> = {
  x: 'X',
  y: 'Y',
  scaleX: 'X',
  scaleY: 'Y',
  anchorX: 'X',
  anchorY: 'Y',
  width: 'W',
  height: 'H',
};
