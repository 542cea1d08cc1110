/*
 * Builds the one layer that a group's paints cover. A lone shape keeps its own kind and name, and
 * its position becomes a last step that may be animated; several shapes, or a nested group, become
 * one compound path that has the positions in its points. Paint goes on first, then gradients are
 * tied to the shape, and `placeShape` comes last, because it may have to transform points, stroke
 * width and gradients together.
 */
import type { Layer } from '#animation/document';
import { isRecord } from '#basics';
import { type LottieRecord, lottieName } from '../file/lottieValues';
import { isKeyed, readLottieProperty } from '../keys/readLottieProperty';
import { staticNumbers } from '../keys/staticValue';
import { withValues } from '../keys/withValues';
import type { LottieScope } from '../LottieReading';
import type { TransformStep } from '../transforms/TransformStep';
import { compoundLayer } from './compoundLayer';
import { mapGradients } from './mapGradients';
import { placeShape } from './placeShape';
import type { ShapePaint } from './ShapePaint';
import { hasMiddle, shapeLayer } from './shapeLayer';

interface GeometrySetting {
  name: string;
  steps: readonly TransformStep[];
  paint: ShapePaint;
}

/** One layer for all shapes that a group paints together. */
export function convertGeometry(scope: LottieScope, items: readonly LottieRecord[], setting: GeometrySetting): Layer {
  const { name, steps, paint } = setting;
  const [first] = items;
  // A lone nested group isn't single, since it may hold several shapes and steps of its own.
  const isSingle = items.length === 1 && first.ty !== 'gr';
  const layer = isSingle ? shapeLayer(scope, first) : compoundLayer(scope, items);
  const painted = withValues(
    { ...layer, ...paint.look, name: isSingle ? lottieName(first.nm, name) : name },
    ['strokeWidth'],
    [paint.strokeWidth],
  );
  // Here the points already contain every position, so the group's steps suffice and gradients
  // need no shift.
  if (!isSingle || !hasMiddle(first)) return placeShape(anchorGradients(painted), steps);
  const hasGradient = paint.look.fillGradient || paint.look.strokeGradient;
  // The gradient belongs to the group's coordinates and the layer carries it along, so a moving
  // shape would drag the gradient with it.
  if (hasGradient && isRecord(first.p) && isKeyed(first.p))
    throw new Error('Анимированное смещение фигуры относительно градиента пока не поддерживается.');
  const toMiddle: TransformStep = {
    kind: 'translate',
    values: [readLottieProperty(scope, first.p, 0, 0), readLottieProperty(scope, first.p, 1, 0)],
  };
  const middle = hasGradient ? staticNumbers(first.p, 'позиции фигуры с градиентом', { fallback: [0, 0] }) : undefined;
  return placeShape(anchorGradients(painted, middle), [...steps, toMiddle]);
}

/** The layer with gradients that stay where they are on its shape, whose middle lies at (`x`, `y`) of their coordinates. */
function anchorGradients(layer: Layer, [x, y]: readonly number[] = [0, 0]): Layer {
  const { width, height, tracks } = layer;
  return mapGradients(layer, (gradient) => {
    // The gradient is stored with the size of the shape, and one fixed size can't match a changing
    // one.
    if (tracks.width || tracks.height)
      throw new Error('Анимированный размер фигуры с фиксированным градиентом пока не импортируется без потерь.');
    // Takes the shape's position off again: with the middle at (50, 30) the gradient's point (50,
    // 30) lands on the layer's (0, 0), and the later step moves both back.
    return { ...gradient, width, height, matrix: [1, 0, 0, 1, -x, -y] };
  });
}
