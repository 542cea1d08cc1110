import { colorAlpha, colorWithAlpha, type LayerFill } from '#animation/timeline';
import { sameJson } from '#basics';

/**
 * What a layer gets that is chosen beside the `edited` one, when that becomes `next`, which is of the same type: the same fill, unless only a part of it
 * changes. With another opacity the layer keeps its own colour, and while the other one's gradient is shaped, it stays as it is.
 */
export function fillBeside(own: LayerFill, edited: LayerFill, next: LayerFill): LayerFill {
  if (sameJson(own, edited)) return next;
  if (next.fillGradient) return own;
  const isSameColor = colorWithAlpha(next.fill, 1) === colorWithAlpha(edited.fill, 1);
  if (!isSameColor) return next;
  const hasColor = !own.fillGradient && /^#/.test(own.fill);
  return hasColor ? { fill: colorWithAlpha(own.fill, colorAlpha(next.fill)) } : own;
}
