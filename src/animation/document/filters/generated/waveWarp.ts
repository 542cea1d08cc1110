import { clamp } from '#basics';
import { filterDisplacement } from '../displacement';
import type { EffectFilters, EffectValues, FilterRegion } from '../EffectFilter';
import { svg } from '../extended/extendedMarkup';
import { evenUnits } from '../filterUnits';
import { isZero } from '../isZero';
import { unitVector } from '../unitVector';
import { drawnImage, regionImage } from './regionImage';

/** Moves each pixel as far as red and green of a picture say. */
export const waveWarp: EffectFilters['wave-warp'] = {
  isNeutral: isZero('height'),
  expandMargin: ({ numbers }) => 2 * numbers.height,
  units: evenUnits,
  primitives: (values, region, id) =>
    drawnImage(region, waveMap(values, region, id), 'waveMap') +
    filterDisplacement('waveMap', 2 * values.numbers.height, region),
};

/** The wave runs along `direction` and moves pixels across it. The room that other effects need around the layer doesn't shift it. */
function waveMap({ numbers }: EffectValues<'wave-warp'>, region: FilterRegion, id: string): string {
  const { height, width, direction, phase } = numbers;
  const length = Math.max(8, width);
  const start = region.margin - 2 * height - 4;
  const [x, y] = unitVector(direction);
  const stops = Array.from({ length: 17 }, (_, k) => {
    const wave = Math.sin((2 * Math.PI * k) / 16);
    return svg`<stop offset="${k / 16}" stop-color="rgb(${shiftByte(-y * wave)},${shiftByte(x * wave)},128)"/>`;
  });
  const line = svg`x1="0" y1="0" x2="${length}" y2="0" gradientUnits="userSpaceOnUse" spreadMethod="repeat"`;
  const place = svg`translate(${start}, ${start}) rotate(${direction}) translate(${((phase % 360) / 360) * length}, 0)`;
  const gradient = `<linearGradient id="${id}-wg" ${line} gradientTransform="${place}">${stops.join('')}</linearGradient>`;
  return gradient + regionImage(region, id, `${id}-wg`);
}

/** A shift from -1 to 1 as a colour value; the middle grey moves nothing. */
function shiftByte(shift: number): number {
  return Math.round(255 * clamp(0.5 + 0.5 * shift, 0, 1));
}
