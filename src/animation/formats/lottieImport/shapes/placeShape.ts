import { contourFields, type Layer } from '#animation/document';
import { type Affine, isSimilarityMatrix, joinAffines } from '#basics';
import { placeContours } from '#svg';
import { applyTransformSteps } from '../transforms/applyTransformSteps';
import { matrixOfSteps } from '../transforms/matrixOfSteps';
import { isAtRest, type TransformStep } from '../transforms/TransformStep';
import { contoursOf } from './contoursOf';
import { mapGradients } from './mapGradients';

/** The shape under a list of steps. What no layer can do by itself is done to its points, as far as it rests. */
export function placeShape(layer: Layer, steps: readonly TransformStep[]): Layer {
  try {
    return applyTransformSteps(layer, steps);
  } catch (failure) {
    const resting = steps.findLastIndex((step) => !isAtRest(step)) + 1;
    const transformed = transformShape(layer, matrixOfSteps(steps.slice(resting)));
    if (!transformed && isStroked(layer) && steps.some(({ kind }) => kind === 'skew'))
      throw new Error('Обводка под наклоном требует преобразования контура.');
    if (!transformed) throw failure;
    return applyTransformSteps(transformed, steps.slice(0, resting));
  }
}

/** The shape as a path with transformed points; nothing when its size moves, or its stroke would be thinner on one side. */
function transformShape(layer: Layer, matrix: Affine): Layer | undefined {
  const { width, height, cornerRadius, strokeWidth } = layer.tracks;
  if (width || height || cornerRadius || (isStroked(layer) && (strokeWidth || !isSimilarityMatrix(matrix))))
    return undefined;
  const path: Layer = {
    ...layer,
    ...contourFields(placeContours(contoursOf(layer), matrix)),
    strokeWidth: layer.strokeWidth * Math.hypot(matrix[0], matrix[1]),
  };
  return mapGradients(path, (gradient) => ({
    ...gradient,
    width: path.width,
    height: path.height,
    matrix: [...joinAffines(matrix, gradient.matrix)],
  }));
}

function isStroked({ stroke, strokeGradient }: Layer): boolean {
  return stroke !== 'none' || strokeGradient !== undefined;
}
