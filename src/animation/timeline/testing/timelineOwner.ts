/*
 * Builds a small animation project and an in-memory owner for a timeline. Operations write to one
 * store, and the owner reads from that same store, so a request shows up as new state at once. Key
 * drags also share `dragged`, which holds the project from before the drag until it ends or is
 * cancelled.
 */
import { createStore } from 'zustand/vanilla';
import {
  type AnimationProject,
  createLayer,
  createProject,
  deleteSelectedKeyframes,
  type KeyRef,
  shiftSelectedKeyframes,
  snapToFrame,
  type Track,
} from '#animation/document';
import { derivedStore } from '#platform';
import type { ShownInTimeline, TimelineOperations, TimelineOwner } from '../panel/TimelineOwner';

/** A composition of 3 s at 60 fps. Each layer has the keys "x0", "x1" and "x2" at 0.5, 1 and 2 s, and "y0" to "y2" at 0.5, 1 and 2.5 s. */
export function timelineProject(): AnimationProject {
  const project = { ...createProject(), duration: 3, fps: 60 };
  // Ids come from the track name and index, so every layer has its own "x0"; a key id alone
  // doesn't tell the layer.
  const track = (name: string, ...times: number[]): Track =>
    times.map((time, k) => ({ id: `${name}${k}`, time, value: 0, easing: 'linear' }));
  const layers = ['a', 'b', 'locked'].map((id) =>
    createLayer('star', project, {
      id,
      name: id,
      locked: id === 'locked',
      tracks: { x: track('x', 0.5, 1, 2), y: track('y', 0.5, 1, 2.5) },
    }),
  );
  return { ...project, layers };
}

/** Keeps what a timeline shows, and does what it asks for, as the editor would. */
export function createTimelineOwner(project = timelineProject()) {
  const store = createStore<ShownInTimeline & { time: number }>(() => ({
    project,
    selected: 'a',
    selectedKeys: [],
    layerSelection: null,
    readOnly: false,
    scrollSensitivity: 1,
    keyframeMode: 'ae',
    autoKey: false,
    canPasteKey: false,
    time: 0,
  }));
  // Null when no drag is under way.
  let dragged: AnimationProject | null = null;

  function moveKeys(keys: readonly KeyRef[], delta: number, isFinal: boolean, isCopy: boolean) {
    // Each step starts from the project before the drag, so `delta` is the whole distance so far:
    // steps of 0.1 and then 0.3 move the keys by 0.3, not 0.4.
    const start = dragged ?? store.getState().project;
    const shifted = shiftSelectedKeyframes(start, keys, delta, isCopy ? 'duplicate' : 'move');
    dragged = isFinal ? null : start;
    store.setState({ project: shifted.project });
  }

  const operations: TimelineOperations = {
    onTime: (time) => store.setState({ time: snapToFrame(time, 60, 3) }),
    onSelect: (selected) => store.setState({ selected, layerSelection: null, selectedKeys: [] }),
    onDeselect: () => store.setState({ selected: null }),
    onSelectKeys: (selectedKeys) => store.setState({ selectedKeys }),
    onMoveKeys: moveKeys,
    onCancelMoveKeys() {
      // After the final step `dragged` is null, so a late cancel leaves the finished move alone.
      if (dragged) store.setState({ project: dragged });
      dragged = null;
    },
    onDeleteKeys(keys) {
      const { project, time } = store.getState();
      store.setState({ project: deleteSelectedKeyframes(project, keys, time), selectedKeys: [] });
    },
    // The last layer of the selection becomes the selected one: `['a', 'b']` selects "b", while
    // null or an empty list selects none.
    onLayerSelection: (layerSelection) => store.setState({ layerSelection, selected: layerSelection?.at(-1) ?? null }),
    onKeyframeMode() {},
    onToggleKey() {},
    onValue() {},
    onShapeValue() {},
    onToggle() {},
    onAdd() {},
  };
  const owner: TimelineOwner = {
    ...operations,
    shown: derivedStore([store], () => {
      // Time goes through `owner.time` instead, whose subscribers hear every store change, not
      // just those of time.
      const { time: _, ...shown } = store.getState();
      return shown;
    }),
    time: { now: () => store.getState().time, subscribe: store.subscribe },
  };

  return {
    store,
    owner,
    /** When the keys of a layer's property come, in frames. */
    framesOf(layerId: string, property: 'x' | 'y'): number[] {
      const layer = store.getState().project.layers.find(({ id }) => id === layerId);
      // Rounding hides floating-point error in the times; "x" starts out as 30, 60 and 120. An
      // unknown layer gives an empty list.
      return (layer?.tracks[property] ?? []).map(({ time }) => Math.round(time * 60));
    },
  };
}
