/*
 * Turns a drag of a vertex or of one of its tangents into a changed path layer. Each drag gives
 * changePoint a small rule for the fields it sets; changePoint brings the target into the units of
 * the stored points, applies the rule to the point as it was when the drag began, and gives back
 * one layer, or none if nothing moved.
 */
import { layerContourList, pointSpan, stretchFactor, withPoints } from '#animation/document';
import { propertyRanges } from '#animation/timeline';
import { clamp, type PathPoint, type Vector } from '#basics';
import { parentPointToLayer } from '../transform/parentPointToLayer';
import type { DragLayers, LayerDrag } from './LayerDrag';

/** What is to be known of a drag to change a vertex. */
type PointDrag = Pick<LayerDrag, 'layer' | 'pose' | 'index' | 'target'>;

/**
 * Tangents are stored relative to their vertex, so they travel with it untouched.
 */
export const dragVertex = (drag: PointDrag) => changePoint(drag, (_, [x, y]) => ({ x, y }));

export const dragInTangent: DragLayers = (drag) =>
  changePoint(drag, ({ x, y }, [toX, toY]) => {
    // With the vertex at (10, 0) and the target at (14, 3) this is (4, 3), and the other tangent
    // becomes (-4, -3) unless the two are broken apart.
    const [inX, inY] = [toX - x, toY - y];
    return drag.breaksTangents ? { inX, inY } : { inX, inY, outX: -inX, outY: -inY };
  });

export const dragOutTangent: DragLayers = (drag) =>
  changePoint(drag, ({ x, y }, [toX, toY]) => {
    const [outX, outY] = [toX - x, toY - y];
    return drag.breaksTangents ? { outX, outY } : { outX, outY, inX: -outX, inY: -outY };
  });

/** Changes the dragged vertex, given where the pointer is in the units of the stored points. */
function changePoint(
  { layer, pose, index, target }: PointDrag,
  change: (point: PathPoint, to: Vector) => Partial<PathPoint>,
) {
  const [x, y] = parentPointToLayer(pose, target);
  const [spanX, spanY] = pointSpan(layerContourList(layer));
  // The frame can differ in size from the span of the stored points, hence the factor. A factor of
  // 0 becomes 1, or a flat path would turn every target into 0 on that axis.
  const to: Vector = [x * (stretchFactor(spanX, pose.width) || 1), y * (stretchFactor(spanY, pose.height) || 1)];
  const before = layer.points[index];
  const after = { ...before, ...change(before, to) };
  // Fields that are absent or 0 are skipped, so a missing tangent stays missing. All six fields
  // share the range of x.
  for (const field of pointFields) if (after[field]) after[field] = clamp(after[field], ...propertyRanges.x);
  const isMoved = pointFields.some((field) => Math.abs((after[field] ?? 0) - (before[field] ?? 0)) > 1e-9);
  return isMoved ? [withPoints(layer, layer.points.with(index, after))] : [];
}

const pointFields = ['x', 'y', 'inX', 'inY', 'outX', 'outY'] as const;
