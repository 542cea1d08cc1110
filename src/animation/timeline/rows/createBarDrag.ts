import type { TimelineCore } from '../panel/TimelineCore';
import type { LayerTimePart } from '../panel/TimelineOwner';

interface BarDrag {
  layerId: string;
  part: LayerTimePart;
  startX: number;
  /** Seconds since the press; nothing before it has become a drag. */
  delta: number | null;
}

/** Dragging the bar of a layer through time, or one of its ends. */
export function createBarDrag(core: TimelineCore) {
  let drag: BarDrag | null = null;

  function send({ layerId, part, delta }: BarDrag, isFinal: boolean) {
    if (delta !== null) core.input.onDragLayerTime?.(layerId, part, delta, isFinal);
  }

  return {
    press(layerId: string, part: LayerTimePart, startX: number) {
      drag = { layerId, part, startX, delta: null };
    },

    move(x: number) {
      if (!drag || (drag.delta === null && Math.abs(x - drag.startX) < 4)) return;
      const { fps } = core.input.project;
      const delta = Math.round(((x - drag.startX) / core.axis().pixelsPerSecond) * fps) / fps;
      if (delta === drag.delta) return;
      drag.delta = delta;
      send(drag, false);
    },

    /** Tells whether the layer was dragged. */
    release(): boolean {
      const ended = drag;
      drag = null;
      if (ended) send(ended, true);
      return ended !== null && ended.delta !== null;
    },

    /** Puts the layer back. */
    cancel() {
      const isMoved = drag !== null && drag.delta !== null;
      drag = null;
      if (isMoved) core.input.onCancelMoveKeys();
    },
  };
}
