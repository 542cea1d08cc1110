import 'culori/css';
import { type Color as AnyColor, converter, toGamut } from 'culori/fn';
import type { Color, ColorSpace } from '../paints/Color';
import { normalizeColor } from './normalizeColor';
import { normalizeOkhcl, type OkhclColor } from './OkhclColor';

/** The space of a document that names none. */
export function getDefaultColorSpace(): ColorSpace {
  return 'srgb';
}

/** Whatever the new space can't show lies below 0 or above 1. */
export function convertChannels(color: Color, from: ColorSpace, to: ColorSpace): Color {
  return from === to ? color : fromLibrary(spaces[to].convert(toLibrary(color, from)));
}

export function isInGamut({ r, g, b }: Color): boolean {
  return [r, g, b].every((channel) => channel >= -rounding && channel <= 1 + rounding);
}

/** More than what converting there and back leaves of a channel. */
const rounding = 1e-6;

/** For picking a colour by hue, chroma and lightness. */
export function toOklchColor(color: Color, space: ColorSpace = 'srgb'): OkhclColor {
  const { l, c, h = 0, alpha = 1 } = toOklch(toLibrary(normalizeColor(color), space));
  return normalizeOkhcl({ h, c, l, a: alpha });
}

/** The colour as the space shows it, with as much less chroma as that takes; `clipped` when it takes any. */
export function oklchToColor(picked: OkhclColor, space: ColorSpace): { color: Color; clipped: boolean } {
  const { h, c, l, a: alpha } = normalizeOkhcl(picked);
  const oklch = { mode: 'oklch', h, c, l, alpha } as const;
  const { convert, reduce } = spaces[space];
  const color = fromLibrary(convert(oklch));
  return isInGamut(color) ? { color, clipped: false } : { color: fromLibrary(reduce(oklch)), clipped: true };
}

const toOklch = converter('oklch');

const spaces: Record<ColorSpace, { convert(color: AnyColor): LibraryColor; reduce(color: AnyColor): LibraryColor }> = {
  srgb: { convert: converter('rgb'), reduce: toGamut('rgb', 'oklch') },
  'display-p3': { convert: converter('p3'), reduce: toGamut('p3', 'oklch') },
};

interface LibraryColor {
  r: number;
  g: number;
  b: number;
  alpha?: number | undefined;
}

function toLibrary({ r, g, b, a: alpha }: Color, space: ColorSpace): AnyColor {
  return { mode: space === 'srgb' ? 'rgb' : 'p3', r, g, b, alpha };
}

function fromLibrary({ r, g, b, alpha = 1 }: LibraryColor): Color {
  return { r, g, b, a: alpha };
}
