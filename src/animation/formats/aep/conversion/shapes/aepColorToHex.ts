/*
 * Joins a colour's own alpha with a separate opacity and writes the result as hex, or reports
 * values out of range and gives black.
 */
import { colorToHex } from '#basics';
import { type LayerScope, noteIssue } from '../ConversionScope';

/** A colour as layers store it. `opacity` is in percent. */
export function aepColorToHex(
  components: readonly number[],
  opacity: number,
  scope: LayerScope,
  property: string,
): string {
  const isShare = (value: number) => value >= 0 && value <= 1;
  if (components.length < 3 || !components.every(isShare) || !isShare(opacity / 100)) {
    noteIssue(scope, 'color-range', { property });
    return '#000000';
  }
  const [red, green, blue, ownAlpha = 1] = components;
  // An own alpha of 0.5 at 50 percent gives 0.25. Opaque colours get no alpha digits.
  const alpha = (ownAlpha * opacity) / 100;
  return colorToHex(alpha < 1 ? [red, green, blue, alpha] : [red, green, blue]);
}
