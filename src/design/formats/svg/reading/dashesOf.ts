import { leadingNumber, type SvgPresentation } from './SvgPresentation';

/** The lengths of dashes and gaps by turns. Layers begin theirs with a dash, so one that SVG begins elsewhere is cut there. */
export function dashesOf(style: SvgPresentation): number[] {
  const written = style['stroke-dasharray'].split(/[\s,]+/).map((length) => leadingNumber(length) ?? 0);
  if (written.some((length) => length < 0)) return [];
  // An odd number of lengths goes round twice before it repeats itself.
  const lengths = written.length % 2 ? [...written, ...written] : written;
  const whole = lengths.reduce((sum, length) => sum + length, 0);
  if (!whole) return [];
  let rest = (leadingNumber(style['stroke-dashoffset']) ?? 0) % whole;
  if (rest < 0) rest += whole;
  if (!rest) return lengths;
  let cut = 0;
  while (rest >= lengths[cut]) rest -= lengths[cut++];
  const turned = [lengths[cut] - rest, ...lengths.slice(cut + 1), ...lengths.slice(0, cut), rest];
  return cut % 2 ? [0, ...turned] : [...turned, 0];
}
