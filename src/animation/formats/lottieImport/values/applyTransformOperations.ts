/*
 * Writes transform operations into a layer's position, rotation, scale and anchor point, along
 * with their keys. The simplified operations are walked from the outermost inwards, and each goes
 * through withValues, which returns a new layer. Operations that don't fit the layer's order
 * throw.
 */
import type { AnimatableProperty, Layer } from '#animation/document';
import type { AnimatedValue } from './AnimatedValue';
import { mapAnimatedValue } from './AnimatedValue';
import { simplifyTransform } from './simplifyTransform';
import type { TransformOperation } from './TransformOperation';

/** The layer under a list of steps, as far as its own position, rotation, scale and anchor point can show them. */
export function applyTransformOperations(layer: Layer, operations: readonly TransformOperation[]): Layer {
  let next = layer;
  // Grows with each field filled, from 1 for the position to 4 for the anchor point. A rotation
  // after a scale, for example, finds stage 3 and is refused.
  let stage = 0;
  for (const operation of simplifyTransform(operations)) {
    const { kind, values } = operation;
    if (kind === 'translate' && stage === 0) {
      next = withValues(next, ['x', 'y'], values);
      stage = 1;
    } else if (kind === 'translate') {
      // Negated because an anchor point is subtracted; the test for zero keeps -0 out of the
      // layer.
      const anchor = values.map((value) => mapAnimatedValue(value, (each) => (each ? -each : 0)));
      if (stage === 4) throw new Error(tooComplex);
      next = withValues(next, ['anchorX', 'anchorY'], anchor);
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

/** The layer with these values, animated where they have keys. */
export function withValues(
  layer: Layer,
  properties: readonly AnimatableProperty[],
  values: readonly AnimatedValue[],
): Layer {
  // Tracks are copied as well, since a shallow copy of the layer would share them and the writes
  // below would reach the original.
  const next = { ...layer, tracks: { ...layer.tracks } };
  for (const [index, property] of properties.entries()) {
    const { value, keys } = values[index];
    next[property] = value;
    // Without new keys, a track that the property already has stays in place.
    if (keys.length) next.tracks[property] = keys;
  }
  return next;
}
