import type { ColorCount } from './countColors';

/** At most `size` colours that stand for all: the group that errs most is divided until there are enough, or all together err by no more than `unseenError`. */
export function choosePalette(
  { colors, counts }: Pick<ColorCount, 'colors' | 'counts'>,
  size: number,
  unseenError: number,
): Uint32Array {
  if (!colors.length) return colors;
  const order = Uint32Array.from(colors.keys());
  const groups = [measureGroup(0, order.length)];
  let total = groups[0].error;
  while (groups.length < size && total > unseenError) {
    const worst = groups.reduce((most, group, k) => (group.error > groups[most].error ? k : most), 0);
    const { start, end, shift, mean, error } = groups[worst];
    if (error === 0) break;
    const middle = divide(start, end, shift, mean);
    groups[worst] = measureGroup(start, middle);
    groups.push(measureGroup(middle, end));
    total += groups[worst].error + groups[groups.length - 1].error - error;
  }
  return Uint32Array.from(groups, ({ color }) => color);

  function measureGroup(start: number, end: number) {
    let [weight, red, green, blue, red2, green2, blue2] = [0, 0, 0, 0, 0, 0, 0];
    let common = order[start];
    for (let k = start; k < end; k++) {
      const number = order[k];
      const color = colors[number];
      const count = counts[number];
      const [r, g, b] = [color & 255, (color >> 8) & 255, color >> 16];
      weight += count;
      red += count * r;
      green += count * g;
      blue += count * b;
      red2 += count * r * r;
      green2 += count * g * g;
      blue2 += count * b * b;
      if (count > counts[common]) common = number;
    }
    const errors = [red2 - red ** 2 / weight, green2 - green ** 2 / weight, blue2 - blue ** 2 / weight];
    const channel = errors.indexOf(Math.max(...errors));
    const means = [red / weight, green / weight, blue / weight];
    // What fills an area keeps its very colour, so that it stays smooth.
    const isArea = counts[common] * 2 > weight;
    return {
      start,
      end,
      shift: channel * 8,
      mean: means[channel],
      error: end - start > 1 ? errors[0] + errors[1] + errors[2] : 0,
      color: isArea
        ? colors[common]
        : Math.round(means[0]) | (Math.round(means[1]) << 8) | (Math.round(means[2]) << 16),
    };
  }

  /** Puts what lies up to the mean before the rest, and tells where that begins. */
  function divide(start: number, end: number, shift: number, mean: number): number {
    let middle = start;
    for (let k = start; k < end; k++) {
      const number = order[k];
      if (((colors[number] >> shift) & 255) > mean) continue;
      order[k] = order[middle];
      order[middle++] = number;
    }
    return middle;
  }
}
