/** A straight arrow with two heads, along the way in which a drag resizes. */
export function resizeCursor(angle: number): string {
  return turned(angle, 'M2 12l4-4v2.5h12V8l4 4-4 4v-2.5H6V16z');
}

/** A bent one, around the corner at which a drag turns. */
export function rotateCursor(angle: number): string {
  return turned(angle, 'M5 17v-4l1.6 1.4a8 8 0 0 1 8-8L13 4.6h4.4v4.6l-1.5-1.5a6 6 0 0 0-7 7L10.600 16.600z');
}

const drawn = new Map<string, string>();

function turned(angle: number, path: string): string {
  const degrees = ((Math.round(angle) % 360) + 360) % 360;
  const key = `${degrees} ${path}`;
  const known = drawn.get(key);
  if (known) return known;
  const shape = `<path d="${path}" transform="rotate(${degrees} 12 12)" stroke="white" stroke-width="1.5" stroke-linejoin="round" paint-order="stroke"/>`;
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="24" height="24">${shape}</svg>`;
  const cursor = `url("data:image/svg+xml,${encodeURIComponent(svg)}") 12 12, auto`;
  drawn.set(key, cursor);
  return cursor;
}
