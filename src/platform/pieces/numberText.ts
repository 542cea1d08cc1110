/** A number as fields show it, without idle zeros. */
export function numberText(value: number, decimals = 3): string {
  return String(Number(value.toFixed(decimals)));
}
