/*
 * Lays out the editing of a property together with its partner: a key toggle, value fields, a pad
 * to drag on, and ways to other properties and editors. Opening a property goes through
 * `modes.openProperty`, after which new props decide what is shown. The pad works with sides as
 * they are shown, while the project stores them unscaled, so they are converted on the way in and
 * again on the way out.
 */
import { ArrowClockwiseIcon } from '@phosphor-icons/react/dist/csr/ArrowClockwise';
import { ArrowsOutCardinalIcon } from '@phosphor-icons/react/dist/csr/ArrowsOutCardinal';
import { CrosshairIcon } from '@phosphor-icons/react/dist/csr/Crosshair';
import { ResizeIcon } from '@phosphor-icons/react/dist/csr/Resize';
import { SlidersHorizontalIcon } from '@phosphor-icons/react/dist/csr/SlidersHorizontal';
import { type AnimatableProperty, layerPoseAt, propertyValueAt } from '#animation/document';
import { translate } from '#platform';
import { Button, IconButton, remembered } from '#platform/ui';
import { CurveGlyph } from '../curves/CurveGlyph';
import { KeyToggle } from '../keys/KeyToggle';
import type { PropertyValues } from '../pad/padValues';
import { ValueAdjustPad } from '../pad/ValueAdjustPad';
import { useAtTime, useOwner, useTimeline } from '../panel/useTimeline';
import type { EditedProperty } from './EditedProperty';
import { PropertySelect } from './PropertySelect';
import { PropertyValueField } from './PropertyValueField';
import styles from './PropertyWorkspace.module.css';
import { propertyLabel } from './propertyLabels';
import { ShapeFields } from './ShapeFields';
import { shownPropertyOf } from './ShownProperty';
import { shownProperties } from './shownProperties';
import { usePropertyScale } from './usePropertyScale';

/** A property and its partner: their values, their key, and a field on which they are dragged. */
export function PropertyWorkspace({ layer, property, isLocked }: EditedProperty) {
  const { core, modes } = useTimeline();
  // For `x` these are `x` and `y`, for `rotation` only itself. Each one gets a value field, but
  // the key toggle shows and reports `property` alone.
  const shown = shownProperties(property);
  // Read while drawing, without listening for changes, so a resized window gets its other number
  // of decimals only at the next draw.
  const isPhone = matchMedia('(width < 640px)').matches;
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
        <EditorButtons />
      </div>
      <div className={styles.values}>
        <div className={styles.fields}>
          {shown.map((id) => (
            <PropertyValueField
              key={id}
              shown={shownPropertyOf(layer, id)}
              disabled={isLocked}
              decimals={isPhone ? 1 : 3}
              icon={
                <Button
                  kind="quiet"
                  className={styles.name}
                  aria-label={translate('Выбрать свойство: {v0}, {v1}', { v0: layer.name, v1: propertyLabel(id) })}
                  aria-pressed={id === property}
                  onClick={() => modes.openProperty(layer.id, id)}
                >
                  {shortNames[id] ?? propertyLabel(id)}
                </Button>
              }
              onStart={() => modes.openProperty(layer.id, id)}
            />
          ))}
        </div>
        <ShapeFields layer={layer} property={property} isLocked={isLocked} />
        <ValuePad layer={layer} property={property} isLocked={isLocked} />
      </div>
      <PropertyButtons layerId={layer.id} isComposition={!!layer.compositionId} property={property} />
    </div>
  );
}

