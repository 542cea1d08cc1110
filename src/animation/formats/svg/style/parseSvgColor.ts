import { hexByte } from '../../colors/colorToHex';

/** A colour as "#" with 6 or 8 hexadecimal digits, "none" or "transparent". */
export function parseSvgColor(text: string): string {
  const color = readPlainColor(text) ?? readPlainColor(normalizedByBrowser(text));
  if (!color) throw new Error('SVG color requires preserved artwork.');
  return color;
}

function readPlainColor(text: string): string | undefined {
  const color = text.trim().toLowerCase();
  if (namedColors[color]) return namedColors[color];
  if (/^#[\da-f]{3,4}$/.test(color)) return color.replace(/[^#]/g, '$&$&');
  if (/^#(?:[\da-f]{6}|[\da-f]{8})$/.test(color)) return color;
  const [, red, green, blue, alpha = '1'] = plainRgb.exec(color) ?? [];
  if (!red) return undefined;
  const opacity = Number(alpha);
  return `#${[red, green, blue].map((part) => hexByte(Number(part))).join('')}${opacity < 1 ? hexByte(opacity * 255) : ''}`;
}

const namedColors: Record<string, string | undefined> = {
  none: 'none',
  transparent: 'transparent',
  white: '#ffffff',
  black: '#000000',
  red: '#ff0000',
  blue: '#0000ff',
  green: '#008000',
};

const number = String.raw`([+-]?(?:\d+(?:\.\d*)?|\.\d+))`;
const plainRgb = new RegExp(String.raw`^rgba?\(\s*${number}[\s,]+${number}[\s,]+${number}\s*(?:,\s*${number}\s*)?\)$`);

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
