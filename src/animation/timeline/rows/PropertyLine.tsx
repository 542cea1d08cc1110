import { TimerIcon } from '@phosphor-icons/react/dist/csr/Timer';
import type { AnimatableProperty, KeyRef, Layer } from '#animation/document';
import { propertyLabel, translate } from '#platform';
import { classNames, IconButton, remembered } from '#platform/ui';
import { CurveGlyph } from '../curves/CurveGlyph';
import { KeyNavigator } from '../keys/KeyNavigator';
import { KeyToggle } from '../keys/KeyToggle';
import { KeyTrack } from '../keys/KeyTrack';
import { numberText } from '../numbers/numberText';
import { useOwner, useTimeline } from '../panel/useTimeline';
import { PropertyValueField, usePropertyValue } from '../properties/PropertyValueField';
import { propertyUnit } from '../properties/propertyUnits';
import styles from './Lines.module.css';
import propertyStyles from './PropertyLine.module.css';
import { Strip } from './Strip';
import { lineName } from './timelineLines';

interface PropertyLineProps {
  layer: Layer;
  property: AnimatableProperty;
  top: number;
  height: number;
  /** Of the tracks, in pixels. */
  length: number;
  pixelsPerSecond: number;
  /** Seconds; what lies outside is out of view. */
  from: number;
  to: number;
  isActive: boolean;
  /** Of this property. */
  selectedKeys: readonly KeyRef[];
  isManySelected: boolean;
  readOnly: boolean;
  isNarrow: boolean;
  /** How far the target of a key reaches where there is room, in pixels. */
  reach: number;
}

/** One property of a layer: its value at the playhead, and its keys. */
export const PropertyLine = remembered(function PropertyLine(line: PropertyLineProps) {
  const Labels = line.isNarrow ? NarrowLabels : WideLabels;
  return (
    <div
      className={styles.line}
      style={{ top: line.top, height: line.height }}
      data-line
      data-property-line={lineName(line.layer.id, line.property)}
    >
      <div className={classNames(styles.labels, propertyStyles.labels)} data-active={line.isActive || undefined}>
        <Labels {...line} isDisabled={line.readOnly || line.layer.locked} />
      </div>
      <Strip length={line.length} className={styles.keys}>
        <KeyTrack {...line} />
      </Strip>
    </div>
  );
});

interface LabelsProps {
  layer: Layer;
  property: AnimatableProperty;
  isDisabled: boolean;
}

function WideLabels({ layer, property, isDisabled }: LabelsProps) {
  const { modes } = useTimeline();
  const name = propertyLabel(property);
  const { onToggleAnimation, onGraphTrackChange } = useOwner();
  const isAnimated = !!layer.tracks[property]?.length;
  const focus = () => modes.focusLayer(layer.id, property);
  return (
    <>
      <IconButton
        label={`${translate(isAnimated ? 'Выключить анимацию' : 'Включить анимацию')}: ${layer.name}, ${name}`}
        aria-pressed={isAnimated}
        disabled={isDisabled || !onToggleAnimation}
        onClick={() => {
          focus();
          onToggleAnimation?.(layer.id, property);
        }}
      >
        <TimerIcon weight={isAnimated ? 'fill' : 'regular'} />
      </IconButton>
      <button
        type="button"
        className={propertyStyles.name}
        title={name}
        onClick={focus}
        onDoubleClick={() => modes.openProperty(layer.id, property)}
      >
        {name}
      </button>
      <PropertyValueField
        layer={layer}
        property={property}
        disabled={isDisabled}
        step={property === 'rotation' ? 0.1 : 1}
        className={propertyStyles.value}
      />
      <span className={propertyStyles.jumps}>
        <KeyNavigator layer={layer} property={property} disabled={isDisabled} />
      </span>
      <IconButton
        label={`${translate('График ключевых кадров')}: ${layer.name}, ${name}`}
        disabled={!onGraphTrackChange}
        onClick={() => modes.openProperty(layer.id, property, true)}
      >
        <CurveGlyph path="M5 17C16 17 14 3 25 3" />
      </IconButton>
    </>
  );
}

/** On a phone there is room for the key and the value; a tap opens everything else. */
function NarrowLabels({ layer, property, isDisabled }: LabelsProps) {
  const { core, modes } = useTimeline();
  const name = propertyLabel(property);
  const value = usePropertyValue(layer, property);
  return (
    <>
      <KeyToggle
        track={layer.tracks[property]}
        disabled={isDisabled}
        onToggle={() => core.input.onToggleKey(layer.id, property)}
        label={(isKeyed) =>
          translate(isKeyed ? 'Удалить ключ: {property}' : 'Добавить ключ: {property}', {
            property: `${layer.name}, ${name}`,
          })
        }
      />
      <button type="button" className={propertyStyles.name} onClick={() => modes.openProperty(layer.id, property)}>
        <span className={styles.text}>{name}</span>
        <span className={propertyStyles.number}>
          {numberText(Number(value.toFixed(1)))}
          {propertyUnit(property)}
        </span>
      </button>
    </>
  );
}
