import { cubicBezierAt, type Keyframe, type Track } from '#animation/document';
import { clamp } from '#basics';
import { curveControlPoints } from './EasingCurve';
import { sortedKeysCopy } from './sortedKeysCopy';
import type { ValueBounds } from './TrackContext';

/** What a graph of the track must show: every value that it reaches, overshoot included, with a margin that stays within the bounds. */
export function trackValueRange(keys: Track, fallback: number, bounds: ValueBounds = {}): { min: number; max: number } {
  const [lowest, highest] = reachOf(sortedKeysCopy(keys)) ?? [fallback, fallback];
  const margin = 0.18 * (highest - lowest || Math.max(1, 0.2 * Math.abs(lowest)));
  const min = clamp(lowest - margin, bounds.min);
  const max = clamp(highest + margin, undefined, bounds.max);
  return max > min ? { min, max } : { min: lowest - 0.5, max: lowest + 0.5 };
}

/** The lowest and the highest value on the way through the sorted keys; nothing without keys. */
function reachOf(keys: Track): readonly [lowest: number, highest: number] | undefined {
  const known = reaches.get(keys);
  if (known || !keys.length) return known;
  const turns = keys.slice(1).flatMap((next, k) => turningValues(keys[k], next));
  const values = [...keys.map(({ value }) => value), ...turns];
  const reach = [values.reduce((a, b) => Math.min(a, b)), values.reduce((a, b) => Math.max(a, b))] as const;
  reaches.set(keys, reach);
  return reach;
}

const reaches = new WeakMap<Track, readonly [lowest: number, highest: number]>();

/** The values at which the way between two keys turns back. */
function turningValues(from: Keyframe, to: Keyframe): number[] {
  if (from.easing === 'hold') return [];
  const [, y1, , y2] = curveControlPoints(from);
  return rootsOf(3 * y1 - 3 * y2 + 1, 2 * (y2 - 2 * y1), y1)
    .filter((t) => t > 0 && t < 1)
    .map((t) => from.value + (to.value - from.value) * cubicBezierAt(t, y1, y2));
}

/** Where a·t² + b·t + c is 0. */
function rootsOf(a: number, b: number, c: number): number[] {
  if (Math.abs(a) < tiny) return Math.abs(b) < tiny ? [] : [-c / b];
  const discriminant = b * b - 4 * a * c;
  if (discriminant < 0) return [];
  return [-1, 1].map((sign) => (-b + sign * Math.sqrt(discriminant)) / (2 * a));
}

const tiny = 1e-12;
