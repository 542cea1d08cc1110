/** Whether two numbers differ by no more than arithmetic adds to them. */
export const isSameNumber = (one: number, other: number): boolean => Math.abs(one - other) < 1e-6;
