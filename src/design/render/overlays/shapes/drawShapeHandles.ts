import { fillWith, type OverlayContext, outlineColors, strokeWith, WHITE } from '../OverlayContext';
import { SHAPE_HANDLE_METRICS, type ShapeHandle, shapeHandlePositions, shapeHandleValueText } from './shapeHandles';

/** The handles of the one selected shape, while the pointer is over it. */
export function drawShapeHandles(context: OverlayContext): void {
  const { canvas, graph, state, space, texts } = context;
  const { shapeHandleHover: hover, selectedIds } = state;
  const node = hover && selectedIds.size === 1 && selectedIds.has(hover.nodeId) && graph.getNode(hover.nodeId);
  if (!node) return;
  const { color, foreground } = outlineColors(context, node);
  const handles = shapeHandlePositions(node, space, state);
  for (const { point } of handles) {
    canvas.drawCircle(point.x, point.y, 3, fillWith(context, WHITE));
    canvas.drawCircle(point.x, point.y, 3, strokeWith(context, color));
    if (hover.single) canvas.drawCircle(point.x, point.y, SHAPE_HANDLE_METRICS.dotRadius, fillWith(context, color));
  }
  const handle: ShapeHandle | undefined = handles.find((each) => each.handle === hover.handle)?.handle;
  if (!handle) return;
  const look = { color: foreground, size: 10 };
  const text = `${hover.label} ${shapeHandleValueText(node, handle)}`;
  const size = texts.measure(text, look);
  const x = hover.pointer.x + SHAPE_HANDLE_METRICS.labelOffset.x;
  const y = hover.pointer.y + SHAPE_HANDLE_METRICS.labelOffset.y;
  const box = [x, y - 9, x + size.width + 12, y + 9, ...Array<number>(8).fill(4)];
  canvas.drawRRect(box, fillWith(context, color));
  texts.draw(canvas, text, { x: x + 6, y: y - size.height / 2 }, look);
}
