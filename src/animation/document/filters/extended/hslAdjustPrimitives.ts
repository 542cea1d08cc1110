import { filterRgbTransfer } from '../filterBlocks';
import { svg } from './extendedMarkup';

/** Turns the hue by degrees and changes saturation and lightness by percent; what stays at 0 writes nothing. */
export function hslAdjustPrimitives(hue: number, saturation: number, lightness: number): string {
  const light = lightness / 100;
  return [
    hue && svg`<feColorMatrix type="hueRotate" values="${hue}"/>`,
    saturation && svg`<feColorMatrix type="saturate" values="${Math.max(0, 1 + saturation / 100)}"/>`,
    light && filterRgbTransfer(svg`type="linear" slope="${1 - Math.abs(light)}" intercept="${Math.max(light, 0)}"`),
  ]
    .filter(Boolean)
    .join('');
}
