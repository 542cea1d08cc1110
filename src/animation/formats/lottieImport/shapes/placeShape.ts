import {
  type Layer,
  type LayerGradient,
  layerContourList,
  layerOutline,
  pointSpan,
  type Subpath,
} from '#animation/document';
import { type Affine, isSimilarityMatrix } from '../../lottie/gradients/affine';
import { placeContours } from '../../svg/geometry/placeContours';
import { joinTransforms } from '../../svg/geometry/transforms';
import { applyTransformOperations } from '../values/applyTransformOperations';
import { isAtRest, matrixOfSteps } from '../values/matrixOfSteps';
import type { TransformOperation } from '../values/TransformOperation';

/** The shape under a list of steps. What no layer can do by itself is done to its points, as far as it rests. */
export function placeShape(layer: Layer, steps: readonly TransformOperation[]): Layer {
  try {
    return applyTransformOperations(layer, steps);
  } catch (failure) {
    const resting = steps.findLastIndex((step) => !isAtRest(step)) + 1;
    const transformed = transformShape(layer, matrixOfSteps(steps.slice(resting)));
    if (!transformed) throw failure;
    return applyTransformOperations(transformed, steps.slice(0, resting));
  }
}

/** The shape as a path with transformed points; nothing when its size moves, or its stroke would be thinner on one side. */
function transformShape(layer: Layer, matrix: Affine): Layer | undefined {
  const { width, height, cornerRadius, strokeWidth } = layer.tracks;
  const isStroked = layer.stroke !== 'none' || layer.strokeGradient;
  if (width || height || cornerRadius || (isStroked && (strokeWidth || !isSimilarityMatrix(matrix)))) return undefined;
  const contours = placeContours(layer.kind === 'path' ? layerContourList(layer) : [outlineOf(layer)], matrix);
  const [first, ...subpaths] = contours;
  const [newWidth, newHeight] = pointSpan(contours);
  const placed = (gradient: LayerGradient): LayerGradient => ({
    ...gradient,
    ...{ width: newWidth, height: newHeight, matrix: [...joinTransforms(matrix, gradient.matrix)] },
  });
  return {
    ...layer,
    ...{ kind: 'path', cornerRadius: 0, width: newWidth, height: newHeight, ...first },
    ...(subpaths.length && { subpaths }),
    strokeWidth: layer.strokeWidth * Math.hypot(matrix[0], matrix[1]),
    ...(layer.fillGradient && { fillGradient: placed(layer.fillGradient) }),
    ...(layer.strokeGradient && { strokeGradient: placed(layer.strokeGradient) }),
  };
}

/** The outline of a rectangle or an ellipse as the contour of a path. */
export function outlineOf(layer: Layer): Subpath {
  const { v, i, o, c } = layerOutline(layer);
  const points = v.map(([x, y], k) => ({ x, y, inX: i[k][0], inY: i[k][1], outX: o[k][0], outY: o[k][1] }));
  return { points, closed: c };
}
