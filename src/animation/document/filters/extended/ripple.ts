import { filterDisplacement, noiseFrequency } from '../displacement';
import type { EffectFilters, EffectValues, FilterRegion } from '../EffectFilter';
import { filterMerge, rgbFunctions } from '../filterBlocks';
import { noiseUnits } from '../filterUnits';
import { isZero } from '../isZero';
import { svg } from './extendedMarkup';

/** Moves pixels by folded noise, as water moves what it mirrors. Turning the noise's hue moves the folds. */
export const ripple: EffectFilters['ripple'] = {
  isNeutral: isZero('amount'),
  expandMargin: farthest,
  // The folds then push pixels one way only. Where they would be pulled as well, WebKit is a pixel off.
  shift: (values) => [farthest(values), farthest(values)],
  units: noiseUnits,
  primitives(values, region) {
    const { scale, phase } = values.numbers;
    const frequency = 1 / Math.max(6, scale);
    return (
      foldedNoise(frequency, 1, 'wide', region) +
      // Lies over the wide folds and lets two thirds of them through, which makes it half as strong as they are.
      foldedNoise(2 * frequency, 1 / 3, 'fine', region) +
      filterMerge(['wide', 'fine']) +
      svg`<feColorMatrix type="hueRotate" values="${phase}" result="ripMap"/>` +
      filterDisplacement('ripMap', 2 * farthest(values), region, { rest: 0 })
    );
  },
};

/** How far a pixel moves at most along each axis. */
function farthest({ numbers }: EffectValues<'ripple'>): number {
  return 0.8 * numbers.amount;
}

/**
 * One octave of turbulence, half as strong again. The browser's own turbulence is transparent where it is weak, so that hardly anything
 * is left of its colours there, and every browser tore the layer at other places.
 */
function foldedNoise(frequency: number, opacity: number, result: string, region: FilterRegion): string {
  return (
    svg`<feTurbulence type="fractalNoise" baseFrequency="${noiseFrequency([frequency, frequency], region)}" numOctaves="1" seed="29"/>` +
    svg`<feComponentTransfer result="${result}">${rgbFunctions('type="table" tableValues="1.5 0 1.5"')}<feFuncA type="linear" slope="0" intercept="${opacity}"/></feComponentTransfer>`
  );
}
