import { getAxisAlignedWorldBounds, MEASURE_COLOR, mergeBounds } from '#design/scene';
import { fillWith, inNode, type OverlayContext, strokeWith, toScreen, WHITE } from '../OverlayContext';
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
  const { canvas, texts } = context;
  const { axis, from, to, cross, value } = segment;
  const at = (along: number) => toScreen(context, axis === 'x' ? { x: along, y: cross } : { x: cross, y: along });
  const [start, end] = [at(from), at(to)];
  canvas.drawLine(start.x, start.y, end.x, end.y, strokeWith(context, MEASURE_COLOR));
  const look = { color: WHITE, size: 10 };
  const text = `${Math.round(value)}`;
  const size = texts.measure(text, look);
  const [x, y] = [(start.x + end.x) / 2, (start.y + end.y) / 2];
  const half = size.width / 2 + 5;
  canvas.drawRRect([x - half, y - 9, x + half, y + 9, ...Array<number>(8).fill(3)], fillWith(context, MEASURE_COLOR));
  texts.draw(canvas, text, { x: x - size.width / 2, y: y - size.height / 2 }, look);
}
