import { clamp } from '#basics';
import type { EffectValues } from '../EffectFilter';
import { filterMarkup, filterMerge, opaqueMatrix, sampleUnitInterval } from '../filterBlocks';
import { colorCorrectionMatrix } from './colorCorrectionBlocks';

const svg = filterMarkup(7);

/** Tables turn each pixel's luma into a shift of its red, green and blue, which is then added to its colour. */
export function colorBalancePrimitives({ numbers }: EffectValues<'color-balance'>): string {
  const functions = (['Red', 'Green', 'Blue'] as const).map((channel) => {
    const shifts = shiftTable(
      numbers[`shadows${channel}` as const],
      numbers[`midtones${channel}` as const],
      numbers[`highlights${channel}` as const],
    );
    return svg`<feFunc${channel[0]} type="table" tableValues="${shifts}"/>`;
  });
  return (
    filterMerge(['SourceGraphic'], 'paddedSource') +
    colorCorrectionMatrix(opaqueMatrix, 'in="paddedSource" result="vuxBalanceSource"') +
    colorCorrectionMatrix(lumaMatrix, 'in="vuxBalanceSource" result="vuxBalanceLuma"') +
    `<feComponentTransfer in="vuxBalanceLuma" color-interpolation-filters="sRGB" result="vuxBalanceOffset">${functions.join('')}<feFuncA type="identity"/></feComponentTransfer>` +
    '<feComposite in="vuxBalanceSource" in2="vuxBalanceOffset" operator="arithmetic" k1="0" k2="1" k3="2" k4="-1" color-interpolation-filters="sRGB"/>' +
    '<feComposite in2="SourceAlpha" operator="in" color-interpolation-filters="sRGB"/>'
  );
}

const lumaRow = '0.2126 0.7152 0.0722 0 0';
const lumaMatrix = `${lumaRow} ${lumaRow} ${lumaRow} 0 0 0 1 0`;

/** The shifts from black to white for three amounts in percent; 0.5 stands for no shift, 0 and 1 for a whole channel down and up. */
function shiftTable(shadows: number, midtones: number, highlights: number): number[] {
  return toneWeights.map(([dark, middle, light]) => {
    const shift = (shadows * dark + midtones * middle + highlights * light) / 100;
    return 0.5 + shift / 2;
  });
}

/** How far each of 257 lumas from black to white counts as shadow, midtone and highlight. */
const toneWeights = sampleUnitInterval(257, (luma) => luma).map((luma) => {
  const dark = 1 - smoothStep(2 * luma);
  const light = smoothStep(2 * luma - 1);
  return [dark, 1 - dark - light, light];
});

function smoothStep(x: number): number {
  const held = clamp(x, 0, 1);
  return held * held * (3 - 2 * held);
}
