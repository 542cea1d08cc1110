/*
 * Writes a list of transform steps into the fields of a layer. The steps are first simplified,
 * then taken from the outermost inwards; a step that comes too late for the layer's fixed order is
 * refused, not approximated.
 */
import type { Layer } from '#animation/document';
import { negatedValue } from '../keys/AnimatedValue';
import { withValues } from '../keys/withValues';
import { simplifyTransform } from './simplifyTransform';
import type { TransformStep } from './TransformStep';

/** The layer under a list of steps, as far as its own position, rotation, scale and anchor point can show them. */
export function applyTransformSteps(layer: Layer, steps: readonly TransformStep[]): Layer {
  let next = layer;
  // The last field filled: 1 position, 2 rotation, 3 scale, 4 anchor point. Steps may skip stages
  // but not go back.
  let stage = 0;
  for (const { kind, values } of simplifyTransform(steps)) {
    if (kind === 'translate' && stage === 0) {
      next = withValues(next, ['x', 'y'], values);
      stage = 1;
    } else if (kind === 'translate') {
      if (stage === 4) throw new Error(tooComplex);
      // The anchor point is subtracted from the content, so an inner translation of -5 becomes an
      // anchor of 5.
      next = withValues(next, ['anchorX', 'anchorY'], values.map(negatedValue));
      stage = 4;
    } else if (kind === 'skew') {
      throw new Error('Skew и 3D-поворот не имеют точного соответствия в Vux.');
    } else if (kind === 'rotate') {
      if (stage > 1) throw new Error('Поворот внутри неравномерного масштаба требует преобразования контура.');
      next = withValues(next, ['rotation'], values);
      stage = 2;
    } else {
      if (stage > 2) throw new Error(tooComplex);
      next = withValues(next, ['scaleX', 'scaleY'], values);
      stage = 3;
    }
  }
  return next;
}

const tooComplex = 'Сложная цепочка масштаба Lottie пока не поддерживается.';
