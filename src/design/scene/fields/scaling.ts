/** How lengths in the fields of nodes grow. On the way back they are the very same again, and not a hair more. */
export function times(length: number, factor: number): number {
  const scaled = length * factor;
  const short = Math.round(scaled * 1000) / 1000;
  return Math.abs(scaled - short) < 1e-9 ? short : scaled;
}

export function timesEach(lengths: readonly number[], factor: number): number[] {
  return lengths.map((length) => times(length, factor));
}

/** A copy with these numbers scaled; what has no number there stays as it is. */
export function scaleParts<Item extends object>(item: Item, factor: number, ...parts: readonly (keyof Item)[]): Item {
  const numbers = parts.filter((part) => typeof item[part] === 'number');
  return { ...item, ...Object.fromEntries(numbers.map((part) => [part, times(Number(item[part]), factor)])) };
}
