/** The colour as "#" and six digits, as colour pickers want it; `fallback` where no colour can be read. Its alpha is left out. */
export function normalizeHexColor(text: string, fallback = defaultColor): string {
  const color = text.trim();
  const named = namedColors[color.toLowerCase()];
  if (named) return named;
  if (/^#(?:[\da-f]{6}|[\da-f]{8})$/i.test(color)) return color.slice(0, 7);
  if (/^#[\da-f]{3,4}$/i.test(color)) return color.slice(0, 4).replace(/[^#]/g, '$&$&');
  const rgb = parseRgbColor(color);
  return rgb ? hexColor([rgb.red, rgb.green, rgb.blue]) : fallback;
}

/** Stands where no colour can be read. */
export const defaultColor = '#008bff';

const namedColors: Partial<Record<string, string>> = {
  white: '#ffffff',
  black: '#000000',
  red: '#ff0000',
  blue: '#0000ff',
  green: '#008000',
};

/** Channels from 0 to 255 as "#" and two digits for each. */
export function hexColor(channels: number[]): string {
  return `#${channels.map((channel) => Math.round(channel).toString(16).padStart(2, '0')).join('')}`;
}

interface RgbColor {
  /** 0 to 255, like `green` and `blue`. */
  red: number;
  green: number;
  blue: number;
  /** 0 to 1. */
  alpha: number;
}

/** Reads "rgb(…)" and "rgba(…)", with commas or without, in numbers or percent. */
export function parseRgbColor(text: string): RgbColor | undefined {
  const parts = rgbPattern.exec(text);
  if (!parts) return undefined;
  const [red, green, blue] = parts.slice(1, 4).map((part) => Math.min(255, numberOf(part, 2.55)));
  const alpha = parts[4] === undefined ? 1 : Math.min(1, numberOf(parts[4], 0.01));
  return [red, green, blue, alpha].every(Number.isFinite) ? { red, green, blue, alpha } : undefined;
}

const rgbPattern =
  /^rgba?\(\s*([\d.]+%?)(?:\s*,\s*|\s+)([\d.]+%?)(?:\s*,\s*|\s+)([\d.]+%?)(?:\s*[,/]\s*([\d.]+%?))?\s*\)$/i;

function numberOf(part: string, percent: number): number {
  return part.endsWith('%') ? Number(part.slice(0, -1)) * percent : Number(part);
}
