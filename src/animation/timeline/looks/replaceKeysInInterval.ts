import {
  isKeyAt,
  type KeyBezier,
  type Keyframe,
  keyMaker,
  newKeyId,
  sameKeyTime,
  sortedByTime,
  type Track,
} from '#animation/document';

/** A key that is still to be written: linear, unless it brings a curve. */
interface NewKey {
  time: number;
  value: number;
  curve?: KeyBezier;
}

/** The track with other keys of a maker from one time to another, both included; a key where somebody has set one before keeps its id. */
export function replaceKeysInInterval(
  track: Track,
  from: number,
  to: number,
  keys: readonly NewKey[],
  maker: string,
): Track {
  const outside = track.filter(({ time }) => time < from - sameKeyTime || time > to + sameKeyTime);
  const inside = keys.map(({ time, value, curve }): Track[number] => {
    const isOwn = (key: Keyframe) => [undefined, maker].includes(keyMaker(key));
    const old = track.find((key) => isKeyAt(key, time) && isOwn(key));
    const key = { id: old?.id ?? newKeyId(maker), time, value, easing: 'linear' } as const;
    return curve ? { ...key, bezier: [...curve] } : key;
  });
  return sortedByTime([...outside, ...inside]);
}
