/** The colours of some pixels. */
export interface ColorCount {
  /** Each colour once: red in the lowest byte, then green and blue. */
  colors: Uint32Array;
  /** How many pixels have it. */
  counts: Uint32Array;
  /** For each pixel, the number of its colour. */
  places: Uint32Array;
}

const slotCount = 1 << 17;
const mostColors = slotCount / 2;

/** Pictures with very many colours count nearly equal ones as one. */
export function countColors(pixels: Uint32Array): ColorCount {
  for (const mask of [0xffffff, 0xfefefe, 0xfcfcfc]) {
    const count = countMasked(pixels, mask);
    if (count) return count;
  }
  // At 5 bits a channel there are only 32,768.
  return countMasked(pixels, 0xf8f8f8) as ColorCount;
}

function countMasked(pixels: Uint32Array, mask: number): ColorCount | undefined {
  const numbers = new Int32Array(slotCount).fill(-1);
  const colors = new Uint32Array(mostColors);
  const counts = new Uint32Array(mostColors);
  const places = new Uint32Array(pixels.length);
  /** The middle of what the mask makes one. */
  const middle = ((~mask & 0xffffff) >> 1) & 0x030303;
  let found = 0;
  let last = -1;
  let number = 0;
  for (let k = 0; k < pixels.length; k++) {
    const color = pixels[k] & mask;
    if (color !== last) {
      last = color;
      let slot = Math.imul(color, 0x9e3779b1) >>> 15;
      while (numbers[slot] >= 0 && colors[numbers[slot]] !== color) slot = (slot + 1) & (slotCount - 1);
      number = numbers[slot];
      if (number < 0) {
        if (found === mostColors) return undefined;
        number = numbers[slot] = found++;
        colors[number] = color;
      }
    }
    counts[number]++;
    places[k] = number;
  }
  for (let k = 0; k < found; k++) colors[k] |= middle;
  return { colors: colors.subarray(0, found), counts: counts.subarray(0, found), places };
}
