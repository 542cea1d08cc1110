import {
  type AnimatableProperty,
  addKeyOnCurve,
  type Layer,
  layerPoseAt,
  restValue,
  storableValue,
  withAddition,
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
