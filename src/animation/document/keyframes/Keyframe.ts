/** One key of a track. Its easing shapes the way to the next key; the last key's shapes nothing. */
export interface Keyframe {
  readonly id: string;
  /** Seconds of the composition that holds the layer. */
  readonly time: number;
  /** In the property's own unit. */
  readonly value: number;
  readonly easing: EasingName;
  /** Takes the place of the named easing, except of "hold". */
  readonly bezier?: KeyBezier;
}

/** The keys of one property by time, one key to a time. */
export type Track = readonly Keyframe[];

export const easingNames = ['linear', 'ease-in', 'ease-out', 'ease-in-out', 'hold'] as const;

export type EasingName = (typeof easingNames)[number];

/** The inner control points x1, y1, x2, y2 of a curve from (0, 0) to (1, 1): progress in time to progress in value. */
export type KeyBezier = readonly [x1: number, y1: number, x2: number, y2: number];

/** Two keys closer than this, in seconds, are at the same time. */
export const sameKeyTime = 1e-6;

export function isKeyAt(key: Keyframe, time: number): boolean {
  return Math.abs(key.time - time) < sameKeyTime;
}
