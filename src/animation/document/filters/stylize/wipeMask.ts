import type { EffectValues, FilterRegion } from '../EffectFilter';
import { boundsCenter, paintedMask } from '../regionMask';
import { unitVector } from '../unitVector';
import { boxOf, svg } from './stylizeMarkup';

/** Opacities of the layer along a wipe, 0 to 1 from its start to its end. */
type WipeStops = [offset: number, opacity: number][];

/**
 * Hides the layer by a gradient across its bounds, in the direction of `angle`.
 * `stopsAt` gets the progress and the width of the feather, both as shares of the whole.
 */
export function wipeMask(
  { numbers: { progress, angle, feather } }: EffectValues<'linear-wipe'>,
  region: FilterRegion,
  id: string,
  stopsAt: (progress: number, feather: number) => WipeStops,
): string {
  const [x, y] = unitVector(angle);
  const length = Math.abs(x) * region.boundsWidth + Math.abs(y) * region.boundsHeight + 2 * feather;
  const [centerX, centerY] = boundsCenter(region);
  const [reachX, reachY] = [(x * length) / 2, (y * length) / 2];
  const line = svg`x1="${centerX - reachX}" y1="${centerY - reachY}" x2="${centerX + reachX}" y2="${centerY + reachY}"`;
  const stops = stopsAt(progress / 100, feather / length).map(
    ([offset, opacity]) =>
      svg`<stop offset="${offset}" stop-color="#ffffff" stop-opacity="${progress === 100 ? 0 : opacity}"/>`,
  );
  const gradient = `<linearGradient id="${id}-fade" gradientUnits="userSpaceOnUse" ${line}>${stops.join('')}</linearGradient>`;
  return gradient + paintedMask(id, boxOf(region), `url(#${id}-fade)`);
}
