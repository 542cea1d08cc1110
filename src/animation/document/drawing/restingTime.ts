import { frameIndexAt } from '../keyframes/frameGrid';
import { commonBox } from '../outline/Box';
import { layerBoundsAt } from '../outline/layerBounds';
import type { AnimationProject } from '../project/AnimationProject';

/** The time whose frame stands for the whole project: the first, or the middle one when nothing shows yet in the first. */
export function restingTime(project: AnimationProject): number {
  const { layers, duration, fps } = project;
  const isBegun = !layers.length || layers.some((layer) => showsAtStart(layer, project));
  return isBegun ? 0 : frameIndexAt(duration / 2, fps) / fps;
}

function showsAtStart(layer: AnimationProject['layers'][number], project: AnimationProject): boolean {
  const box = layerBoundsAt(layer, 0, project);
  const inFrame = box && commonBox(box, { minX: 0, minY: 0, maxX: project.width, maxY: project.height });
  return inFrame !== null && inFrame.maxX - inFrame.minX > 0 && inFrame.maxY - inFrame.minY > 0;
}
