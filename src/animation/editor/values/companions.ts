import {
  type AnimatableProperty,
  addKeyOnCurve,
  type Keyframe,
  type Layer,
  type LayerPose,
  layerPoseAt,
  mapLayerValues,
  newKeyId,
  propertyValueAt,
  storableValue,
  withAddition,
} from '#animation/document';
import { keyNear, type PropertyValues } from '#animation/timeline';
import { isDeepEqual, isSameNumber, rotation, turnAffine, type Vector } from '#basics';
import type { AnimationEditorState } from '../AnimationEditorState';

/** A property that becomes another one only since its leader does: by how much, where that has its new value. */
interface Companion {
  property: AnimatableProperty;
  leader: AnimatableProperty;
  by: number;
}

/** What goes along with new values at `time`. */
export function companionsOf(
  layer: Layer,
  values: PropertyValues,
  { time, autoKey }: Pick<AnimationEditorState, 'time' | 'autoKey'>,
): Companion[] {
  const pose = layerPoseAt(layer, time);
  const changeOf = (property: AnimatableProperty) =>
    storableValue(property, values[property] ?? pose[property]) - pose[property];
  const companions = [...placesOf(pose, changeOf), ...anchorsOf(layer, pose, changeOf, autoKey)];
  return companions.filter(({ by }) => Math.abs(by) >= 1e-8);
}

type Changes = (property: AnimatableProperty) => number;

/** The place of a layer that is pulled goes with its scale, or with the frame that crops it, so that the opposite corner stays. */
function placesOf(pose: Layer, changeOf: Changes): Companion[] {
  const leaders = (['scaleX', 'scaleY', 'width', 'height'] as const).filter(
    (leader) => Math.abs(changeOf(leader)) >= 1e-10,
  );
  const way: Vector = [changeOf('x'), changeOf('y')];
  const [across, down] = turnAffine(rotation(-pose.rotation), way);
  return leaders.flatMap((leader) => {
    // Each leader moves the layer along its own turned axis, and may have keys of its own.
    const own: Vector = leader === 'scaleX' || leader === 'width' ? [across, 0] : [0, down];
    const [x, y] = leaders.length > 1 ? turnAffine(rotation(pose.rotation), own) : way;
    return [
      { property: 'x', leader, by: x },
      { property: 'y', leader, by: y },
    ];
  });
}

/** The anchor of a group goes with its sides, so that it grows about what lies there, which mostly isn't the middle of its room. */
function anchorsOf(layer: Layer, pose: LayerPose, changeOf: Changes, autoKey: boolean): Companion[] {
  if (!layer.compositionId) return [];
  return sidesOfAnchors.flatMap(([property, leader]) => {
    // Keys of a layer that is cut to its box move the cut alone.
    const isCut = layer.clipToRoundedBounds && (autoKey || layer.tracks[leader]?.length);
    if (isCut || changeOf(property) || !pose[leader]) return [];
    return [{ property, leader, by: (pose[property] * changeOf(leader)) / pose[leader] }];
  });
}

const sidesOfAnchors = [
  ['anchorX', 'width'],
  ['anchorY', 'height'],
] as const;

/** The layer, in which somebody has given the key at `time` another value, with the anchor that goes with that. */
export function withAnchorAlong(
  before: Layer,
  edited: Layer,
  property: AnimatableProperty,
  time: number,
  fps: number,
): Layer {
  const timesOf = ({ tracks }: Layer) => tracks[property]?.map((key) => key.time);
  if (!isDeepEqual(timesOf(before), timesOf(edited))) return edited;
  const values = { [property]: propertyValueAt(edited, property, time) };
  return companionsOf(before, values, { time, autoKey: false }).reduce(
    (result, companion) => withCompanion(result, companion, before, { time, fps, autoKey: false }),
    edited,
  );
}

/**
 * The layer, whose leader has got its new value at `time`, with the companion: it is another one than `before` exactly as long as the leader is, and by the
 * same share. Nobody has set the keys that this takes, so they are a ready motion's.
 */
export function withCompanion(
  layer: Layer,
  { property, leader, by }: Companion,
  before: Layer,
  { time, fps, autoKey }: { time: number; fps: number; autoKey: boolean },
  isForAll = false,
): Layer {
  const track = (!isForAll && layer.tracks[leader]) || [];
  const edited = track.findIndex(({ id }) => id === keyNear(track, time, fps)?.id);
  const isAnother = (key: Keyframe) =>
    key === track[edited] || !isSameNumber(key.value, propertyValueAt(before, leader, key.time));
  const change = track
    .slice(Math.max(0, edited - 1), edited + 2)
    .map((key) => ({ ...key, id: newKeyId('companion'), value: isAnother(key) ? by : 0 }));
  const moved =
    change.length > 1
      ? withAddition(layer, property, change)
      : mapLayerValues(layer, { [property]: (value: number) => value + by });
  const isKeyed = !autoKey || keyNear(moved.tracks[property], time, fps);
  return isKeyed ? moved : addKeyOnCurve(moved, property, time);
}
