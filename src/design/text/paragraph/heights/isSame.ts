/** Whether two lengths of the drawing library are the same but for its rounding. */
export function isSame(one: number, other: number): boolean {
  return Math.abs(one - other) <= 0.01;
}
