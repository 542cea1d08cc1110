/*
 * Ties one parameter's range to the change that `changeOfAll` finds for a whole track, so every
 * changed value is clamped; when there is no change, `undefined` is passed on.
 */
import { changeOfAll } from '../keyframes/changeOfAll';
import type { Keyframe } from '../keyframes/Keyframe';
import type { NumberParameterDefinition } from './EffectDefinition';
import { clampToParameter } from './effectParamsAt';

/** `changeOfAll` for an effect's parameter, within what that can have. */
export function changeOfParameter(
  parameter: NumberParameterDefinition,
  track: readonly Pick<Keyframe, 'value'>[],
  shown: number,
  value: number,
): ((value: number) => number) | undefined {
  const { min, unit } = parameter;
  // The flag needs both a range without negatives and a unit other than degrees: a `min` of 0 with
  // '°' gives false.
  const change = changeOfAll(track, shown, value, min >= 0 && unit !== '°');
  return change && ((before) => clampToParameter(change(before), parameter));
}
