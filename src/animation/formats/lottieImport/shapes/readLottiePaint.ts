/*
 * Combines at most one fill and one stroke of a group into the look of a layer and a stroke width.
 * The look is read at rest, while the width goes through readLottieProperty and stays a value of
 * its own.
 */
import type { Layer } from '#animation/document';
import { type LottieRecord, lottieNumber } from '../file/lottieValues';
import { restingValue } from '../keys/AnimatedValue';
import { readLottieProperty } from '../keys/readLottieProperty';
import type { LottieScope } from '../LottieReading';
import { readLottieColor } from './readLottieColor';
import { readLottieGradient } from './readLottieGradient';
import type { ShapePaint } from './ShapePaint';

export function readLottiePaint(
  scope: LottieScope,
  { fill, stroke }: { fill: LottieRecord | undefined; stroke: LottieRecord | undefined },
): ShapePaint {
  // The defaults come first so that what the file has replaces them. A gradient sets its own field
  // and leaves the plain fill or stroke at 'none'.
  return {
    look: { fill: 'none', stroke: 'none', ...(fill && readFill(fill)), ...(stroke && readStroke(stroke)) },
    strokeWidth: stroke ? readLottieProperty(scope, stroke.w, 0, 1) : restingValue(0),
  };
}

function readFill(item: LottieRecord): Partial<Layer> {
  const fill =
    item.ty === 'gf'
      ? { fillGradient: readLottieGradient(item) }
      : { fill: readLottieColor(item.c, item.o, 'цвета заливки') };
  return item.r === 2 ? { ...fill, fillRule: 'evenodd' } : fill;
}

function readStroke(item: LottieRecord): Partial<Layer> {
  if (Array.isArray(item.d) && item.d.length) throw new Error('Пунктирная обводка Lottie пока не импортируется.');
  const stroke =
    item.ty === 'gs'
      ? { strokeGradient: readLottieGradient(item) }
      : { stroke: readLottieColor(item.c, item.o, 'цвета обводки') };
  // Caps and joins count from 1, so a cap of 2 picks 'round'. Numbers outside the lists fall back
  // to 'butt' and 'miter'.
  return {
    ...stroke,
    strokeLinecap: (['butt', 'round', 'square'] as const)[lottieNumber(item.lc, 1) - 1] ?? 'butt',
    strokeLinejoin: (['miter', 'round', 'bevel'] as const)[lottieNumber(item.lj, 1) - 1] ?? 'miter',
    strokeMiterlimit: lottieNumber(item.ml, 4),
  };
}
