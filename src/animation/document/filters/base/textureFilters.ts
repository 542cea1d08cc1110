/*
 * Supplies the markup for effects that work on the layer's surface, each as a chain of primitives
 * linked by result names. Sharpening weighs neighbouring pixels, while displacement and grain
 * start from turbulence with a given seed, which is why their noise repeats from frame to frame.
 */
import { filterDisplacement, noiseFrequency } from '../displacement';
import type { EffectFilters } from '../EffectFilter';
import { filterMarkup } from '../filterBlocks';
import { neighbourUnits, noiseUnits } from '../filterUnits';
import { filterOpaqueArtwork } from './baseBlocks';
import { emboss } from './emboss';

const svg = filterMarkup(5);

/** The effects that change the layer's surface: sharpness, relief, waves of noise and grain. The noise is the same at every frame. */
export const textureFilters = {
  sharpen: {
    units: neighbourUnits,
    primitives: ({ numbers }) => {
      const a = numbers.amount / 100;
      // The nine weights add up to 1, so even areas keep their colour. An amount of 50 gives 3 in
      // the middle and -0.5 at each of four sides.
      const kernel = [0, -a, 0, -a, 1 + 4 * a, -a, 0, -a, 0];
      return svg`<feConvolveMatrix order="3" kernelMatrix="${kernel}" preserveAlpha="true"/>`;
    },
  },
  emboss,
  displacement: {
    expandMargin: ({ numbers: { amount } }) => amount,
    units: noiseUnits,
    // Turning the noise's hue changes its red and green, which steer the shift; the phase thus
    // moves the waves without a new seed.
    primitives: ({ numbers: { amount, size, phase } }, region) =>
      svg`<feTurbulence type="fractalNoise" baseFrequency="${noiseFrequency([1 / size, 1 / size], region)}" numOctaves="2" seed="7" result="noise"/>` +
      svg`<feColorMatrix in="noise" type="hueRotate" values="${phase}" result="movingNoise"/>` +
      filterDisplacement('movingNoise', amount, region),
  },
  grain: {
    isNeutral: ({ numbers: { amount } }) => amount <= 0,
    // Noise loses its colour first, so grain changes brightness only, and its alpha then carries
    // the amount.
    primitives: ({ numbers: { amount, size, seed } }) =>
      svg`<feTurbulence type="fractalNoise" baseFrequency="${0.5 / size}" numOctaves="2" seed="${Math.round(seed)}" result="noise"/>` +
      '<feColorMatrix in="noise" type="saturate" values="0"/>' +
      svg`<feComponentTransfer result="grain"><feFuncA type="linear" slope="${amount / 100}"/></feComponentTransfer>` +
      filterOpaqueArtwork +
      '<feBlend in="opaqueArtwork" in2="grain" mode="soft-light"/>' +
      '<feComposite in2="SourceAlpha" operator="in"/>',
  },
} satisfies Partial<EffectFilters>;
