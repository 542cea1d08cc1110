/** A straight arrow with two heads, along the way in which a drag resizes. */
export function resizeCursor(angle: number): string {
  return turned(angle, 'M2 12l4-4v2.5h12V8l4 4-4 4v-2.5H6V16z');
}

/** A bent one, around the corner at which a drag turns. */
export function rotateCursor(angle: number): string {
  return turned(angle, 'M5 17v-4l1.6 1.4a8 8 0 0 1 8-8L13 4.6h4.4v4.6l-1.5-1.5a6 6 0 0 0-7 7L10.600 16.600z');
}

/** The nib of a pen, whose tip is the point. */
export const penCursor = cursorOf(
  '<path d="M4 4l4.5 17.5 8.5-1.5 3-3 1.5-8.5z" fill="white" stroke="#171717" stroke-width="1.5" stroke-linejoin="round"/><path d="M4 4l8 8M18.5 21.5l3-3 4.5 4.5-3 3z" fill="white" stroke="#171717" stroke-width="1.5" stroke-linejoin="round"/><circle cx="13" cy="13" r="1.7" fill="#171717"/>',
  32,
  '4 4, crosshair',
);

const drawn = new Map<string, string>();

function turned(angle: number, path: string): string {
  const degrees = ((Math.round(angle) % 360) + 360) % 360;
  const key = `${degrees} ${path}`;
  const known = drawn.get(key);
  if (known) return known;
  const shape = `<path d="${path}" transform="rotate(${degrees} 12 12)" stroke="white" stroke-width="1.5" stroke-linejoin="round" paint-order="stroke"/>`;
  const cursor = cursorOf(shape, 24, '12 12, auto');
  drawn.set(key, cursor);
  return cursor;
}

/** `rest` says where its point is, and what stands in for it. */
function cursorOf(shape: string, size: number, rest: string): string {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}">${shape}</svg>`;
  return `url("data:image/svg+xml,${encodeURIComponent(svg)}") ${rest}`;
}
