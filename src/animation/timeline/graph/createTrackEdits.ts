import { type Keyframe, keyframeValueAt, type Track, withoutKeys } from '#animation/document';
import { sameJson } from '#basics';
import { autoSmoothTangents } from '../curves/autoSmoothTangents';
import { type EasingCurve, withEasingCurve } from '../curves/EasingCurve';
import { insertKeyOnCurve } from '../curves/insertKeyOnCurve';
import { moveKeyWithinNeighbours } from '../curves/moveKeyWithinNeighbours';
import { snapToFrameIndex } from '../curves/snapToFrameIndex';
import { sortedKeysCopy } from '../curves/sortedKeysCopy';
import type { ValueBounds } from '../curves/TrackContext';
import type { GraphCore } from './GraphCore';
import type { OpenEdit } from './GraphState';

export type TrackEdits = ReturnType<typeof createTrackEdits>;

/**
 * All that changes the track. Each edit is one "start", perhaps some "update"s, and one "commit", or one "cancel" when nothing came of it.
 * Only an edit in somebody's hand shows keys of its own: what the owner refuses is gone with it.
 */
export function createTrackEdits(graph: GraphCore) {
  const { store } = graph;
  const openEdit = () => store.getState().edit;
  const isBlocked = () => graph.input.disabled || openEdit() !== null;
  const smoothed = (keys: Track) => (graph.scene().isSmoothing ? autoSmoothTangents(keys) : keys);

  /** Tells the owner that an edit begins. The result are the keys to work from. */
  function start(keyTime?: number): Track {
    const { track, onChange } = graph.input;
    const keys = sortedKeysCopy(track);
    return sortedKeysCopy(onChange(keys, 'start', keyTime) ?? keys);
  }

  /** A whole edit at once. What the owner refuses selects nothing. */
  function edit(change: (keys: Track) => { keys: Track; selectedId?: string | null; keyTime?: number }) {
    const { onChange } = graph.input;
    const before = start();
    const { keys, selectedId, keyTime } = change(before);
    onChange(keys, sameJson(keys, before) ? 'cancel' : 'commit', keyTime);
    if (selectedId !== undefined && sameJson(graph.input.track, keys)) graph.input.onSelect(selectedId);
  }

  /** Moves a key to where `place` wants it, as far as its neighbours and bounds allow. */
  function moveKey(keys: Track, id: string, place: (key: Keyframe) => Place, bounds = graph.input.bounds): Track {
    const key = keys.find((other) => other.id === id);
    if (!key) return keys;
    const { time, value } = place(key);
    return smoothed(moveKeyWithinNeighbours(keys, id, time, value, { ...graph.input, bounds }));
  }

  function editPoint(id: string, place: (key: Keyframe) => Place, bounds?: ValueBounds) {
    edit((before) => {
      const keys = moveKey(before, id, place, bounds);
      const moved = keys.find((key) => key.id === id);
      return { keys, ...(moved && { keyTime: moved.time }) };
    });
  }

  function open(kind: OpenEdit['kind'], keyId: string, keyTime?: number) {
    const { window } = graph.scene();
    const { onChange } = graph.input;
    const keys = start(keyTime);
    store.setState({ edit: { kind, keyId, start: keys, latest: keys, window, onChange } });
  }

  /** Ends the edit in somebody's hand. Tells whether there was one. */
  function close(keepsChange: boolean): boolean {
    const closed = openEdit();
    if (!closed) return false;
    store.setState({ edit: null });
    const isChanged = keepsChange && !sameJson(closed.latest, closed.start);
    const keys = isChanged ? closed.latest : closed.start;
    closed.onChange(keys, isChanged ? 'commit' : 'cancel', draggedTime(closed, keys));
    return true;
  }

  return {
    close,

    /** Puts a key onto the curve at the playhead. */
    addPoint() {
      if (isBlocked()) return;
      const { time, duration, fps, fallback } = graph.input;
      const keyTime = snapToFrameIndex(time, duration, fps);
      edit((before) => {
        const value = keyframeValueAt(before, keyTime, fallback);
        const { keys, id, inserted } = insertKeyOnCurve(before, keyTime, value, graph.input);
        return { keys: inserted ? smoothed(keys) : keys, selectedId: id, keyTime };
      });
    },

    /** Removes a key. `pickNext` chooses the key to select from those that are left and the place of the removed one. */
    removePoint(id: string, pickNext: (rest: Track, index: number) => Keyframe | undefined) {
      if (isBlocked()) return;
      edit((before) => {
        const rest = withoutKeys(before, (key) => key.id === id);
        const index = before.findIndex((key) => key.id === id);
        return { keys: smoothed(rest), selectedId: pickNext(rest, index)?.id ?? null };
      });
    },

    /** Gives a key another time or value. Steps are for the hand: a value that was typed stays as it is. */
    setPoint(id: string, place: { time?: number; value?: number }) {
      const { step: _, ...limits } = graph.input.bounds;
      if (!isBlocked()) editPoint(id, (key) => ({ ...key, ...place }), limits);
    },

    /** Selects a key and moves it by frames, and by steps of its value. */
    nudgePoint(id: string, frames: number, steps: number) {
      if (isBlocked()) return;
      const { fps, bounds, selectedId, onSelect } = graph.input;
      const { min, max } = graph.scene().window;
      const step = bounds.step ?? Math.max(0.001, (max - min) / 100);
      if (id !== selectedId) onSelect(id);
      editPoint(id, ({ time, value }) => ({ time: time + frames / fps, value: value + steps * step }));
    },

    toggleSmoothing() {
      if (isBlocked()) return;
      const { isSmoothing } = graph.scene();
      store.setState({ keepsSmooth: !isSmoothing });
      if (!isSmoothing) edit((before) => ({ keys: autoSmoothTangents(before) }));
    },

    /** Gives every segment the same curve. */
    curveAll(curve: EasingCurve) {
      if (isBlocked()) return;
      store.setState({ keepsSmooth: false });
      edit((before) => ({
        keys: before.map((key, k) => (k < before.length - 1 ? withEasingCurve(key, curve) : key)),
      }));
    },

    /** Another curve for the shown segment. The first that isn't final opens an edit, the next final one ends it. */
    curveSegment(curve: EasingCurve, isFinal: boolean) {
      const { keys, segment } = graph.scene();
      if (graph.input.disabled || segment < 0 || openEdit()?.kind === 'point') return;
      if (!openEdit()) open('curve', keys[segment].id);
      const opened = openEdit();
      if (!opened) return;
      const latest = opened.start.map((key) => (key.id === opened.keyId ? withEasingCurve(key, curve) : key));
      store.setState({ keepsSmooth: false, edit: { ...opened, latest } });
      if (isFinal) close(true);
      else opened.onChange(latest, 'update');
    },

    /** Selects a point and brings the playhead to it. Tells whether it was another that was selected. */
    selectPoint(id: string): boolean {
      const key = graph.scene().keys.find((other) => other.id === id);
      if (isBlocked() || !key || id === graph.input.selectedId) return false;
      graph.input.onSelect(id);
      graph.input.onTime(key.time);
      return true;
    },

    /** Takes the selected point in hand. Tells whether there is something to drag. */
    takePoint(id: string): boolean {
      const key = graph.scene().keys.find((other) => other.id === id);
      if (isBlocked() || !key) return false;
      open('point', id, key.time);
      const isThere = openEdit()?.start.some((other) => other.id === id) ?? false;
      if (!isThere) close(false);
      return isThere;
    },

    /** Takes the point in hand along, by parts of the plot's width and height since the press. */
    dragPoint(across: number, down: number) {
      const opened = openEdit();
      if (opened?.kind !== 'point') return;
      const { start, end, min, max } = opened.window;
      const latest = moveKey(opened.start, opened.keyId, ({ time, value }) => ({
        time: time + across * (end - start),
        value: value - down * (max - min),
      }));
      if (sameJson(latest, opened.latest)) return;
      store.setState({ edit: { ...opened, latest } });
      opened.onChange(latest, 'update', draggedTime(opened, latest));
    },
  };
}

type Place = Pick<Keyframe, 'time' | 'value'>;

/** Where a dragged key now lies; a curve moves no key. */
function draggedTime({ kind, keyId }: OpenEdit, keys: Track): number | undefined {
  return kind === 'point' ? keys.find(({ id }) => id === keyId)?.time : undefined;
}
