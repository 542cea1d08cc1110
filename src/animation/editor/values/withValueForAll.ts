import {
  type AnimatableProperty,
  changeOfAll,
  isAmount,
  isReadyMade,
  type Keyframe,
  type Layer,
  mapLayerValues,
  propertyValueAt,
  storableValue,
  type Track,
} from '#animation/document';
import { keyNear, shownProperties } from '#animation/timeline';
import { isSameNumber } from '#basics';
import type { AnimationEditorState } from '../AnimationEditorState';

/** Where a new value is given. */
export type Moment = Pick<AnimationEditorState, 'time' | 'autoKey' | 'selectedKeys'> & { fps: number };

/**
 * The layer whose whole ready motion goes along with a new value, as the layer itself does without keys: nobody has set these by hand. Nothing where the
 * value is for this moment alone, since somebody wants a key here, or since the motion as a whole can't have it, such as an entrance before it shows.
 */
export function withValueForAll(
  layer: Layer,
  property: AnimatableProperty,
  value: number,
  moment: Moment,
): Layer | undefined {
  const { [property]: track } = layer.tracks;
  if (!isReadyMade(track) || wantsKeyAt(moment, layer, property)) return undefined;
  const [shown, wanted] = [propertyValueAt(layer, property, moment.time), storableValue(property, value)];
  const change = changeOfAll(track, shown, wanted, isAmount[property]);
  const changed = change && mapLayerValues(layer, { [property]: change });
  return changed && isSameNumber(propertyValueAt(changed, property, moment.time), wanted) ? changed : undefined;
}

/** The key at a time, unless a ready motion has set it: chosen, it would be what the next value and the next command mean. */
export function handSetKey(track: Track | undefined, time: number, fps: number): Keyframe | undefined {
  return isReadyMade(track) ? undefined : keyNear(track, time, fps);
}

/** Whether somebody has asked for keys: always, or by choosing the one at this moment. */
function wantsKeyAt(
  { time, fps, autoKey, selectedKeys }: Moment,
  { id, tracks }: Layer,
  property: AnimatableProperty,
): boolean {
  const isHere = (other: AnimatableProperty) => {
    const key = keyNear(tracks[other], time, fps);
    return selectedKeys.some((ref) => ref.layerId === id && ref.property === other && ref.id === key?.id);
  };
  return autoKey || shownProperties(property).some(isHere);
}
