/** "#" and two lowercase hexadecimal digits for each component from 0 to 1. */
export function colorToHex(components: readonly number[]): string {
  const digits = components.map((share) =>
    Math.round(share * 255)
      .toString(16)
      .padStart(2, '0'),
  );
  return `#${digits.join('')}`;
}
