/*
 * Shows the graph editor for one property and connects it with the timeline. An owner object
 * stands between them: project, selection and lock reach the graph through a derived store, while
 * selected keys, times and changes go back to the timeline's input.
 */
import { useState } from 'react';
import { type AnimatableProperty, type Layer, restValue, type Track } from '#animation/document';
import { derivedStore } from '#platform';
import { useFocusReturn } from '#platform/ui';
import type { GraphOwner } from '../graph/GraphState';
import { KeyframeGraphEditor } from '../graph/KeyframeGraphEditor';
import type { TimelineCore } from '../panel/TimelineCore';
import { useTimeline } from '../panel/useTimeline';
import type { EditedProperty } from './EditedProperty';
import styles from './PropertyGraph.module.css';
import { propertyLabel } from './propertyLabels';
import { propertyRanges } from './propertyRanges';
import { propertyUnit } from './propertyUnits';
import { usePropertyScale } from './usePropertyScale';

/** The value graph of a property; there is one for each layer and property (by a React `key`). */
export function PropertyGraph({ layer, property }: EditedProperty) {
  const { core, store } = useTimeline();
  // Built once, by the lazy initial state. Later props do not reach it, so another layer or
  // property needs a new `key`, while changes of the same layer arrive through the store.
  const [owner] = useState(() => propertyGraphOwner(core, layer, property));
  // Closed, it leaves the line of its property behind, or the editor of that with a button of its own.
  useFocusReturn(`[data-opens-graph="${layer.id} ${property}"], [data-opens-graph=""]`);
  return (
    <div className={styles.room}>
      <KeyframeGraphEditor
        owner={owner}
        label={propertyLabel(property)}
        scale={usePropertyScale(layer.id, property)}
        unit={propertyUnit(property)}
        onClose={() => store.setState({ mode: 'layer', isCurveOpen: false })}
      />
    </div>
  );
}

function propertyGraphOwner(core: TimelineCore, opened: Layer, property: AnimatableProperty): GraphOwner {
  const { id: layerId } = opened;
  const [min, max] = propertyRanges[property];
  // In stored units. Scales are stored as factors and shown times 100, so their step of 0.01 is
  // one percent.
  const bounds = { min, max, step: property.startsWith('scale') ? 0.01 : 0.1 };
  /** As it was last, when it has just been deleted. */
  let layer = opened;
  const shown = derivedStore([core.owner.shown], () => {
    const { project, selectedKeys, readOnly } = core.input;
    layer = project.layers.find(({ id }) => id === layerId) ?? layer;
    // Only the key selected last can be marked in the graph. If that belongs to another layer or
    // property, nothing is marked, even when an earlier selected key lies on this track.
    const key = selectedKeys.at(-1);
    return {
      track: layer.tracks[property] ?? noKeys,
      duration: project.duration,
      fps: project.fps,
      fallback: restValue(layer, property),
      bounds,
      selectedId: key?.layerId === layerId && key.property === property ? key.id : null,
      disabled: readOnly || layer.locked === true,
    };
  });
  return {
    shown,
    time: core.owner.time,
    // Replaces the whole selection, keys of other layers included; null empties it.
    onSelect: (id) => core.input.onSelectKeys(id === null ? [] : [{ layerId, property, id }]),
    onTime: (time) => core.input.onTime(time),
    // The handler is looked up at each change, so a replaced one is used at once, and a missing
    // one drops the change.
    onChange: (...step) => core.input.onGraphTrackChange?.(layerId, property, ...step),
  };
}

/**
 * One shared array, so a property without keys gives the same track each time instead of a new
 * one.
 */
const noKeys: Track = [];
