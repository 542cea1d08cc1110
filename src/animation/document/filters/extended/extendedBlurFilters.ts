/*
 * Provides two blurs as markup: one repeats a Gaussian, the other adds a separately blurred copy
 * of the highlights. Both do nothing at radius 0.
 */
import { clamp } from '#basics';
import type { EffectFilters } from '../EffectFilter';
import { isZero } from '../isZero';
import { svg } from './extendedMarkup';

export const extendedBlurFilters = {
  'box-blur': {
    isNeutral: isZero('radius'),
    expandMargin: ({ numbers }) => 4 * numbers.radius,
    primitives({ numbers: { radius, iterations } }) {
      const passes = clamp(Math.round(iterations), 1, 5);
      // Variances of successive blurs add up, so each pass gets its share by the square root. A
      // radius of 20 in four passes gives 5.5 each, together 11.
      return svg`<feGaussianBlur stdDeviation="${(radius * 0.55) / Math.sqrt(passes)}"/>`.repeat(passes);
    },
  },
  /** The bright parts are blurred apart from the rest and screened over it, so that they open into discs of light. */
  'bokeh-blur': {
    isNeutral: isZero('radius'),
    expandMargin: ({ numbers }) => 4 * numbers.radius,
    primitives({ numbers: { radius, threshold, highlights } }) {
      // Stops at 0.99 because the gate divides by 1 - dark. A threshold of 60 gives slope 2.5 and
      // intercept -1.5: luma 0.6 becomes alpha 0, and 1 stays 1.
      const dark = clamp(threshold / 100, 0, 0.99);
      return (
        svg`<feGaussianBlur in="SourceGraphic" stdDeviation="${radius}" result="softBase"/>` +
        '<feColorMatrix in="SourceGraphic" type="matrix" values="1 0 0 0 0 0 1 0 0 0 0 0 1 0 0 0.2126 0.7152 0.0722 0 0" result="luma"/>' +
        svg`<feComponentTransfer in="luma" result="hiGate"><feFuncA type="linear" slope="${1 / (1 - dark)}" intercept="${-dark / (1 - dark)}"/></feComponentTransfer>` +
        '<feComposite in="SourceGraphic" in2="hiGate" operator="in" result="hiSrc"/>' +
        svg`<feGaussianBlur in="hiSrc" stdDeviation="${0.85 * radius}" result="hiBlur"/>` +
        svg`<feComponentTransfer in="hiBlur" result="hiBoost"><feFuncA type="linear" slope="${highlights / 100}"/></feComponentTransfer>` +
        '<feBlend in="softBase" in2="hiBoost" mode="screen"/>'
      );
    },
  },
} satisfies Partial<EffectFilters>;
