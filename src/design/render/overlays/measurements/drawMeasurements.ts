import { getAxisAlignedWorldBounds, MEASURE_COLOR, mergeBounds } from '#design/scene';
import { drawBadge } from '../drawBadge';
import { inNode, type OverlayContext, strokeWith, toScreen, WHITE } from '../OverlayContext';
import { type MeasuredSegment, measureBetween } from './measureBetween';

/** The distances between the selection and the node under the pointer. */
export function drawMeasurements(context: OverlayContext): void {
  const { graph, state, canvas } = context;
  const { hoveredNodeId, selectedIds } = state;
  const hovered = hoveredNodeId && !selectedIds.has(hoveredNodeId) ? graph.getNode(hoveredNodeId) : undefined;
  const selected = graph.getNodes(selectedIds);
  const box = mergeBounds(selected.map((node) => getAxisAlignedWorldBounds(node, graph)));
  if (!hovered || !box) return;
  inNode(context, hovered, (pixel) =>
    canvas.drawRect4f(0, 0, hovered.width, hovered.height, strokeWith(context, MEASURE_COLOR, { width: pixel })),
  );
  for (const each of measureBetween(box, getAxisAlignedWorldBounds(hovered, graph))) drawMeasuredSegment(context, each);
}

/** A line with its length. */
export function drawMeasuredSegment(context: OverlayContext, segment: MeasuredSegment): void {
  const { canvas } = context;
  const { axis, from, to, cross, value } = segment;
  const at = (along: number) => toScreen(context, axis === 'x' ? { x: along, y: cross } : { x: cross, y: along });
  const [start, end] = [at(from), at(to)];
  canvas.drawLine(start.x, start.y, end.x, end.y, strokeWith(context, MEASURE_COLOR));
  const middle = { x: (start.x + end.x) / 2, y: (start.y + end.y) / 2 };
  const text = { color: WHITE, size: 10 };
  drawBadge(context, `${Math.round(value)}`, middle, { text, plate: MEASURE_COLOR, margin: 5, height: 18, radius: 3 });
}
