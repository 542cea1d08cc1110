import { type Layer, snapKeyframeTime, snapToFrame } from '#animation/document';
import type { TimelineCore } from '../panel/TimelineCore';
import type { LayerTimePart } from '../panel/TimelineOwner';

interface BarDrag {
  layerId: string;
  part: LayerTimePart;
  startX: number;
  /** Where the dragged end was, in seconds; of a whole layer its beginning. */
  from: number;
  /** How far behind that a whole layer ends, in seconds; 0 for one of its ends. */
  length: number;
  /** Seconds from there; nothing before the press has become a drag. */
  delta: number | null;
}

/** Dragging the bar of a layer through time, or one of its ends. */
export function createBarDrag(core: TimelineCore) {
  let drag: BarDrag | null = null;

  function close(): BarDrag | null {
    const closed = drag;
    drag = null;
    if (closed) core.store.setState({ holdTime: null, snapGuide: null });
    return closed;
  }

  function send({ layerId, part, delta }: BarDrag, isFinal: boolean) {
    if (delta !== null) core.input.onDragLayerTime?.(layerId, part, delta, isFinal);
  }

  return {
    /** Tells whether a drag begins: another finger may already have one. */
    press(
      { id, inPoint, outPoint }: Pick<Layer, 'id' | 'inPoint' | 'outPoint'>,
      part: LayerTimePart,
      startX: number,
    ): boolean {
      if (drag) return false;
      const from = part === 'out' ? outPoint : inPoint;
      drag = { layerId: id, part, startX, from, length: part === 'whole' ? outPoint - inPoint : 0, delta: null };
      core.store.setState({ holdTime: core.input.time.now() });
      return true;
    },

    /** With Shift it snaps to keys, the playhead, and the ends of other layers and of the composition. */
    move(x: number, isSnapping: boolean) {
      if (!drag || (drag.delta === null && Math.abs(x - drag.startX) < 4)) return;
      const { layerId, part, startX, from, length } = drag;
      const { project, time } = core.input;
      const { pixelsPerSecond } = core.axis();
      const wanted = from + (x - startX) / pixelsPerSecond;
      // A whole layer takes its own keys along.
      const layers = project.layers.filter(({ id }) => part !== 'whole' || id !== layerId);
      const ends = project.layers.flatMap(({ id, inPoint, outPoint }) => (id === layerId ? [] : [inPoint, outPoint]));
      /** How `wanted` changes when a point so far behind it snaps. */
      const snap = (behind: number) => {
        const point = wanted + behind;
        const tolerance = 8 / pixelsPerSecond;
        const { snappedTo } = snapKeyframeTime(point, time.now(), { ...project, layers }, [], tolerance, ends);
        return snappedTo === undefined ? [] : { snappedTo, way: snappedTo - point };
      };
      const [nearest] = (isSnapping ? [0, length] : [])
        .flatMap(snap)
        .sort((one, other) => Math.abs(one.way) - Math.abs(other.way));
      core.store.setState({ snapGuide: nearest?.snappedTo ?? null });
      const start = nearest ? wanted + nearest.way : snapToFrame(wanted, project.fps, project.duration);
      const delta = start - from;
      if (delta === drag.delta) return;
      drag.delta = delta;
      send(drag, false);
    },

    /** Tells whether the layer was dragged. */
    release(): boolean {
      const ended = close();
      if (ended) send(ended, true);
      return ended !== null && ended.delta !== null;
    },

    /** Puts the layer back. */
    cancel() {
      const ended = close();
      if (ended && ended.delta !== null) core.input.onCancelMoveKeys();
    },
  };
}
