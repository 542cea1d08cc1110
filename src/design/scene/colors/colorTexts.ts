import 'culori/css';
import { converter, parse } from 'culori/fn';
import { roundTo } from '../geometry/roundTo';
import type { Color, ColorSpace } from '../paints/Color';
import { clampChannel, normalizeColor } from './normalizeColor';

/** Reads any colour that CSS knows; black where the text is none. */
export function parseColor(text: string): Color {
  return readColor(text) ?? normalizeColor(null);
}

/** The same, and nothing where the text is none. */
export function readColor(text: string): Color | undefined {
  const parsed = toRgb(parse(text.trim()));
  if (!parsed) return undefined;
  // CSS can leave a channel out: `rgb(none 0 0)`.
  const { r = 0, g = 0, b = 0, alpha = 1 } = parsed;
  return { r, g, b, a: alpha };
}

const toRgb = converter('rgb');

/** "#" and two upper-case digits for each channel, without alpha. */
export function colorToHex({ r, g, b }: Color): string {
  return `#${hexByte(r)}${hexByte(g)}${hexByte(b)}`;
}

/** With two more digits for what isn't opaque. */
export function colorToHexAlpha(color: Color, alpha = color.a): string {
  return alpha >= 1 ? colorToHex(color) : colorToHex(color) + hexByte(alpha);
}

/** The CSS text of a colour whose channels are those of the space. */
export function cssColorOf({ r, g, b, a }: Color, space: ColorSpace): string {
  if (space === 'display-p3') return `color(display-p3 ${r} ${g} ${b}${a < 1 ? ` / ${a}` : ''})`;
  const bytes = [r, g, b].map(byteOf).join(', ');
  return a === 1 ? `rgb(${bytes})` : `rgba(${bytes}, ${roundTo(clampChannel(a), 2)})`;
}

function hexByte(channel: number): string {
  return hexBytes[byteOf(channel)];
}

const hexBytes = Array.from({ length: 256 }, (_, byte) => byte.toString(16).padStart(2, '0').toUpperCase());

function byteOf(channel: number): number {
  return Math.round(clampChannel(channel) * 255);
}
