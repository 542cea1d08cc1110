import { type Rgba, readColor } from '#basics';
import { roundColorUp } from './roundColorUp';

/** A colour as numbers from 0 to 1, as players need them, or an error when vector files can't hold it. */
export function requireHexColor(color: string): Rgba {
  if (/^(?:none|transparent)$/i.test(color)) return [0, 0, 0, 0];
  const found = readColor(color) ?? readColor(`#${color}`);
  if (!found) throw new Error(`Unsupported vector color “${color}”. Use a hex color before exporting.`);
  const [red, green, blue, alpha] = roundColorUp(found);
  return [red, green, blue, alpha];
}
