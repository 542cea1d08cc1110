import { choosePaints, mostPaints } from './choosePaints';
import { colorDifference, unseenDifference } from './colorDifference';
import { countColors } from './countColors';

/** The part of a frame that a GIF stores. */
export interface PaintedFrame {
  area: Area;
  /** Red in the lowest byte, then green and blue. */
  palette: Uint32Array;
  /** The palette is the common one, which may have grown. */
  isCommon: boolean;
  /** A number in the palette for each pixel of the area. */
  indices: Uint8Array;
  /** The number of pixels that stay as they are. */
  unchanged: number;
}

interface Area {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** What a GIF shows so far. */
export interface ShownPicture {
  /** The last frame as it came. */
  frame: Uint32Array;
  /** The same as painted. */
  paint: Uint32Array;
}

/** Paints what a frame changes into `shown.paint`; without a picture, all of it. */
export function paintFrame(
  frame: Uint32Array,
  width: number,
  { shown, common }: { shown: ShownPicture | undefined; common: Uint32Array },
): PaintedFrame & { paint: Uint32Array } {
  const paint = shown?.paint ?? new Uint32Array(frame.length);
  const area = shown ? changedArea(frame, shown.frame, width) : { x: 0, y: 0, width, height: frame.length / width };
  const isNew = (k: number) =>
    !shown || (frame[k] !== shown.frame[k] && colorDifference(frame[k], paint[k]) > unseenDifference);

  const places = new Uint32Array(area.width * area.height);
  let count = 0;
  forEachPixel(area, width, (k) => {
    if (isNew(k)) places[count++] = k;
  });
  const changed = places.subarray(0, count);
  const colors = countColors(changed.map((k) => frame[k]));
  const { palette, mixes, isCommon } = choosePaints(colors, common, frame.length);

  const unchanged = isCommon ? mostPaints : palette.length;
  const indices = new Uint8Array(places.length).fill(unchanged);
  for (let n = 0; n < count; n++) {
    const k = changed[n];
    const color = colors.places[n];
    // What is as near already stays, which makes the file smaller and the picture calmer.
    if (shown && colorDifference(frame[k], paint[k]) <= mixes.distance[color]) continue;
    const [x, y] = [k % width, Math.floor(k / width)];
    const isOther = mixes.part[color] > thresholds[(y & 7) * 8 + (x & 7)];
    const index = isOther ? mixes.other[color] : mixes.main[color];
    indices[(y - area.y) * area.width + x - area.x] = index;
    paint[k] = palette[index];
  }
  return { area, palette, isCommon, indices, unchanged, paint };
}

/** The smallest box around all differences; one pixel when there are none, since a frame can't be empty. */
function changedArea(frame: Uint32Array, before: Uint32Array, width: number): Area {
  const first = frame.findIndex((color, k) => color !== before[k]);
  if (first < 0) return { x: 0, y: 0, width: 1, height: 1 };
  const last = frame.findLastIndex((color, k) => color !== before[k]);
  const [top, bottom] = [Math.floor(first / width), Math.floor(last / width)];
  let left = width;
  let right = 0;
  for (let row = top * width; row <= bottom * width; row += width) {
    for (let x = 0; x < left; x++) if (frame[row + x] !== before[row + x]) left = x;
    for (let x = width - 1; x > right; x--) if (frame[row + x] !== before[row + x]) right = x;
  }
  return { x: left, y: top, width: Math.max(right, left) - left + 1, height: bottom - top + 1 };
}

function forEachPixel({ x, y, width, height }: Area, rowWidth: number, visit: (pixel: number) => void): void {
  for (let row = y; row < y + height; row++)
    for (let k = row * rowWidth + x; k < row * rowWidth + x + width; k++) visit(k);
}

/** For each pixel of an 8 × 8 square the share from which on it takes the other colour; any share is spread evenly. */
const thresholds = Float32Array.from({ length: 64 }, (_, k) => {
  const [x, y] = [k & 7, k >> 3];
  let rank = 0;
  for (let bit = 0; bit < 3; bit++) rank = (rank << 2) | ((((x ^ y) >> bit) & 1) << 1) | ((y >> bit) & 1);
  return (rank + 0.5) / 64;
});
