import type { KeyBezier, Track } from '#animation/document';
import { clamp } from '#basics';
import { sortedKeysCopy } from './sortedKeysCopy';

/**
 * Leads the value through all keys without a bend and without overshooting any of them: a monotone cubic fit, as one bezier for each segment.
 * Keys at equal times leave the track as it is.
 */
export function autoSmoothTangents(keys: Track): Track {
  const sorted = sortedKeysCopy(keys);
  const segments = sorted.slice(1).map((next, k) => {
    const time = next.time - sorted[k].time;
    const value = next.value - sorted[k].value;
    return { time, value, slope: value / time };
  });
  if (!segments.length || segments.some(({ time }) => time <= 0)) return sorted;
  const slopes = smoothSlopes(segments);
  return sorted.map((key, k) => {
    const segment = segments[k];
    return segment ? { ...key, easing: 'linear', bezier: bezierOf(segment, slopes[k], slopes[k + 1]) } : key;
  });
}

interface Segment {
  /** Seconds that it lasts. */
  time: number;
  /** How far the value goes. */
  value: number;
  slope: number;
}

/** The slope at each key. */
function smoothSlopes(segments: Segment[]): number[] {
  const slopes = [segments[0].slope];
  for (let k = 1; k < segments.length; k++) slopes.push(innerSlope(segments[k - 1], segments[k]));
  slopes.push(segments[segments.length - 1].slope);

  // Too steep an end would overshoot, so both ends of a segment are held within a circle of three times its own slope.
  for (const [k, { slope }] of segments.entries()) {
    if (slope === 0) {
      slopes[k] = 0;
      slopes[k + 1] = 0;
      continue;
    }
    const steepness = Math.hypot(slopes[k] / slope, slopes[k + 1] / slope);
    if (steepness <= 3) continue;
    slopes[k] *= 3 / steepness;
    slopes[k + 1] *= 3 / steepness;
  }
  return slopes;
}

/** Flat at a peak, a valley and beside a level segment, else the weighted harmonic mean of both sides. */
function innerSlope(before: Segment, after: Segment): number {
  if (before.slope * after.slope <= 0) return 0;
  const weightBefore = 2 * after.time + before.time;
  const weightAfter = after.time + 2 * before.time;
  return (weightBefore + weightAfter) / (weightBefore / before.slope + weightAfter / after.slope);
}

function bezierOf({ value, slope }: Segment, startSlope: number, endSlope: number): KeyBezier {
  if (value === 0) return [1 / 3, 0, 2 / 3, 1];
  return [1 / 3, clamp(startSlope / slope / 3, 0, 1), 2 / 3, clamp(1 - endSlope / slope / 3, 0, 1)];
}
