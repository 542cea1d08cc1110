import { contrastColor } from '#design/scene';
import { drawPath } from '#platform/drawing';
import { fillWith, type OverlayContext, strokeWith, toScreen, WHITE } from '../OverlayContext';

/** Where others point, with their names. */
export function drawPresenceCursors(context: OverlayContext): void {
  const { canvas, renderer, state, texts } = context;
  for (const cursor of state.presenceCursors) {
    const { x, y } = toScreen(context, cursor);
    const points = arrow.flatMap(([across, down]) => [x + across, y + down]);
    const path = drawPath(renderer.drawing, (builder) => builder.addPolygon(points, true));
    canvas.drawPath(path, strokeWith(context, WHITE, { width: 2 }));
    canvas.drawPath(path, fillWith(context, cursor.color));
    path.delete();
    if (!cursor.name) continue;
    const look = { color: contrastColor(cursor.color), size: 10, maxWidth: 160 };
    const size = texts.measure(cursor.name, look);
    const plate = [x + 8, y + 10, x + size.width + 16, y + 24, ...Array<number>(8).fill(4)];
    canvas.drawRRect(plate, fillWith(context, cursor.color));
    texts.draw(canvas, cursor.name, { x: x + 12, y: y + 17 - size.height / 2 }, look);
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
