/*
 * Draws a ringed dot for each handle of the hovered shape and, if the pointer is on one of them, a
 * badge with its name and value beside the pointer. Without a hover on the sole selected node
 * nothing is drawn.
 */
import { drawBadge } from '../drawBadge';
import { fillWith, type OverlayContext, outlineColors, strokeWith, WHITE } from '../OverlayContext';
import { SHAPE_HANDLE_METRICS, type ShapeHandle, shapeHandlePositions, shapeHandleValueText } from './shapeHandles';

/** The handles of the one selected shape, while the pointer is over it. */
export function drawShapeHandles(context: OverlayContext): void {
  const { canvas, graph, state, space } = context;
  const { shapeHandleHover: hover, selectedIds } = state;
  // The hover may name a node that is no longer selected or no longer exists, so both are checked
  // again.
  const node = hover && selectedIds.size === 1 && selectedIds.has(hover.nodeId) && graph.getNode(hover.nodeId);
  if (!node) return;
  const { color, plate, foreground } = outlineColors(context, node);
  const handles = shapeHandlePositions(node, space, state);
  for (const { point } of handles) {
    canvas.drawCircle(point.x, point.y, 3, fillWith(context, WHITE));
    canvas.drawCircle(point.x, point.y, 3, strokeWith(context, color));
    if (hover.single) canvas.drawCircle(point.x, point.y, SHAPE_HANDLE_METRICS.dotRadius, fillWith(context, color));
  }
  // Looked up among the handles just drawn, so a hovered one that the shape does not offer now
  // gets no label.
  const handle: ShapeHandle | undefined = handles.find((each) => each.handle === hover.handle)?.handle;
  if (!handle) return;
  const { x, y } = SHAPE_HANDLE_METRICS.labelOffset;
  const label = `${hover.label} ${shapeHandleValueText(node, handle)}`;
  const look = { text: { color: foreground, size: 10 }, plate: plate ?? color, margin: 6, height: 18, radius: 4 };
  drawBadge(context, label, { x: hover.pointer.x + x, y: hover.pointer.y + y }, look, true);
}
