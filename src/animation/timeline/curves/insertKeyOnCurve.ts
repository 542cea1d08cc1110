import { easingCurves, type Keyframe, keyframeValueAt, splitEasingCurve, type Track } from '#animation/document';
import { generateId } from '#basics';
import { clampValue } from './quantizeValue';
import { snapToFrameIndex } from './snapToFrameIndex';
import { sortedKeysCopy } from './sortedKeysCopy';
import type { TrackContext } from './TrackContext';

interface KeyInsertion {
  keys: Track;
  /** The new key; the one that is there already when none was inserted; empty when none could be. */
  id: string;
  inserted: boolean;
}

/** Adds a key at the nearest frame. One that lies on the track's curve parts it in two and leaves the motion as it was. */
export function insertKeyOnCurve(
  keys: Track,
  time: number,
  value: number,
  { duration, fps, bounds }: TrackContext,
  id = generateId(),
): KeyInsertion {
  const sorted = sortedKeysCopy(keys);
  const frameTime = snapToFrameIndex(time, duration, fps);
  const present = sorted.find((key) => Math.abs(key.time - frameTime) <= sameTime);
  if (present) return { keys: sorted, id: present.id, inserted: false };
  if (!Number.isFinite(value) || sorted.some((key) => key.id === id)) return { keys: sorted, id: '', inserted: false };

  const later = sorted.findIndex((key) => key.time > frameTime);
  const index = later < 0 ? sorted.length : later;
  const previous = sorted[index - 1];
  const easing = previous?.easing === 'hold' ? 'hold' : 'ease-in-out';
  const key: Keyframe = { id, time: frameTime, value: clampValue(value, bounds), easing };
  const halves = curvesAround(key, sorted, index);
  if (!halves) return { keys: sorted.toSpliced(index, 0, key), id, inserted: true };
  const parted: Track = [
    { ...previous, easing: 'linear', bezier: halves[0] },
    { ...key, easing: 'linear', bezier: halves[1] },
  ];
  return { keys: sorted.toSpliced(index - 1, 1, ...parted), id, inserted: true };
}

/** The halves into which a key before `keys[index]` parts its segment; nothing when it lies beside the curve. */
function curvesAround(key: Keyframe, keys: Track, index: number) {
  const [previous, next] = [keys[index - 1], keys[index]];
  if (!previous || !next || previous.easing === 'hold') return undefined;
  if (Math.abs(keyframeValueAt(keys, key.time, 0) - key.value) > sameValue) return undefined;
  const progress = (key.time - previous.time) / (next.time - previous.time);
  return splitEasingCurve(previous.bezier ?? easingCurves[previous.easing], progress);
}

/** Seconds. */
const sameTime = 1e-7;
const sameValue = 1e-7;
