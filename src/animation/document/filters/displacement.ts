import type { Vector } from '../outline/BezierContour';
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
  { stretch }: FilterRegion,
  { source, rest = 0.5 }: Displacement = {},
): string {
  const padding = source ? '' : filterMerge(['SourceGraphic'], 'padded');
  const displacement = (input: string, scale: number) =>
    svg`${padding}<feDisplacementMap in="${source ?? 'padded'}" in2="${input}" scale="${scale}" xChannelSelector="R" yChannelSelector="G"/>`;
  if (stretch === 1 && rest === 0.5) return displacement(map, reach);
  // Browsers have one scale for both directions, in which the middle moves nothing.
  const scale = 2 * (1 - rest) * reach * Math.max(1, stretch);
  const [red, green] = [(reach * stretch) / scale, reach / scale];
  const shares = [red, 0, 0, 0, 0.5 - red * rest, 0, green, 0, 0, 0.5 - green * rest, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1];
  const fittedMap = svg`<feColorMatrix in="${map}" type="matrix" values="${shares}" result="fittedMap"/>`;
  return fittedMap + displacement('fittedMap', scale);
}

/** The `baseFrequency` of noise with so many waves in a pixel of the layer. */
export function noiseFrequency([x, y]: Vector, { stretch }: FilterRegion): string {
  return x === y && stretch === 1 ? svg`${x}` : svg`${[x / stretch, y]}`;
}

const svg = filterMarkup(5);
