import { type Layer, snapKeyframeTime, snapToFrame } from '#animation/document';
import type { TimelineCore } from '../panel/TimelineCore';
import type { LayerTimePart } from '../panel/TimelineOwner';

interface BarDrag {
  layerId: string;
  part: LayerTimePart;
  startX: number;
  /** Where the dragged end was, in seconds; of a whole layer its beginning. */
  from: number;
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
      drag = { layerId: id, part, startX, from: part === 'out' ? outPoint : inPoint, delta: null };
      core.store.setState({ holdTime: core.input.time.now() });
      return true;
    },

    /** With Shift it snaps to keys, the playhead and the ends. */
    move(x: number, isSnapping: boolean) {
      if (!drag || (drag.delta === null && Math.abs(x - drag.startX) < 4)) return;
      const { layerId, part, startX, from } = drag;
      const { project, time } = core.input;
      const { pixelsPerSecond } = core.axis();
      const wanted = from + (x - startX) / pixelsPerSecond;
      // A whole layer takes its own keys along.
      const layers = project.layers.filter(({ id }) => part !== 'whole' || id !== layerId);
      const snapped = isSnapping
        ? snapKeyframeTime(wanted, time.now(), { ...project, layers }, [], 8 / pixelsPerSecond)
        : { time: snapToFrame(wanted, project.fps, project.duration) };
      core.store.setState({ snapGuide: snapped.snappedTo ?? null });
      const delta = snapped.time - from;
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
