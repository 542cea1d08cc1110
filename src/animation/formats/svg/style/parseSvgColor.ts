import { colorToHex, readColor } from '#basics';

/** A colour as "#" with 6 or 8 hexadecimal digits, "none" or "transparent". */
export function parseSvgColor(text: string): string {
  const color = readPlainColor(text) ?? readPlainColor(normalizedByBrowser(text));
  if (!color) throw new Error('SVG color requires preserved artwork.');
  return color;
}

function readPlainColor(text: string): string | undefined {
  const color = text.trim().toLowerCase();
  if (color === 'none' || color === 'transparent') return color;
  const channels = readColor(color);
  return channels && colorToHex(channels[3] < 1 ? channels : channels.slice(0, 3));
}

/** The colour in the form in which a canvas returns it; nothing when it refuses the colour, or where there is no canvas. */
function normalizedByBrowser(color: string): string {
  if (typeof OffscreenCanvas === 'undefined') return '';
  canvas ??= new OffscreenCanvas(1, 1).getContext('2d');
  if (!canvas) return '';
  canvas.fillStyle = untouched;
  canvas.fillStyle = color;
  return canvas.fillStyle === untouched ? '' : canvas.fillStyle;
}

let canvas: OffscreenCanvasRenderingContext2D | null | undefined;

const untouched = '#010203';
