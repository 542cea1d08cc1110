import { storableValue } from '../file/fileLayerRanges';
import type { AnimatableProperty, Layer } from '../project/AnimationProject';
import { addKeyOnCurve } from './addKeyOnCurve';
import { easingCurves, isValidBezier } from './easing';
import type { KeyBezier, Keyframe, Track } from './Keyframe';
import { keyframeValueAt } from './keyframeValueAt';
import { keyMaker } from './keyMaker';
import { restValue } from './restValue';
import { withCurve } from './withCurve';
import { withTrack } from './withTrack';

/**
 * The layer whose property has the values of these keys on top of its own, at all times. Keys that this takes tell what made those of the addition.
 */
export function withAddition(layer: Layer, property: AnimatableProperty, addition: Track): Layer {
  const [start, end] = [addition[0].time, addition[addition.length - 1].time];
  const own = layer.tracks[property]?.filter(({ time }) => time > start && time < end) ?? [];
  // Both get keys at the same times, so that there is one curve between two of them.
  const [keys, added] = [
    withKeysAt(layer, property, addition),
    withKeysAt({ ...layer, tracks: { [property]: addition } }, property, own),
  ].map(({ tracks }) => tracks[property] ?? []);
  const sum = keys.map((key, k) => {
    const summed = { ...key, value: storableValue(property, key.value + keyframeValueAt(added, key.time, 0)) };
    const other = added.findIndex(({ time }) => time === key.time);
    return added[other + 1] && other >= 0 ? withJoinedCurve(summed, wayFrom(keys, k), wayFrom(added, other)) : summed;
  });
  return withTrack(layer, property, sum, restValue(layer, property));
}

function withKeysAt(layer: Layer, property: AnimatableProperty, keys: Track): Layer {
  return keys.reduce((result, key) => addKeyOnCurve(result, property, key.time, keyMaker(key)), layer);
}

/** The way from a key to the next one: how far that is, and by which curve. */
interface Way {
  length: number;
  from: Keyframe;
}

function wayFrom(track: Track, index: number): Way {
  return { length: (track[index + 1] ?? track[index]).value - track[index].value, from: track[index] };
}

/**
 * The key with the curve of two ways at once, of which the other one comes on top. It keeps the times of its own, so that taking the other one away again
 * leaves the curve as it was. Where no curve can be that, the longer way says how.
 */
function withJoinedCurve(key: Keyframe, own: Way, other: Way): Keyframe {
  if (!other.length) return key;
  const [first, second] = [curveOf(own.from), curveOf(other.from)];
  if (own.length && first && second) {
    const isEven = first[0] === first[1] && first[2] === first[3];
    const times = isEven ? second : first;
    const share = other.length / (own.length + other.length);
    const joined = times.map((time, k) => {
      if (k % 2 === 0) return time;
      const [before, added] = [isEven ? times[k - 1] : first[k], second[k] + times[k - 1] - second[k - 1]];
      return before + (added - before) * share;
    });
    if (isValidBezier(joined)) return withCurve(key, joined);
  }
  if (Math.abs(own.length) >= Math.abs(other.length)) return key;
  const { bezier: _, ...plain } = key;
  const { easing, bezier } = other.from;
  return { ...plain, easing, ...(bezier && { bezier }) };
}

function curveOf({ easing, bezier }: Keyframe): KeyBezier | undefined {
  return easing === 'hold' ? undefined : (bezier ?? easingCurves[easing]);
}
