import { commonBox } from '#basics';
import { effectParamsAt } from '../effects/effectParamsAt';
import { getEffectDefinition } from '../effects/getEffectDefinition';
import { frameIndexAt } from '../keyframes/frameGrid';
import { layerBoundsAt } from '../outline/layerBounds';
import type { AnimationProject, Layer } from '../project/AnimationProject';

/** The time whose frame stands for the whole project: the first, or the middle one when nothing shows yet in the first. */
export function restingTime(project: AnimationProject): number {
  const { layers, duration, fps } = project;
  const isBegun = !layers.length || layers.some((layer) => showsAtStart(layer, project));
  return isBegun ? 0 : frameIndexAt(duration / 2, fps) / fps;
}

function showsAtStart(layer: Layer, project: AnimationProject): boolean {
  if (isWipedAway(layer, 0)) return false;
  const box = layerBoundsAt(layer, 0, project, [], (inner, time) => (isWipedAway(inner, time) ? null : undefined));
  const inFrame = box && commonBox(box, { minX: 0, minY: 0, maxX: project.width, maxY: project.height });
  return inFrame !== null && inFrame.maxX - inFrame.minX > 0 && inFrame.maxY - inFrame.minY > 0;
}

/** Every transition hides the whole layer at its end. */
function isWipedAway({ effects = [] }: Layer, time: number): boolean {
  return effects.some(
    (effect) =>
      effect.enabled &&
      getEffectDefinition(effect.type).category === 'Переходы' &&
      Number(effectParamsAt(effect, time).params.progress) >= 100,
  );
}
