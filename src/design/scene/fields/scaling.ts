/** How lengths in the fields of nodes grow. */
export function times(length: number, factor: number): number {
  return length * factor;
}

export function timesEach(lengths: readonly number[], factor: number): number[] {
  return lengths.map((length) => length * factor);
}

/** A copy with these numbers scaled; what has no number there stays as it is. */
export function scaleParts<Item extends object>(item: Item, factor: number, ...parts: readonly (keyof Item)[]): Item {
  const numbers = parts.filter((part) => typeof item[part] === 'number');
  return { ...item, ...Object.fromEntries(numbers.map((part) => [part, Number(item[part]) * factor])) };
}
