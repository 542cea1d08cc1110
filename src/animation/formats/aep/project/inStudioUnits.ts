import type { AepProperty } from './AepProjectData';
import { mapAepValues } from './mapAepValues';

/**
 * Files store most percentages as shares, and colours as alpha, red, green and blue up to 255.
 * The studio wants up to 100, and shares of red, green, blue and alpha. `header` is that of the property's stream.
 */
export function inStudioUnits(property: AepProperty, header: Uint8Array | undefined): AepProperty {
  const { matchName } = property;
  const percent = (share: number) => share * 100;
  if (percentages.has(matchName) && !isStoredAsShown(header))
    return mapAepValues(property, (value) => value.map(percent), percent);
  if (isColor(header) || /(?:Fill|Stroke) Color$/.test(matchName)) return mapAepValues(property, alphaLast);
  return property;
}

const percentages = new Set([
  'ADBE Scale',
  'ADBE Opacity',
  'ADBE Vector Scale',
  'ADBE Vector Group Opacity',
  'ADBE Vector Fill Opacity',
  'ADBE Vector Stroke Opacity',
]);

/** After Effects writes the percentages of shapes as people read them, and marks them so. */
function isStoredAsShown(header: Uint8Array | undefined): boolean {
  return header !== undefined && header[8] === 255 && header[9] === 255;
}

function isColor(header: Uint8Array | undefined): boolean {
  return header !== undefined && header.length > 59 && (header[59] & 1) !== 0;
}

function alphaLast(value: number[]): number[] {
  if (value.length !== 4) return value;
  const [alpha, red, green, blue] = value;
  return [red, green, blue, alpha].map((component) => component / 255);
}
