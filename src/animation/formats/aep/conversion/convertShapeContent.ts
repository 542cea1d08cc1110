/*
 * Turns the drawings of a shape layer into the content of one studio layer. A single drawing
 * becomes a path that keeps its coordinates. Several are moved into a new transparent composition
 * just large enough for them, which is added to `nested` and shown through a box. `origin` makes
 * up for that move, so the box and the drawings must be measured with the same `left` and `top`.
 */
import { type Composition, type CompositionFrame, contourFields, createLayer, type Layer } from '#animation/document';
import { cutName, generateId, moveContour } from '#basics';
import { boxContent, type LayerContent } from './boxContent';
import type { LayerScope } from './ConversionScope';
import type { AepDrawing } from './shapes/AepDrawing';
import { convertAepShapes } from './shapes/convertAepShapes';

/** One shape becomes a path; several become a composition of their own, so that they keep moving as one. */
export function convertShapeContent(scope: LayerScope, target: Composition): LayerContent | undefined {
  const { layer, nested, totals } = scope;
  const drawings = convertAepShapes(scope);
  if (!drawings.length) return undefined;
  if (drawings.length === 1) return { layer: pathLayer(drawings[0], layer.name, target), origin: [0, 0] };

  const { left, top, width, height } = boxAroundDrawings(drawings);
  const { fps, duration } = target;
  const frame: CompositionFrame = { width, height, fps, duration, background: 'transparent', layers: [] };
  const group: Composition = {
    id: generateId(),
    name: cutName(layer.name, 100),
    ...frame,
    layers: drawings.map((drawing) => pathLayer(movedDrawing(drawing, -left, -top), layer.name, frame)),
  };
  nested.push(group);
  // The paths inside the group count towards the project's layers too, not just the box that shows
  // them.
  totals.layers += group.layers.length;
  const content = boxContent(target, group, { fill: 'none', compositionId: group.id });
  // This is the middle of the box, negated. With left 10, top 20, width 40 and height 30 the
  // middle is (30, 35), so the origin is [-30, -35].
  return { ...content, origin: [-left - width / 2, -top - height / 2] };
}

/** The points keep their places, measured from the layer's (`x`, `y`). */
function pathLayer({ outlines, paint }: AepDrawing, layerName: string, target: CompositionFrame): Layer {
  const name = cutName(outlines[0].name || layerName, 140);
  const contours = outlines.map(({ points, closed }) => ({ points, closed }));
  return createLayer('path', target, { name, x: 0, y: 0, ...contourFields(contours), ...paint });
}

function movedDrawing({ outlines, paint }: AepDrawing, x: number, y: number): AepDrawing {
  return { paint, outlines: outlines.map(({ name, ...contour }) => ({ name, ...moveContour(contour, x, y) })) };
}

/** Whole pixels around everything that is drawn, strokes with their corners included; at least as large as a composition must be. */
function boxAroundDrawings(drawings: readonly AepDrawing[]) {
  // A mitred corner reaches out by at most half the stroke's width times the miter limit, so the
  // full product leaves room to spare. The widest stroke sets the margin for all drawings: a width
  // of 4 and a limit of 4 give 4 × 4 + 1 = 17.
  const margin = Math.max(...drawings.map(({ paint }) => paint.strokeWidth * Math.max(1, paint.strokeMiterlimit))) + 1;
  const [minX, maxX] = [Infinity, -Infinity];
  const box = { minX, maxX, minY: minX, maxY: maxX };
  for (const { points } of drawings.flatMap(({ outlines }) => outlines))
    for (const { x, y, inX = 0, inY = 0, outX = 0, outY = 0 } of points) {
      // Handles are offsets from their point. A curve never leaves the hull of its points and
      // handles, so these extremes hold it without solving it, though the box can be larger than
      // the curve.
      box.minX = Math.min(box.minX, x, x + inX, x + outX);
      box.maxX = Math.max(box.maxX, x, x + inX, x + outX);
      box.minY = Math.min(box.minY, y, y + inY, y + outY);
      box.maxY = Math.max(box.maxY, y, y + inY, y + outY);
    }
  const left = Math.floor(box.minX - margin);
  const top = Math.floor(box.minY - margin);
  // Measured from the rounded `left`, so that rounding down there can't cut off the right side.
  // Room added to reach 16 goes to the right and the bottom.
  const width = Math.max(16, Math.ceil(box.maxX + margin - left));
  const height = Math.max(16, Math.ceil(box.maxY + margin - top));
  return { left, top, width, height };
}
