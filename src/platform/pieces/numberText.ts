/** A number as fields show it: at most three decimals, without idle zeros. */
export function numberText(value: number): string {
  return String(Number(value.toFixed(3)));
}
