/*
 * Builds the filter in two strands: the colours, with red and blue shifted, and the coverage,
 * shifted in the same ways. The last step cuts the first by the second, so both must use the same
 * offsets or the edges would lose or gain colour.
 */
import type { EffectFilters } from '../EffectFilter';
import { filterMarkup } from '../filterBlocks';
import { unitVector } from '../unitVector';
import { filterOpaqueArtwork } from './baseBlocks';

const svg = filterMarkup(5);

/** Red and blue moved apart in opposite directions. The layer then covers whatever one of its three channels covers. */
export const chromatic: EffectFilters['chromatic'] = {
  isNeutral: ({ numbers: { amount } }) => amount <= 0,
  expandMargin: ({ numbers: { amount } }) => amount,
  primitives: ({ numbers: { amount, angle } }) => {
    const [x, y] = unitVector(angle);
    // With an amount of 10 and the direction (1, 0), red moves by 10 and blue by -10, so they end
    // up 20 apart.
    const redShift = svg`dx="${amount * x}" dy="${amount * y}"`;
    const blueShift = svg`dx="${-amount * x}" dy="${-amount * y}"`;
    // Each picture holds a single channel, so "screen" simply joins them. The coverage is alpha
    // written as opaque grey, because "lighten" then keeps the greatest of the three; the matrix
    // after it turns that grey back into alpha.
    return (
      filterOpaqueArtwork +
      '<feColorMatrix in="opaqueArtwork" type="matrix" values="1 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 1 0"/>' +
      `<feOffset ${redShift} result="red"/>` +
      '<feColorMatrix in="opaqueArtwork" type="matrix" values="0 0 0 0 0 0 1 0 0 0 0 0 0 0 0 0 0 0 1 0" result="green"/>' +
      '<feColorMatrix in="opaqueArtwork" type="matrix" values="0 0 0 0 0 0 0 0 0 0 0 0 1 0 0 0 0 0 1 0"/>' +
      `<feOffset ${blueShift} result="blue"/>` +
      '<feBlend in="red" in2="green" mode="screen"/>' +
      '<feBlend in2="blue" mode="screen" result="rgb"/>' +
      '<feColorMatrix in="SourceAlpha" type="matrix" values="0 0 0 1 0 0 0 0 1 0 0 0 0 1 0 0 0 0 0 1" result="coverage"/>' +
      `<feOffset in="coverage" ${redShift} result="redCoverage"/>` +
      `<feOffset in="coverage" ${blueShift} result="blueCoverage"/>` +
      '<feBlend in="redCoverage" in2="coverage" mode="lighten"/>' +
      '<feBlend in2="blueCoverage" mode="lighten"/>' +
      '<feColorMatrix type="matrix" values="0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 1 0 0 0 0" result="channelAlpha"/>' +
      '<feComposite in="rgb" in2="channelAlpha" operator="in"/>'
    );
  },
};
