/** A length in pixels; `fallback` when there is none. */
export function parseSvgLength(text: string | undefined, fallback = 0): number {
  if (!text) return fallback;
  const number = plainLength.exec(text.trim())?.[1];
  if (number === undefined) throw new Error(`Unsupported SVG length: ${text}. Convert relative units to pixels.`);
  const length = Number(number);
  if (!(Math.abs(length) <= 10_000_000)) throw new Error('SVG coordinates exceed safe limits.');
  return length;
}

/** A length that may be a share of `whole`. */
export function parseSvgCoordinate(text: string, whole: number): number {
  const trimmed = text.trim();
  return trimmed.endsWith('%') ? (parseSvgLength(trimmed.slice(0, -1)) / 100) * whole : parseSvgLength(trimmed);
}

/** What 100% of a coordinate along x, along y or in any direction is. */
export const sideLengths = {
  x: ({ width }: Record<'width', number>) => width,
  y: ({ height }: Record<'height', number>) => height,
  diagonal: ({ width, height }: Record<'width' | 'height', number>) => Math.hypot(width, height) / Math.SQRT2,
};

/** The numbers of a list, which spaces and commas part. */
export function parseSvgLengths(text: string): number[] {
  const numbers = text.split(/[\s,]+/).filter(Boolean);
  return numbers.map((number) => parseSvgLength(number));
}

const plainLength = /^([+-]?(?:\d+(?:\.\d*)?|\.\d+)(?:e[+-]?\d+)?)(?:px)?$/i;
