import type { Color } from '#design/scene';
import { fillWith, type OverlayContext, WHITE } from '../OverlayContext';
import { strokeBox } from '../strokeOnPixels';

/** The little square by which something can be dragged. `pixel` is as long as one on the screen. */
export function drawHandle(context: OverlayContext, x: number, y: number, color: Color, pixel: number): void {
  const { canvas } = context;
  const half = 3 * pixel;
  canvas.drawRect4f(x - half, y - half, x + half, y + half, fillWith(context, WHITE));
  strokeBox(context, [x - half, y - half, x + half, y + half], color, { pixel });
}
