import { cutName, generateId } from '#basics';
import { projectLimits } from '../checks/projectLimits';
import type { AnimationProject, Composition } from '../project/AnimationProject';

/** A new empty composition as large and as long as the project or view. It is not added to the library. */
export function createComposition(target: AnimationProject, name: string): Composition {
  if ((target.compositions?.length ?? 0) >= projectLimits.compositions)
    throw new Error('В проекте может быть до 32 композиций.');
  const { width, height, fps, duration } = target;
  return {
    id: generateId(),
    name: cutName(name.trim(), 100) || 'Новая композиция',
    width,
    height,
    fps,
    duration,
    background: 'transparent',
    layers: [],
  };
}
