import {
  type AnimatableProperty,
  addKeyOnCurve,
  frameIndexAt,
  type Keyframe,
  type Layer,
  propertyValueAt,
  sortedByTime,
  type Track,
  withoutKeys,
  withTrack,
} from '#animation/document';
import { keysTogether } from '#animation/timeline';
import type { GraphEdit } from './createGraphEdit';

/**
 * Where X and Y are keyed together: `changed`, whose `property` has another track than in `before`, with what this means for the other one. Its
 * keys come, go and move with those to which they belong, and have the same curves, without which a straight way would bend.
 */
export function withKeysTogether(
  before: Layer,
  changed: Layer,
  property: AnimatableProperty,
  { view, time }: Pick<GraphEdit, 'view' | 'time'>,
): Layer {
  const track = before.tracks[property] ?? [];
  const ids = new Set(track.map(({ id }) => id));
  const edited = new Map(changed.tracks[property]?.map((key) => [key.id, key]));
  const added = [...edited.values()].filter(({ id }) => !ids.has(id));
  const pairs = new Map<AnimatableProperty, Pair[]>();
  for (const from of track)
    for (const { property: other, key } of keysTogether(before, property, from, view.fps))
      pairs.set(other, [...(pairs.get(other) ?? []), { key, from, to: edited.get(from.id) }]);

  let layer = changed;
  for (const [other, pairsOfOther] of pairs) {
    const recut = withSameKeys(layer, other, pairsOfOther, added, time);
    // Keys that come and go part and join the curves around them, which each track has done for itself.
    const isLed = recut === layer || pairsOfOther.every(({ key, from }) => isSameCurve(key, from));
    layer = isLed ? withSameCurves(recut, other, pairsOfOther, added, view.fps) : recut;
  }
  return layer;
}

interface Pair {
  key: Keyframe;
  /** The key to which it belongs, before the edit and after. */
  from: Keyframe;
  to: Keyframe | undefined;
}

function withSameKeys(layer: Layer, property: AnimatableProperty, pairs: Pair[], added: Track, time: number): Layer {
  const removed = new Set(pairs.filter(({ to }) => !to).map(({ key }) => key));
  const rest = withoutKeys(layer.tracks[property] ?? [], (key) => removed.has(key));
  const left = removed.size ? withTrack(layer, property, rest, propertyValueAt(layer, property, time)) : layer;
  return added.reduce((keyed, key) => addKeyOnCurve(keyed, property, key.time), left);
}

function withSameCurves(layer: Layer, property: AnimatableProperty, pairs: Pair[], added: Track, fps: number): Layer {
  const leaders = new Map(pairs.map((pair) => [pair.key.id, pair]));
  const keys = (layer.tracks[property] ?? []).map((key) => {
    const { from, to = added.find(({ time }) => time === key.time) } = leaders.get(key.id) ?? {};
    if (!to) return key;
    const { bezier: _, ...plain } = key;
    const curve = { easing: to.easing, ...(to.bezier && { bezier: to.bezier }) };
    return {
      ...(from && isSameCurve(from, to) ? key : { ...plain, ...curve }),
      time: from?.time === to.time ? key.time : to.time,
    };
  });
  const frames = new Set(keys.map(({ time }) => frameIndexAt(time, fps)));
  // Where another key is in the way, all stay.
  if (frames.size < keys.length) return layer;
  return { ...layer, tracks: { ...layer.tracks, [property]: sortedByTime(keys) } };
}

function isSameCurve(a: Keyframe, b: Keyframe): boolean {
  return a.easing === b.easing && String(a.bezier) === String(b.bezier);
}
