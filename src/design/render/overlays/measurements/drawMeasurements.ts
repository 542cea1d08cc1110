/*
 * Outlines the node under the pointer and draws the distances from the selection's common box to
 * it, each as a line with a number. `measureBetween` works in canvas units, and each segment is
 * turned into screen pixels just before it is drawn. Nothing appears when the hovered node is
 * itself selected.
 */
import { getAxisAlignedWorldBounds, MEASURE_COLOR, mergeBounds } from '#design/scene';
import { boxOf } from '../../shapes/roundedRects';
import { drawBadge } from '../drawBadge';
import { inNode, type OverlayContext, toScreen, WHITE } from '../OverlayContext';
import { strokeBox, strokeLine } from '../strokeOnPixels';
import { type MeasuredSegment, measureBetween } from './measureBetween';

/** The distances between the selection and the node under the pointer. */
export function drawMeasurements(context: OverlayContext): void {
  const { graph, state } = context;
  const { hoveredNodeId, selectedIds } = state;
  const hovered = hoveredNodeId && !selectedIds.has(hoveredNodeId) ? graph.getNode(hoveredNodeId) : undefined;
  const selected = graph.getNodes(selectedIds);
  const box = mergeBounds(selected.map((node) => getAxisAlignedWorldBounds(node, graph)));
  if (!hovered || !box) return;
  inNode(context, hovered, (pixel) => strokeBox(context, boxOf(hovered), MEASURE_COLOR, { pixel }));
  // Both boxes are upright bounds, so a turned node is measured from its bounds although its
  // outline turns with it.
  for (const each of measureBetween(box, getAxisAlignedWorldBounds(hovered, graph))) drawMeasuredSegment(context, each);
}

/** A line with its length. */
export function drawMeasuredSegment(context: OverlayContext, segment: MeasuredSegment): void {
  const { axis, from, to, cross, value } = segment;
  const at = (along: number) => toScreen(context, axis === 'x' ? { x: along, y: cross } : { x: cross, y: along });
  const [start, end] = [at(from), at(to)];
  strokeLine(context, [start.x, start.y, end.x, end.y], MEASURE_COLOR);
  const middle = { x: (start.x + end.x) / 2, y: (start.y + end.y) / 2 };
  const text = { color: WHITE, size: 10 };
  // The number is the length in canvas units, not that of the line on the screen: 50 units stay 50
  // at a zoom of 2.
  drawBadge(context, `${Math.round(value)}`, middle, { text, plate: MEASURE_COLOR, margin: 5, height: 18, radius: 3 });
}
