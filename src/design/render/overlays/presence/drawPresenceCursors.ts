import { contrastColor } from '#design/scene';
import { drawPath } from '#platform/drawing';
import { drawBadge } from '../drawBadge';
import { fillWith, type OverlayContext, strokeWith, toScreen, WHITE } from '../OverlayContext';

/** Where others point, with their names. */
export function drawPresenceCursors(context: OverlayContext): void {
  const { canvas, renderer, state } = context;
  for (const cursor of state.presenceCursors) {
    const { x, y } = toScreen(context, cursor);
    const points = arrow.flatMap(([across, down]) => [x + across, y + down]);
    const path = drawPath(renderer.drawing, (builder) => builder.addPolygon(points, true));
    canvas.drawPath(path, strokeWith(context, WHITE, { width: 2 }));
    canvas.drawPath(path, fillWith(context, cursor.color));
    path.delete();
    if (!cursor.name) continue;
    const text = { color: contrastColor(cursor.color), size: 10, maxWidth: 160 };
    const look = { text, plate: cursor.color, margin: 4, height: 14, radius: 4 };
    drawBadge(context, cursor.name, { x: x + 8, y: y + 17 }, look, true);
  }
}

const arrow = [
  [0, 0],
  [0, 12.15],
  [3.42, 9],
  [6.48, 13.5],
  [8.28, 12.42],
  [5.22, 7.92],
  [9, 7.38],
] as const;
