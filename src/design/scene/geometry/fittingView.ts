import type { CanvasView } from './getNodeSpace';
import type { Bounds, Size } from './Rect';

/** The view that has a box of the canvas in the middle of what can be seen, which begins at `top`, with room around it. It never enlarges it. */
export function fittingView(
  { width, height, top = 0 }: Size & { readonly top?: number },
  { minX, minY, maxX, maxY }: Bounds,
): CanvasView {
  const [wide, high] = [maxX - minX, maxY - minY];
  // What shows small has little room around it, and names don't shrink along.
  const belowNames = Math.max(height - roomForNames, 1) / (high + padding);
  const zoom = Math.min(width / (wide + 2 * padding), height / (high + 2 * padding), belowNames, 1);
  const above = Math.max((height - high * zoom) / 2, Math.min(roomForNames, height - high * zoom));
  return { zoom, panX: (width - (minX + maxX) * zoom) / 2, panY: top + above - minY * zoom };
}

/** Room around what is fitted, in canvas units. */
const padding = 80;

/** Screen pixels above a frame or section, where its name stands. */
const roomForNames = 32;
