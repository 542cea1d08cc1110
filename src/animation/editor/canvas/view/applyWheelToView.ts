import { clamp, type Vector } from '#basics';
import type { CanvasView } from './CanvasView';
import { zoomTo } from './zoomTo';

type Wheel = Pick<WheelEvent, 'deltaX' | 'deltaY' | 'deltaMode' | 'ctrlKey' | 'metaKey' | 'shiftKey'>;

/**
 * A wheel zooms about the pointer, which lies at `offset` from the middle of the canvas area; sideways or with Shift it scrolls.
 * Trackpads send a pinch as a wheel with Ctrl: it makes the picture grow as much as the fingers part.
 */
export function applyWheelToView(view: CanvasView, wheel: Wheel, offset: Vector, areaHeight: number): CanvasView {
  const { deltaX, deltaY, shiftKey } = wheel;
  if (![deltaX, deltaY, ...offset].every(Number.isFinite)) return view;
  const unit = [1, 16, Math.max(1, areaHeight)][wheel.deltaMode];
  const isZoom = wheel.ctrlKey || wheel.metaKey || !(shiftKey || Math.abs(deltaX) > Math.abs(deltaY));
  if (isZoom) {
    const turn = clamp(deltaY * unit, -240, 240);
    return zoomTo(view, view.zoom * Math.exp(isPinch(wheel) ? -turn / 100 : -0.002 * turn), offset);
  }
  const [x, y] = view.pan;
  if (shiftKey) return { ...view, pan: [x - (deltaX || deltaY) * unit, y] };
  return { ...view, pan: [x - deltaX * unit, y - deltaY * unit] };
}

/** The steps of a pinch are small. A notch of a wheel brings 48 pixels or more, or else lines. */
function isPinch({ ctrlKey, deltaMode, deltaY }: Wheel): boolean {
  return ctrlKey && deltaMode === 0 && Math.abs(deltaY) < 40;
}
