import { storableValue } from '../file/fileLayerRanges';
import type { AnimatableProperty, Layer } from '../project/AnimationProject';
import { addKeyOnCurve } from './addKeyOnCurve';
import { easingCurves, isValidBezier } from './easing';
import type { KeyBezier, Keyframe, Track } from './Keyframe';
import { keyframeValueAt } from './keyframeValueAt';
import { restValue } from './restValue';
import { withCurve } from './withCurve';
import { withTrack } from './withTrack';

/**
 * The layer whose property has the values of these keys on top of its own, at all times.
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
  return keys.reduce((result, { time }) => addKeyOnCurve(result, property, time), layer);
}

/** The way from a key to the next one: how far that is, and by which curve. */
interface Way {
  length: number;
  from: Keyframe;
}

function wayFrom(track: Track, index: number): Way {
  return { length: (track[index + 1] ?? track[index]).value - track[index].value, from: track[index] };
}

/** The key with the curve of two ways at once. Where no curve can be that, the longer way says how. */
function withJoinedCurve(key: Keyframe, one: Way, other: Way): Keyframe {
  const [longer, shorter] = Math.abs(one.length) < Math.abs(other.length) ? [other, one] : [one, other];
  const { easing, bezier } = longer.from;
  const { bezier: _, ...plain } = key;
  const followed = { ...plain, easing, ...(bezier && { bezier }) };
  if (!shorter.length || [easing, shorter.from.easing].includes('hold')) return followed;
  const [first, second] = [curveOf(longer.from), curveOf(shorter.from)];
  const [a, b] = [alongWith(first, second), alongWith(second, first)];
  const [most, least] = [longer.length, shorter.length];
  const shares = [Math.abs(least) / (Math.abs(most) + Math.abs(least)), least / (most + least)];
  const joined = a.map((part, k) => part + (b[k] - part) * shares[k % 2]);
  return isValidBezier(joined) ? withCurve(key, joined) : followed;
}

function curveOf({ easing, bezier }: Keyframe): KeyBezier {
  return bezier ?? easingCurves[easing === 'hold' ? 'linear' : easing];
}

/** The curve with the times of the other one, where it is even and so may have any. */
function alongWith(curve: KeyBezier, [x1, , x2]: KeyBezier): KeyBezier {
  return curve[0] === curve[1] && curve[2] === curve[3] ? [x1, x1, x2, x2] : curve;
}
