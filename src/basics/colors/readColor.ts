import { clamp } from '../values/clamp';

/** Channels and opacity from 0 to 1. */
export type Rgba = readonly [red: number, green: number, blue: number, alpha: number];

/** Reads a colour in hexadecimal digits, as `rgb(…)` with numbers or percent, or by one of the commonest names. */
export function readColor(text: string): Rgba | undefined {
  const color = text.trim().toLowerCase();
  return namedColors[color] ?? readHex(color) ?? readRgb(color);
}

const namedColors: Partial<Record<string, Rgba>> = {
  white: [1, 1, 1, 1],
  black: [0, 0, 0, 1],
  red: [1, 0, 0, 1],
  blue: [0, 0, 1, 1],
  green: [0, 128 / 255, 0, 1],
};

function readHex(color: string): Rgba | undefined {
  if (!/^#(?:[\da-f]{3,4}|[\da-f]{6}|[\da-f]{8})$/.test(color)) return undefined;
  const digits = color.length < 7 ? color.replace(/[^#]/g, '$&$&') : color;
  const [red, green, blue, alpha = 1] = (digits.slice(1).match(/../g) ?? []).map(
    (pair) => Number.parseInt(pair, 16) / 255,
  );
  return [red, green, blue, alpha];
}

function readRgb(color: string): Rgba | undefined {
  const [, ...parts] = rgbPattern.exec(color) ?? [];
  if (!parts.length) return undefined;
  const [red, green, blue] = parts.slice(0, 3).map((part) => shareOf(part, 255));
  const alpha = shareOf(parts[3] ?? '1', 1);
  return [red, green, blue, alpha].every(Number.isFinite) ? [red, green, blue, alpha] : undefined;
}

const number = String.raw`([+-]?[\d.]+%?)`;
const between = String.raw`(?:\s*,\s*|\s+)`;
const rgbPattern = new RegExp(
  String.raw`^rgba?\(\s*${number}${between}${number}${between}${number}(?:\s*[,/]\s*${number})?\s*\)$`,
);

/** From 0 to 1, of a number up to `whole` or of percent. */
function shareOf(part: string, whole: number): number {
  const share = part.endsWith('%') ? Number(part.slice(0, -1)) / 100 : Number(part) / whole;
  return clamp(share, 0, 1);
}
