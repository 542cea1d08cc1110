/** The weights that stand in for a missing one, the best first, as in CSS. */
export function weightFallbackOrder(weight: number): number[] {
  const lighter = weights.filter((each) => each < weight).reverse();
  const heavier = weights.filter((each) => each > weight);
  const own = weights.filter((each) => each === weight);
  if (weight > 500) return [...own, ...heavier, ...lighter];
  if (weight < 400) return [...own, ...lighter, ...heavier];
  return [...own, ...heavier.filter((each) => each <= 500), ...lighter, ...heavier.filter((each) => each > 500)];
}

const weights = [100, 200, 300, 400, 500, 600, 700, 800, 900];
