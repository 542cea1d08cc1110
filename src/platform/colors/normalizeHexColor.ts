import { colorToHex, readColor } from '#basics';

/** The colour as "#" and six digits, as colour pickers want it; `fallback` where no colour can be read. Its alpha is left out. */
export function normalizeHexColor(text: string, fallback = defaultColor): string {
  const color = text.trim();
  if (/^#(?:[\da-f]{6}|[\da-f]{8})$/i.test(color)) return color.slice(0, 7);
  if (/^#[\da-f]{3,4}$/i.test(color)) return color.slice(0, 4).replace(/[^#]/g, '$&$&');
  const channels = readColor(color);
  return channels ? colorToHex(channels.slice(0, 3)) : fallback;
}

/** Stands where no colour can be read. */
export const defaultColor = '#008bff';
