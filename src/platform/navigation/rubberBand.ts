/** The value itself between `low` and `high`; beyond them it follows ever less, and never further than `span`. */
export function rubberBand(value: number, low: number, high: number, span = 46): number {
  if (value < low) return low - overshoot(low - value, span);
  if (value > high) return high + overshoot(value - high, span);
  return value;
}

function overshoot(distance: number, span: number): number {
  return (1 - 1 / ((distance * 0.55) / span + 1)) * span;
}
