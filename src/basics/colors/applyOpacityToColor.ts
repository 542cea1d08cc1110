import { hexByte } from './colorToHex';

/** The colour with its opacity multiplied by `opacity`, 0 to 1. */
export function applyOpacityToColor(color: string, opacity: number): string {
  if (opacity === 1 || color === 'none' || color === 'transparent') return color;
  const alpha = color.length === 9 ? Number.parseInt(color.slice(7), 16) / 255 : 1;
  return color.slice(0, 7) + hexByte(alpha * opacity * 255);
}
