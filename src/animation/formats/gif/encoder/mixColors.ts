import { clamp } from '#basics';
import { colorDifference, unseenDifference } from './colorDifference';

/** How colours are painted with a palette: each mostly in `main`, and in `other` on the share `part` of its pixels. */
export interface ColorMixes {
  main: Uint8Array;
  other: Uint8Array;
  /** 0 to 0.5. */
  part: Float32Array;
  /** The difference between the colour and `main`. */
  distance: Float32Array;
}

export function mixColors(colors: Uint32Array, palette: Uint32Array): ColorMixes {
  const nearest = createNearestColor(palette);
  const main = new Uint8Array(colors.length);
  const other = new Uint8Array(colors.length);
  const part = new Float32Array(colors.length);
  const distance = new Float32Array(colors.length);
  for (let k = 0; k < colors.length; k++) {
    const [r, g, b] = [colors[k] & 255, (colors[k] >> 8) & 255, colors[k] >> 16];
    main[k] = nearest(r, g, b);
    const near = palette[main[k]];
    distance[k] = colorDifference(colors[k], near);
    if (distance[k] <= unseenDifference) continue;
    // The partner lies beyond the colour, as seen from the nearest one.
    const [dr, dg, db] = [r - (near & 255), g - ((near >> 8) & 255), b - (near >> 16)];
    other[k] = nearest(r + dr, g + dg, b + db, main[k]);
    const far = palette[other[k]];
    const way = colorDifference(near, far);
    if (way === 0) continue;
    const along =
      dr * ((far & 255) - (near & 255)) +
      dg * (((far >> 8) & 255) - ((near >> 8) & 255)) +
      db * ((far >> 16) - (near >> 16));
    part[k] = clamp(along / way, 0, 0.5);
  }
  return { main, other, part, distance };
}

/** Finds the number of the palette's colour that lies nearest to a given one, other than `except`. */
function createNearestColor(palette: Uint32Array) {
  const sumOf = (color: number) => (color & 255) + ((color >> 8) & 255) + (color >> 16);
  const order = Uint8Array.from(palette.keys()).sort((a, b) => sumOf(palette[a]) - sumOf(palette[b]));
  const sums = Int32Array.from(order, (number) => sumOf(palette[number]));
  /** Where the colours with at least this sum begin. */
  const starts = new Uint16Array(766);
  for (let sum = 0, k = 0; sum < starts.length; sum++) {
    while (k < sums.length && sums[k] < sum) k++;
    starts[sum] = k;
  }

  return (r: number, g: number, b: number, except = -1): number => {
    const sum = r + g + b;
    let above = starts[clamp(sum, 0, 765)];
    let below = above - 1;
    let least = Infinity;
    let found = 0;
    // Colours whose sums differ by d lie at least d / √3 apart, so the search soon ends on both sides.
    while (above < sums.length || below >= 0) {
      const upward = above < sums.length ? sums[above] - sum : Infinity;
      const downward = below >= 0 ? sum - sums[below] : Infinity;
      const step = Math.min(upward, downward);
      if (step > 0 && step * step >= least * 3) break;
      const number = order[upward <= downward ? above++ : below--];
      if (number === except) continue;
      const color = palette[number];
      const [dr, dg, db] = [(color & 255) - r, ((color >> 8) & 255) - g, (color >> 16) - b];
      const difference = dr * dr + dg * dg + db * db;
      if (difference >= least) continue;
      least = difference;
      found = number;
    }
    return found;
  };
}
