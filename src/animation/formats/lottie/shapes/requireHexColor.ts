export type Rgba = [red: number, green: number, blue: number, alpha: number];

/** A colour as numbers from 0 to 1, or an error when vector files can't hold it. */
export function requireHexColor(color: string): Rgba {
  const found = namedColors[color.toLowerCase()] ?? readHex(color.replace(/^#/, '')) ?? readRgb(color);
  if (!found) throw new Error(`Unsupported vector color “${color}”. Use a hex color before exporting.`);
  return found;
}

const namedColors: Record<string, Rgba> = {
  none: [0, 0, 0, 0],
  transparent: [0, 0, 0, 0],
  white: [1, 1, 1, 1],
  black: [0, 0, 0, 1],
  red: [1, 0, 0, 1],
  blue: [0, 0, 1, 1],
  green: [0, 0.50196, 0, 1],
};

function readHex(digits: string): Rgba | undefined {
  if (!/^(?:[\da-f]{3,4}|[\da-f]{6}|[\da-f]{8})$/i.test(digits)) return undefined;
  const pairs = digits.length < 6 ? digits.replace(/./g, '$&$&') : digits;
  const [red, green, blue, alpha = 1] = (pairs.match(/../g) ?? []).map((pair) => Number.parseInt(pair, 16) / 255);
  return [red, green, blue, alpha];
}

function readRgb(color: string): Rgba | undefined {
  const [, ...parts] = rgbColor.exec(color.trim()) ?? [];
  if (!parts.length) return undefined;
  const [red, green, blue, alpha = 1] = parts.filter((part) => part !== undefined).map(Number);
  return [red / 255, green / 255, blue / 255, alpha];
}

const decimal = '(\\d*\\.?\\d+)';
const between = '(?:\\s*,\\s*|\\s+)';
const rgbColor = new RegExp(
  `^rgba?\\(\\s*${decimal}${between}${decimal}${between}${decimal}(?:\\s*[,/]\\s*${decimal})?\\s*\\)$`,
  'i',
);
