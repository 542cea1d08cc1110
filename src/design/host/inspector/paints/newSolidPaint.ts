import { type Color, type Paint, parseColor, solidPaint } from '#design/scene';

/** An opaque colour as a paint. */
export function newSolidPaint(hex = '#008bff'): Paint {
  return solidPaint(parseColor(hex));
}

/** The picked colour, as opaque as the one before. */
export function withHex({ a }: Color, hex: string): Color {
  return { ...parseColor(hex), a };
}
