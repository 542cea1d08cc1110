import { type ClipShape, type Layer, layerBoundsAt } from '#animation/document';
import { type Box, boxAround } from '#basics';
import { contains } from '../contains';
import type { SvgReading } from './SvgReading';

/** Whether one of a clip's shapes is a box around all of these layers, as the frame is that drawing programs write around whole drawings. */
export function cutsNothing(
  { project, compositions }: SvgReading,
  shapes: readonly ClipShape[],
  layers: readonly Layer[],
): boolean {
  const whole = { ...project, compositions: [...(project.compositions ?? []), ...compositions] };
  const drawn = boxAround(layers.flatMap((layer) => layerBoundsAt(layer, 0, whole) ?? []));
  return shapes.some((shape) => {
    const box = boxOf(shape);
    return box && contains(box, drawn);
  });
}

/** The box that a shape is, if it is one: its few corners and straight edges enclose as much. */
function boxOf({ contours }: ClipShape): Box | undefined {
  const [{ points }] = contours;
  const isStraight = points.every(({ inX, inY, outX, outY }) => !inX && !inY && !outX && !outY);
  if (contours.length > 1 || points.length > 5 || !isStraight) return undefined;
  const box = boxAround(points.map(({ x, y }) => ({ minX: x, minY: y, maxX: x, maxY: y })));
  const enclosed = points.reduce((sum, { x, y }, k) => {
    const next = points[(k + 1) % points.length];
    return sum + (x * next.y - next.x * y) / 2;
  }, 0);
  const whole = (box.maxX - box.minX) * (box.maxY - box.minY);
  return Math.abs(enclosed) >= whole * (1 - 1e-6) ? box : undefined;
}
