import type { createEffect } from '#animation/document';
import { generateId } from '#basics';
import type { AepEffectParameter } from './AepEffectSource';

/** Gives a parameter of the studio's effect the value and the keys of one from After Effects, each passed through `convert`. */
export function setFromParameter(
  effect: ReturnType<typeof createEffect>,
  key: string,
  { value, animated, keys }: AepEffectParameter,
  convert: (value: number) => number = (same) => same,
  component = 0,
): void {
  effect.params[key] = convert(value[component]);
  if (!animated) return;
  effect.tracks[key] = keys(component).map((each) => ({ ...each, id: generateId(), value: convert(each.value) }));
}
