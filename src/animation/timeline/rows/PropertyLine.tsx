/*
 * Renders a row for one property: labels and controls on the left, the track of keys on the right.
 * The labels come in a wide form with every control and a narrow one with only a key toggle and a
 * button. Both act through the timeline's modes and the owner's callbacks, and both are disabled
 * by a read-only timeline or a locked layer, save for what merely opens or focuses a property.
 */
import { TimerIcon } from '@phosphor-icons/react/dist/csr/Timer';
import type { KeyRef } from '#animation/document';
import { numberText, translate } from '#platform';
import { classNames, IconButton, remembered } from '#platform/ui';
import { CurveGlyph } from '../curves/CurveGlyph';
import { KeyNavigator } from '../keys/KeyNavigator';
import { KeyTrack } from '../keys/KeyTrack';
import { keySwitch } from '../keys/keySwitch';
import { PropertyKeyToggle } from '../keys/PropertyKeyToggle';
import { useOwner, useTimeline } from '../panel/useTimeline';
import { PropertyValueField, useShownValue } from '../properties/PropertyValueField';
import { propertyLabel } from '../properties/propertyLabels';
import { propertyUnit } from '../properties/propertyUnits';
import type { ShownProperty } from '../properties/ShownProperty';
import styles from './Lines.module.css';
import propertyStyles from './PropertyLine.module.css';
import { Strip } from './Strip';
import { lineName } from './timelineLines';

interface PropertyLineProps extends ShownProperty {
  top: number;
  height: number;
  /** The length of the tracks, in pixels. */
  length: number;
  pixelsPerSecond: number;
  /** Seconds; what lies outside is out of view. */
  from: number;
  to: number;
  /**
   * Becomes data-active on the labels; false turns into undefined there, so that React drops the
   * attribute instead of writing "false".
   */
  isActive: boolean;
  /** The selected keys of this property. */
  selectedKeys: readonly KeyRef[];
  isManySelected: boolean;
  readOnly: boolean;
  isNarrow: boolean;
  /** How far the target of a key reaches where there is room, in pixels. */
  reach: number;
}

/** One property of a layer: its value at the playhead, and its keys. */
export const PropertyLine = remembered(function PropertyLine(line: PropertyLineProps) {
  // Two separate components, so crossing the width limit mounts the labels anew and loses any
  // state inside them. The data-property-line below is what Overview reads on focus to keep this
  // line in the page while it is scrolled out of view.
  const Labels = line.isNarrow ? NarrowLabels : WideLabels;
  return (
    <div
      className={styles.line}
      style={{ top: line.top, height: line.height }}
      data-line
      data-property-line={lineName(line.layerId, line.property)}
    >
      <div className={classNames(styles.labels, propertyStyles.labels)} data-active={line.isActive || undefined}>
        <Labels shown={line} isDisabled={line.readOnly || line.isLocked} />
      </div>
      <Strip length={line.length} className={styles.keys}>
        <KeyTrack {...line} />
      </Strip>
    </div>
  );
});

interface LabelsProps {
  shown: ShownProperty;
  /**
   * Computed once in PropertyLine from readOnly and isLocked, so both forms of the labels obey the
   * same rule.
   */
  isDisabled: boolean;
}

/**
 * The graph button ignores isDisabled and depends on canEditCurve alone, so the graph of a locked
 * layer can still be opened. In the value field rotation steps by 0.1 and the other properties by
 * 1.
 */
function WideLabels({ shown, isDisabled }: LabelsProps) {
  const { core, modes } = useTimeline();
  const { layerId, layerName, property, track } = shown;
  const name = propertyLabel(property);
  // Only whether the callback exists is picked, so a new function with the same meaning does not
  // change the result.
  const canToggle = useOwner(({ onToggleAnimation }) => !!onToggleAnimation);
  const canEditCurve = useOwner(({ onGraphTrackChange }) => !!onGraphTrackChange);
  // An empty track counts as not animated, just like a missing one.
  const isAnimated = !!track?.length;
  // Makes this property the focus of its layer. A double click on the name goes further and opens
  // the property.
  const focus = () => modes.focusLayer(layerId, property);
  // The text names what a press will do, while the filled icon shows the present state.
  const animationText = translate(isAnimated ? 'Выключить анимацию' : 'Включить анимацию');
  const graphText = translate('График ключевых кадров');
  return (
    <>
      <IconButton
        label={`${animationText}: ${layerName}, ${name}`}
        data-tooltip={animationText}
        disabled={isDisabled || !canToggle}
        {...keySwitch(isAnimated, () => {
          // Focus moves first, so the layer and property are already the current ones when the
          // owner hears of the toggle.
          focus();
          core.input.onToggleAnimation?.(layerId, property);
        })}
      >
        <TimerIcon weight={isAnimated ? 'fill' : 'regular'} />
      </IconButton>
      <button
        type="button"
        className={propertyStyles.name}
        data-tooltip="cut"
        onClick={focus}
        onDoubleClick={() => modes.openProperty(layerId, property)}
      >
        {name}
      </button>
      <PropertyValueField
        shown={shown}
        disabled={isDisabled}
        step={property === 'rotation' ? 0.1 : 1}
        className={propertyStyles.value}
      />
      <span className={propertyStyles.jumps}>
        <KeyNavigator shown={shown} disabled={isDisabled} />
      </span>
      <IconButton
        label={`${graphText}: ${layerName}, ${name}`}
        data-tooltip={graphText}
        data-opens-graph={`${layerId} ${property}`}
        disabled={!canEditCurve}
        onClick={() => modes.openProperty(layerId, property, true)}
      >
        <CurveGlyph path="M5 17C16 17 14 3 25 3" />
      </IconButton>
    </>
  );
}

/** On a phone there is room for the key and the value; a tap opens everything else. */
function NarrowLabels({ shown, isDisabled }: LabelsProps) {
  const { modes } = useTimeline();
  const { layerId, property } = shown;
  // Shown with one decimal at most: 12.34 becomes 12.3, and 12.04 becomes 12, because Number drops
  // the trailing zero that toFixed leaves.
  const value = useShownValue(shown);
  return (
    <>
      <PropertyKeyToggle shown={shown} disabled={isDisabled} />
      <button
        type="button"
        className={propertyStyles.name}
        data-opens-graph={`${layerId} ${property}`}
        onClick={() => modes.openProperty(layerId, property)}
      >
        <span className={styles.text}>{propertyLabel(property)}</span>
        <span className={propertyStyles.number}>
          {numberText(Number(value.toFixed(1)))}
          {propertyUnit(property)}
        </span>
      </button>
    </>
  );
}
