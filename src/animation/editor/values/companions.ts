import {
  type AnimatableProperty,
  addKeyOnCurve,
  keyframeValueAt,
  type Layer,
  layerPoseAt,
  restValue,
  storableValue,
  type Track,
  withTrack,
} from '#animation/document';
import { keyNear, type PropertyValues } from '#animation/timeline';
import { rotation, turnAffine, type Vector } from '#basics';

/** A property that becomes another one only since its leader does: by how much, where that has its new value. */
interface Companion {
  property: AnimatableProperty;
  leader: AnimatableProperty;
  by: number;
}

/**
 * What goes along with new values at `time`: the place with the scale of a layer that is pulled, so that the opposite corner stays.
 */
export function companionsOf(layer: Layer, values: PropertyValues, time: number): Companion[] {
  const pose = layerPoseAt(layer, time);
  const changeOf = (property: AnimatableProperty) => (values[property] ?? pose[property]) - pose[property];
  const scales = (['scaleX', 'scaleY'] as const).filter((scale) => Math.abs(changeOf(scale)) >= 1e-10);
  const way: Vector = [changeOf('x'), changeOf('y')];
  const [across, down] = turnAffine(rotation(-pose.rotation), way);
  // Each scale moves the layer along its own turned axis, and may have keys of its own.
  const ways: Record<(typeof scales)[number], Vector> = { scaleX: [across, 0], scaleY: [0, down] };
  const places = scales.flatMap((leader) => {
    const [x, y] = scales.length > 1 ? turnAffine(rotation(pose.rotation), ways[leader]) : way;
    return [
      { property: 'x', leader, by: x },
      { property: 'y', leader, by: y },
    ] as const;
  });
  return places.filter(({ by }) => Math.abs(by) >= 1e-8);
}

/** The layer, whose leader has got its new value at `time`, with the companion: it is another one exactly as long as the leader is, and by the same share. */
export function withCompanion(
  layer: Layer,
  { property, leader, by }: Companion,
  { time, fps, autoKey }: { time: number; fps: number; autoKey: boolean },
): Layer {
  const track = layer.tracks[leader] ?? [];
  const edited = track.findIndex(({ id }) => id === keyNear(track, time, fps)?.id);
  const change = track
    .slice(Math.max(0, edited - 1), edited + 2)
    .map((key) => ({ ...key, value: key === track[edited] ? by : 0 }));
  const moved = change.length > 1 ? withAddition(layer, property, change) : withEachValue(layer, property, by);
  const isKeyed = !autoKey || keyNear(moved.tracks[property], time, fps);
  return isKeyed ? moved : addKeyOnCurve(moved, property, time);
}

function withEachValue(layer: Layer, property: AnimatableProperty, by: number): Layer {
  const keys = (layer.tracks[property] ?? []).map((key) => ({
    ...key,
    value: storableValue(property, key.value + by),
  }));
  return withTrack(layer, property, keys, restValue(layer, property) + by);
}

/** The layer with the values of these keys, of which there are two or three, on top of the property's own. */
function withAddition(layer: Layer, property: AnimatableProperty, addition: Track): Layer {
  const [start, end] = [addition[0].time, addition[addition.length - 1].time];
  const own = layer.tracks[property]?.filter(({ time }) => time > start && time < end) ?? [];
  // Both get keys at the same times, so that there is one curve between two of them.
  const [keys, added] = [
    withKeysAt(layer, property, addition),
    withKeysAt({ ...layer, tracks: { [property]: addition } }, property, own),
  ].map(({ tracks }) => tracks[property] ?? []);
  const sum = keys.map((key, k) => {
    const value = storableValue(property, key.value + keyframeValueAt(added, key.time, 0));
    const other = added.findIndex(({ time }) => time === key.time);
    const isCalmer = other >= 0 && wayFrom(keys, k) < wayFrom(added, other);
    return { ...(isCalmer ? added[other] : key), id: key.id, value };
  });
  return withTrack(layer, property, sum, restValue(layer, property));
}

function withKeysAt(layer: Layer, property: AnimatableProperty, keys: Track): Layer {
  return keys.reduce((result, { time }) => addKeyOnCurve(result, property, time), layer);
}

/** How far it is to the next key. */
function wayFrom(track: Track, index: number): number {
  return Math.abs((track[index + 1] ?? track[index]).value - track[index].value);
}