/** Drawn again only when one of the values at the playhead is another one. */
function ValuePad({ layer, property, isLocked }: EditedProperty) {
  const properties = shownProperties(property);
  const { core } = useTimeline();
  // Without `onAdjustValues` the pad is given no `onAdjust` at all, instead of one that does
  // nothing.
  const { width, height, onAdjustValues } = useOwner(({ project: { width, height }, onAdjustValues }) => ({
    width,
    height,
    onAdjustValues,
  }));
  // The result is not used: the call is there to draw the pad again. Values of 10 and 20 join to
  // "10 20", and as long as that text stays the same, a moving playhead causes no new draw.
  // Without it, the pose below would stay at an old time, since reading the clock subscribes to
  // nothing.
  useAtTime((time) => properties.map((id) => propertyValueAt(layer, id, time)).join(' '));
  const pose = layerPoseAt(layer, core.input.time.now());
  // Both scales are fetched whatever the property is, because hooks have to run in the same order
  // at each draw. A scale of 0.5 means that a stored width of 200 is shown as 100.
  const sides = { width: usePropertyScale(layer.id, 'width'), height: usePropertyScale(layer.id, 'height') };
  return (
    <ValueAdjustPad
      pose={{ ...pose, ...withSides(pose, sides), locked: isLocked || pose.locked }}
      properties={properties}
      composition={{ width, height }}
      {...(onAdjustValues && {
        onAdjust: (id, values, phase) => {
          // The pad reports shown sides, so the reciprocal scales lead back to stored ones: at a
          // scale of 0.5, a width dragged to 120 is sent as 240. The opened property goes along,
          // since the pad may report values of its partner as well.
          const start = onAdjustValues(
            id,
            withSides(values, { width: 1 / sides.width, height: 1 / sides.height }),
            phase,
            property,
          );
          // What the handler returns is in stored units and has to be scaled again for the pad. If
          // it returns nothing, that is passed on as it is.
          return start && withSides(start, sides);
        },
      })}
    />
  );
}

/** The values with sides so many times as long. */
function withSides(values: PropertyValues, scales: Record<'width' | 'height', number>): PropertyValues {
  // A side that is missing stays missing. Multiplying it anyway would add a NaN to values that
  // hold, say, only `x` and `y`.
  const { width, height } = values;
  return {
    ...values,
    ...(width !== undefined && { width: width * scales.width }),
    ...(height !== undefined && { height: height * scales.height }),
  };
}

/** The ways to the other editors of the property. */
const EditorButtons = remembered(function EditorButtons() {
  const { store } = useTimeline();
  // Reduced to a boolean, so that a handler replaced by another one gives the same result as
  // before.
  const canEditCurve = useOwner(({ onGraphTrackChange }) => !!onGraphTrackChange);
  return (
    <>
      <IconButton
        label={translate('Редактировать кривую')}
        data-opens-graph=""
        disabled={!canEditCurve}
        onClick={() => store.setState({ isCurveOpen: true })}
      >
        <CurveGlyph path="M5 17C16 17 14 3 25 3" />
      </IconButton>
      <IconButton label={translate('Управление ключом')} onClick={() => store.setState({ isKeyEditorOpen: true })}>
        <SlidersHorizontalIcon />
      </IconButton>
    </>
  );
});

/**
 * Plain values instead of the layer, which is a new object after an edit; these stay equal while
 * its values are dragged.
 */
interface PropertyButtonsProps {
  layerId: string;
  isComposition: boolean;
  property: AnimatableProperty;
}

/** The ways to the layer's other properties. */
const PropertyButtons = remembered(function PropertyButtons(opened: PropertyButtonsProps) {
  const { modes } = useTimeline();
  // Kept whole as well, since the select at the end takes exactly these props.
  const { layerId, property } = opened;
  // Looking up the pair keeps a button pressed for either half of it: with `y` open the pair is
  // `x` and `y`, which includes the `x` of the position button.
  const shown = shownProperties(property);
  return (
    <div className={styles.rail} data-wide>
      {mainProperties.map(({ label, id, Icon }) => (
        <IconButton
          key={id}
          label={translate(label)}
          active={shown.includes(id)}
          aria-pressed={shown.includes(id)}
          onClick={() => modes.openProperty(layerId, id)}
        >
          <Icon />
        </IconButton>
      ))}
      <PropertySelect {...opened} label={shortNames[property] ?? ''} className={styles.select} />
    </div>
  );
});

/**
 * A pair is listed by its first property only, as opening that shows its partner, too. Properties
 * without a button, such as `opacity`, are reached through the select.
 */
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
