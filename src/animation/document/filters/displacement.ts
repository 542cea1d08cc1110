import type { Vector } from '#basics';
import type { FilterRegion } from './EffectFilter';
import { filterMarkup, filterMerge } from './filterBlocks';

/** What moves, and how. */
interface Displacement {
  /** The result that moves; the layer when absent. */
  source?: string;
  /** The colour value of the map that moves nothing; the middle when absent. */
  rest?: 0 | 0.5;
}

/** Moves pixels along x and y as far as red and green of the result `map` say. From 0 to 1, these make a difference of `reach` pixels of the layer. */
export function filterDisplacement(
  map: string,
  reach: number,
  { units: [unitsX, unitsY] }: FilterRegion,
  { source, rest = 0.5 }: Displacement = {},
): string {
  const padding = source ? '' : filterMerge(['SourceGraphic'], 'padded');
  // Browsers have one scale for both directions, in which the middle moves nothing.
  const scale = 2 * (1 - rest) * reach * Math.max(unitsX, unitsY);
  const displacement = (input: string) =>
    svg`${padding}<feDisplacementMap in="${source ?? 'padded'}" in2="${input}" scale="${scale}" xChannelSelector="R" yChannelSelector="G"/>`;
  if (unitsX === unitsY && rest === 0.5) return displacement(map);
  const [red, green] = [(reach * unitsX) / scale, (reach * unitsY) / scale];
  const shares = [red, 0, 0, 0, 0.5 - red * rest, 0, green, 0, 0, 0.5 - green * rest, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1];
  const fittedMap = svg`<feColorMatrix in="${map}" type="matrix" values="${shares}" result="fittedMap"/>`;
  return fittedMap + displacement('fittedMap');
}

/** The `baseFrequency` of noise with so many waves in a pixel of the layer. */
export function noiseFrequency([x, y]: Vector, { units: [unitsX, unitsY] }: FilterRegion): string {
  const [across, down] = [x / unitsX, y / unitsY];
  return across === down ? exact`${across}` : exact`${[across, down]}`;
}

const svg = filterMarkup(5);
const exact = filterMarkup(8);
