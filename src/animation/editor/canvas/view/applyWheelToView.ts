import { clamp, type Vector } from '#basics';
import type { CanvasView } from './CanvasView';
import { zoomTo } from './zoomTo';

type Wheel = Pick<WheelEvent, 'deltaX' | 'deltaY' | 'deltaMode' | 'ctrlKey' | 'metaKey' | 'shiftKey'>;

/**
 * A wheel zooms about the pointer, which lies at `offset` from the middle of the canvas area; sideways or with Shift it scrolls.
 * Trackpads send a pinch as a wheel with Ctrl.
 */
export function applyWheelToView(view: CanvasView, wheel: Wheel, offset: Vector, areaHeight: number): CanvasView {
  const { deltaX, deltaY, shiftKey } = wheel;
  if (![deltaX, deltaY, ...offset].every(Number.isFinite)) return view;
  const unit = [1, 16, Math.max(1, areaHeight)][wheel.deltaMode];
  const isZoom = wheel.ctrlKey || wheel.metaKey || !(shiftKey || Math.abs(deltaX) > Math.abs(deltaY));
  if (isZoom) return zoomTo(view, view.zoom * Math.exp(-0.002 * clamp(deltaY * unit, -240, 240)), offset);
  const [x, y] = view.pan;
  if (shiftKey) return { ...view, pan: [x - (deltaX || deltaY) * unit, y] };
  return { ...view, pan: [x - deltaX * unit, y - deltaY * unit] };
}
