import { BLACK, WHITE } from '../defaults/paints';
import type { Color } from '../paints/Color';

/** Black or white, whichever reads better on the colour. */
export function contrastColor({ r, g, b }: Color): Color {
  const [red, green, blue] = [r, g, b].map((value) =>
    value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4,
  );
  const luminance = 0.2126 * red + 0.7152 * green + 0.0722 * blue;
  return (luminance + 0.05) ** 2 > 1.05 * 0.05 ? BLACK : WHITE;
}

/** What shows of a colour that lies on another. */
export function compositeColor(top: Color, below: Color): Color {
  const mix = (upper: number, lower: number) => upper * top.a + lower * (1 - top.a);
  return { r: mix(top.r, below.r), g: mix(top.g, below.g), b: mix(top.b, below.b), a: top.a + below.a * (1 - top.a) };
}
