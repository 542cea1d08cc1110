import type { Paint } from 'canvaskit-wasm';
import { drawPath } from '#platform/drawing';
import type { OverlayContext } from './OverlayContext';

/** `corners` are the x and y of each, one after the other. */
export function drawPolygon(
  { renderer, canvas }: OverlayContext,
  corners: readonly number[],
  paint: Paint,
  isClosed = true,
): void {
  const polygon = drawPath(renderer.drawing, (path) => path.addPolygon([...corners], isClosed));
  canvas.drawPath(polygon, paint);
  polygon.delete();
}
