/*
 * Paints an elliptical radial fill through nested groups. Each path is sampled at the given times
 * and led through the inverse matrix of that time, and the groups around it apply the same matrix
 * again, piece by piece. Both must come from the same rescaled gradient, or the outline would no
 * longer land where it was. Changes of the box are carried by the outermost groups, so the paint
 * itself needs no keys.
 */
import type { CompositionFrame, Layer, LayerGradient } from '#animation/document';
import { type Affine, applyAffine, type BezierContour, invertAffine, turnAffine, type Vector } from '#basics';
import { encodeLottieProperty } from '../keys/encodeLottieProperty';
import { lottieKeys } from '../keys/lottieKeys';
import { samplesAtBends } from '../keys/samplesAtBends';
import type { PaintItem, PathItem, ShapeGroup } from '../LottieDocument';
import { contourNumbers } from '../shapes/contourNumbers';
import { preparedPathAt } from '../shapes/preparedPathAt';
import { still, wrapInGroup } from '../shapes/shapeItems';
import { gradientMatrixAt, hasOwnSize } from './gradientMatrixAt';

/**
 * Lottie's radial gradients are circles. So the paths are drawn in the gradient's own coordinates, where it is one,
 * and the painted group is stretched back.
 */
export function radialFillGroup(
  layer: Layer,
  stored: LayerGradient,
  { fps }: CompositionFrame,
  paths: PathItem[],
  times: number[],
  paintWith: (gradient: LayerGradient) => PaintItem,
): ShapeGroup {
  const gradient = inPixels(stored);
  // One inverse for each time, since the outer groups stretch by the box of that moment and the
  // path has to make up for it.
  const inverses = times.map((time) => ({ time, inverse: invertAffine(gradientMatrixAt(layer, gradient, time)) }));
  const { turn, place, turnBack, stretch } = stretchOf(gradient.matrix);
  // The order of nesting is the order of the matrix, read from the inside: turn, stretch, turn
  // back, move, then the growth of the box.
  let group = wrapInGroup([...paths.map((path) => pathInGradient(path, inverses, fps)), paintWith(gradient)]);
  group = wrapInGroup([group], { r: still(turn) });
  group = wrapInGroup([group], { p: still(place), r: still(turnBack), s: still(stretch) });
  // Width and height get a group each, so that either can keep its own keys and easing. A gradient
  // made for width 100 is stretched to 200 percent when the layer is 200 wide.
  if (hasOwnSize(gradient, 'width'))
    group = wrapInGroup([group], {
      s: encodeLottieProperty(layer, 'width', fps, (width) => [(width / gradient.width) * 100, 100]),
    });
  if (hasOwnSize(gradient, 'height'))
    group = wrapInGroup([group], {
      s: encodeLottieProperty(layer, 'height', fps, (height) => [100, (height / gradient.height) * 100]),
    });
  return group;
}

/** The same gradient in coordinates about as large as the layer's, so that rounded numbers stay exact enough. */
function inPixels(gradient: LayerGradient): LayerGradient {
  const [a, b, c, d, e, f] = gradient.matrix;
  // The longer axis becomes 1 and the coordinates grow instead. A radius of 0.5 under the matrix
  // [200, 0, 0, 100, 0, 0] becomes 100 under [1, 0, 0, 0.5, 0, 0]. The shift e, f is in the
  // layer's coordinates already and stays.
  const scale = Math.max(Math.hypot(a, b), Math.hypot(c, d));
  return {
    ...gradient,
    coordinates: gradient.coordinates.map((value) => value * scale),
    matrix: [a / scale, b / scale, c / scale, d / scale, e, f],
  };
}

/** A transform taken apart into a turn, a stretch along the axes and a turn back, in degrees and percent. */
function stretchOf([a, b, c, d, e, f]: Affine) {
  // The direction that the matrix stretches most. It and the one at a right angle to it stay at a
  // right angle afterwards, which is why two turns and a stretch are enough even for a sheared
  // matrix.
  const angle = Math.atan2(2 * (a * c + b * d), a ** 2 + b ** 2 - c ** 2 - d ** 2) / 2;
  const [x, y] = turnAffine([a, b, c, d], [Math.cos(angle), Math.sin(angle)]);
  const longer = Math.hypot(x, y);
  const degrees = 180 / Math.PI;
  // The determinant is the product of both stretches, so dividing it by the longer one gives the
  // other. For [1, 0, 0, 0.5] that is 100 and 50 percent with no turn. A mirroring matrix has a
  // negative determinant, and the second stretch carries the sign.
  return {
    turn: -angle * degrees,
    place: [e, f],
    turnBack: Math.atan2(y, x) * degrees,
    stretch: [longer * 100, ((a * d - b * c) / longer) * 100],
  };
}

function pathInGradient(path: PathItem, inverses: { time: number; inverse: Affine }[], fps: number): PathItem {
  // One held key makes the whole path held, because linear keys would turn its jumps into
  // movement.
  const isHeld = path.ks.a === 1 && path.ks.k.some(({ h }) => h);
  const samples = inverses.map(({ time, inverse }) => {
    const contour = mapContour(preparedPathAt(path, time, fps), inverse);
    return { time, contour, values: contourNumbers(contour) };
  });
  const keys = isHeld ? samples.filter(differsFromPrevious) : samplesAtBends(samples, toleranceIn(inverses[0].inverse));
  // Often nothing moves in these coordinates: a corner at x = 200 in a box grown from 100 to 200
  // is led back to 100, where it was before. The path is then written without keys.
  if (keys.every(({ values }) => values.every((value, k) => isSame(value, keys[0].values[k]))))
    return { ty: 'sh', ks: { a: 0, k: keys[0].contour } };
  const heldKeys = keys.map(({ time, contour }) => ({
    time,
    held: [contour],
    easing: isHeld ? ('hold' as const) : ('linear' as const),
  }));
  return { ty: 'sh', ks: { a: 1, k: lottieKeys(heldKeys, fps) } };
}

/** A hundredth of a pixel, in the gradient's coordinates. */
function toleranceIn([a, b, c, d]: Affine): number {
  // The shorter axis is taken, so that the error stays small enough in the direction where the
  // gradient's units are largest.
  return 0.01 * Math.min(Math.hypot(a, b), Math.hypot(c, d));
}

function differsFromPrevious(
  { values }: { values: Float64Array },
  index: number,
  samples: { values: Float64Array }[],
): boolean {
  // The first sample is kept in any case, so there is a key to compare with and to start from.
  return index === 0 || !values.every((value, k) => isSame(value, samples[index - 1].values[k]));
}

function isSame(a: number, b: number): boolean {
  // Absolute for numbers up to 1 and relative above: at 5000, a difference of 0.00005 still counts
  // as none.
  return Math.abs(a - b) <= 1e-8 * Math.max(1, Math.abs(a), Math.abs(b));
}

function mapContour({ v, i, o, c }: BezierContour, matrix: Affine): BezierContour {
  // Tangents are relative to their vertex, so they are turned and stretched but not moved.
  const turn = (tangent: Vector) => turnAffine(matrix, tangent);
  return { v: v.map((vertex) => applyAffine(matrix, vertex)), i: i.map(turn), o: o.map(turn), c };
}
