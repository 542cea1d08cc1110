import { type Box, clamp } from '#basics';
import { type CanvasView, greatestZoom, leastZoom, type Size } from './CanvasView';

/** The view that shows `bounds` in the middle of the canvas area and fills most of it. */
export function fitBoundsInView({ minX, minY, maxX, maxY }: Box, composition: Size, area: Size): CanvasView {
  const base = wholeScale(composition, area);
  const fit = part * Math.min(area.width / Math.max(1, maxX - minX), area.height / Math.max(1, maxY - minY));
  const zoom = clamp(fit / base, leastZoom, greatestZoom);
  const pan = (length: number, min: number, max: number) => (length / 2 - (min + max) / 2) * base * zoom;
  return { zoom, pan: [pan(composition.width, minX, maxX), pan(composition.height, minY, maxY)] };
}

/** Screen pixels to a composition unit with which the whole composition just fits. */
export function wholeScale(composition: Size, area: Size): number {
  return Math.max(0.0001, Math.min(area.width / composition.width, area.height / composition.height));
}

/** How much of the area the bounds take up in their tighter direction. */
const part = 0.85;
