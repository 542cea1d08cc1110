/*
 * Checks a whole list of keys against one property's value range and the composition's duration,
 * with one boolean for all of them. Keys must already be in time order, because each is compared
 * with the one just before it.
 */
import { type AnimatableProperty, isValidBezier, type Keyframe, projectLimits } from '#animation/document';
import { propertyRanges } from '#animation/timeline';

/** Whether these keys can be the property's track in a composition of this duration. */
export function isValidTrack(keys: readonly Keyframe[], property: AnimatableProperty, duration: number): boolean {
  const [lowest, highest] = propertyRanges[property];
  // Ids that occur twice collapse here, which leaves the set smaller than the list.
  const ids = new Set(keys.map(({ id }) => id));
  return (
    keys.length <= projectLimits.keysOfTrack &&
    ids.size === keys.length &&
    keys.every(
      ({ id, time, value, bezier }, index) =>
        id !== '' &&
        id.length <= 150 &&
        time >= 0 &&
        time <= duration &&
        value >= lowest &&
        value <= highest &&
        (bezier === undefined || isValidBezier(bezier)) &&
        (index === 0 || time - keys[index - 1].time > 1e-7),
    )
  );
}
