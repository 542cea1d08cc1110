import type { Color } from '#design/scene';
import { fillWith, type OverlayContext, strokeWith, WHITE } from '../OverlayContext';

/** The little square by which something can be dragged. `pixel` is as long as one on the screen. */
export function drawHandle(context: OverlayContext, x: number, y: number, color: Color, pixel: number): void {
  const { canvas } = context;
  const half = 3 * pixel;
  canvas.drawRect4f(x - half, y - half, x + half, y + half, fillWith(context, WHITE));
  canvas.drawRect4f(x - half, y - half, x + half, y + half, strokeWith(context, color, { width: pixel }));
}
