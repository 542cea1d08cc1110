/** How far two colours lie apart, squared. Red is in the lowest byte, then green and blue. */
export function colorDifference(a: number, b: number): number {
  const red = (a & 255) - (b & 255);
  const green = ((a >> 8) & 255) - ((b >> 8) & 255);
  const blue = ((a >> 16) & 255) - ((b >> 16) & 255);
  return red * red + green * green + blue * blue;
}

/** Up to this difference nobody can tell two colours apart. */
export const unseenDifference = 6;
