import { sampleUnitInterval } from '../filterBlocks';

/** A smooth curve through five values at 0, 0.25, 0.5, 0.75 and 1, as 65 samples. Between two values it never turns back. */
export function monotoneCurveTable(...values: [number, number, number, number, number]): number[] {
  const rises = values.slice(1).map((value, k) => value - values[k]);
  const inner = rises.slice(1).map((rise, k) => harmonicMean(rises[k], rise));
  const tangents = [rises[0], ...inner, rises[3]];
  return sampleUnitInterval(65, (x) => {
    const segment = Math.min(3, Math.floor(4 * x));
    const u = 4 * x - segment;
    const bend = (1 - u) * tangents[segment] - u * tangents[segment + 1];
    return values[segment] + rises[segment] * u * u * (3 - 2 * u) + u * (1 - u) * bend;
  });
}

/** 0 where the curve has a peak, a valley or a flat part. */
function harmonicMean(before: number, after: number): number {
  return before * after > 0 ? (2 * before * after) / (before + after) : 0;
}
