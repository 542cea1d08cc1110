import { filterDisplacement, noiseFrequency } from '../displacement';
import type { EffectFilters } from '../EffectFilter';
import { noiseUnits } from '../filterUnits';
import { isZero } from '../isZero';
import { unitVector } from '../unitVector';
import { svg } from './stylizeMarkup';

/** Moves horizontal bands of the layer sideways. The noise has no variation along x; turning the phase mixes its channels anew. */
export const glitch: EffectFilters['glitch'] = {
  isNeutral: isZero('amount'),
  expandMargin: ({ numbers }) => numbers.amount,
  units: noiseUnits,
  primitives({ numbers: { amount, size, phase } }, region) {
    const [red, green] = unitVector(phase).map((part) => 2 * part);
    const shiftRow = [red, green, 0, 0, (1 - red - green) / 2];
    return (
      svg`<feTurbulence type="fractalNoise" baseFrequency="${noiseFrequency([0, 0.5 / size], region)}" seed="17" numOctaves="1"/>` +
      svg`<feColorMatrix type="matrix" values="${shiftRow} 0 0 0 0 0.5 0 0 0 0 0 0 0 0 0 1" result="bands"/>` +
      filterDisplacement('bands', amount, region)
    );
  },
};
