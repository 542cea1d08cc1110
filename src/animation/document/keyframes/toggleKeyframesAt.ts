import type { AnimatableProperty, Layer } from '../project/AnimationProject';
import { addKeyOnCurve } from './addKeyOnCurve';
import { isKeyOnFrame, snapToFrame } from './frameGrid';
import type { Keyframe } from './Keyframe';
import { layerPoseAt } from './layerPoseAt';
import type { KeyRef } from './selection/KeyRef';
import { withoutKeys } from './withoutKeys';
import { withTrack } from './withTrack';

/** Properties that get and lose their keys together. */
export type KeyframeGroup = 'position' | 'scale' | 'rotation' | 'opacity' | 'anchor';

export function keyframeGroupProperties(group: KeyframeGroup): readonly AnimatableProperty[] {
  return groupProperties[group];
}

/** Nothing for properties that get their keys alone. */
export function keyframeGroupOf(property: AnimatableProperty): KeyframeGroup | undefined {
  return keyframeGroups.find((group) => groupProperties[group].includes(property));
}

/**
 * Removes the group's keys at the frame nearest to `time` when all its properties have one there, otherwise adds those that are missing.
 * What the layer shows at that frame stays as it is. After an addition `refs` names all of the group's keys there.
 */
export function toggleKeyframesAt(
  layer: Layer,
  group: KeyframeGroup,
  time: number,
  fps: number,
  duration?: number,
): { layer: Layer; added: boolean; refs: KeyRef[] } {
  if (layer.locked) return { layer, added: false, refs: [] };
  const frameTime = snapToFrame(time, fps, duration);
  const isHere = (key: Keyframe) => isKeyOnFrame(key, frameTime, fps);
  const keyHere = (property: AnimatableProperty) => result.tracks[property]?.find(isHere);
  const pose = layerPoseAt(layer, frameTime);
  const properties = keyframeGroupProperties(group);
  let result = layer;

  if (properties.every(keyHere)) {
    for (const property of properties) {
      const rest = withoutKeys(layer.tracks[property] ?? [], isHere, property);
      result = withTrack(result, property, rest, pose[property]);
    }
    return { layer: result, added: false, refs: [] };
  }

  const refs: KeyRef[] = [];
  for (const property of properties) {
    if (!keyHere(property)) result = addKeyOnCurve(result, property, frameTime);
    refs.push({ layerId: layer.id, property, id: keyHere(property)?.id ?? '' });
  }
  return { layer: result, added: true, refs };
}

const groupProperties: Record<KeyframeGroup, readonly AnimatableProperty[]> = {
  position: ['x', 'y'],
  scale: ['scaleX', 'scaleY'],
  rotation: ['rotation'],
  opacity: ['opacity'],
  anchor: ['anchorX', 'anchorY'],
};

const keyframeGroups = Object.keys(groupProperties) as KeyframeGroup[]; // its keys are all groups
