import { colorAlpha, colorWithAlpha, fillTypeOf, gradientMatrixOnLayer, type LayerFill } from '#animation/timeline';
import { sameJson } from '#basics';

/**
 * What a layer gets that is chosen beside the `edited` one, when that becomes `next`, which is of the same type: the same fill, unless only a part of it
 * changes. With another opacity the layer keeps its own colour, with another colour its own opacity, and while the other one's gradient is shaped, it
 * stays as it is. So does a layer without a fill.
 */
export function fillBeside(own: LayerFill, edited: LayerFill, next: LayerFill): LayerFill {
  if (sameJson(onUnitSquare(own), onUnitSquare(edited))) return next;
  if (next.fillGradient || fillTypeOf(own) === 'none') return own;
  const isSameColor = colorWithAlpha(next.fill, 1) === colorWithAlpha(edited.fill, 1);
  const hasColor = !own.fillGradient && /^#/.test(own.fill);
  if (!hasColor) return isSameColor ? own : next;
  const isSameOpacity = colorAlpha(next.fill) === colorAlpha(edited.fill);
  const { fill } = isSameColor ? own : next;
  return { fill: colorWithAlpha(fill, colorAlpha((isSameOpacity ? own : next).fill)) };
}

/** What can be compared between layers of different sizes: a gradient as a square of one pixel shows it. */
function onUnitSquare({ fill, fillGradient }: LayerFill): unknown {
  if (!fillGradient) return fill;
  const { type, coordinates, spread, stops } = fillGradient;
  const matrix = gradientMatrixOnLayer(fillGradient, { width: 1, height: 1 });
  return { type, coordinates, spread, stops, matrix: matrix.map((value) => Number(value.toFixed(6))) };
}
