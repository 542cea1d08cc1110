import { clamp } from '#basics';
import { createEffect } from '../effects/createEffect';
import type { EffectParameterDefinition } from '../effects/EffectDefinition';
import { getEffectDefinition } from '../effects/getEffectDefinition';
import { setEffectKeyframe } from '../effects/setEffectKeyframe';
import type { Layer, LayerEffect } from '../project/AnimationProject';
import type { EffectLook, LookValue } from './EffectLook';
import type { FrameRange } from './presetFrameRange';

/**
 * The look's effects for a layer of this size: in pixels no larger than its shorter side can bear, as that of a line of text, and keyed over the frames on
 * which it shows.
 */
export function scaleEffectPresetParams(
  look: EffectLook,
  range: FrameRange,
  layer?: Pick<Layer, 'width' | 'height'>,
): LayerEffect[] {
  const size = layer ? clamp(Math.min(layer.width, layer.height) / madeForSize, 0.1, 1) : 1;
  return look.steps.map(([type, values]) => {
    let effect = createEffect(type);
    for (const parameter of getEffectDefinition(type).parameters) {
      const value = sizedValue(values[parameter.key] ?? parameter.defaultValue, parameter, size);
      effect = withLookValue(effect, parameter.key, value, range, look.id);
    }
    return effect;
  });
}

/** Pixels across. */
const madeForSize = 96;

function sizedValue(value: LookValue, parameter: EffectParameterDefinition, size: number): LookValue {
  if (parameter.kind !== 'number' || parameter.unit !== 'px' || typeof value === 'string') return value;
  const sized = (length: number) => Math.max(parameter.min, Math.round(length * size * 100) / 100);
  if (typeof value === 'number') return sized(value);
  return value.length === 3 ? [sized(value[0]), sized(value[1]), sized(value[2])] : [sized(value[0]), sized(value[1])];
}

/** A value that moves rests half way, so that the effect can be seen on a layer of one frame too. */
function withLookValue(
  effect: LayerEffect,
  key: string,
  value: LookValue,
  range: FrameRange,
  maker: string,
): LayerEffect {
  if (typeof value !== 'object') return { ...effect, params: { ...effect.params, [key]: value } };
  const halfWay = value.length === 3 ? value[1] : (value[0] + value[1]) / 2;
  const resting = { ...effect, params: { ...effect.params, [key]: halfWay } };
  return lookKeys(value, halfWay, range).reduce((keyed, [frame, keyValue]) => {
    const easing = frame === range.last ? 'linear' : 'ease-in-out';
    return setEffectKeyframe(keyed, key, frame / range.fps, keyValue, easing, undefined, maker);
  }, resting);
}

/** On two frames there is no room to go further than half way. */
function lookKeys(
  value: readonly number[],
  halfWay: number,
  { first, middle, last }: FrameRange,
): [frame: number, value: number][] {
  if (first >= last) return [];
  if (middle === last)
    return [
      [first, value[0]],
      [last, halfWay],
    ];
  if (value.length === 2)
    return [
      [first, value[0]],
      [last, value[1]],
    ];
  return [
    [first, value[0]],
    [middle, halfWay],
    [last, value[2]],
  ];
}
