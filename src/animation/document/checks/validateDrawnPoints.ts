import type { AnimationProject, Layer } from '../project/AnimationProject';
import { layerWeight } from './isTooComplex';
import { projectLimits } from './projectLimits';

/** Refuses a project whose frames, or those of its compositions, draw more points than `most`. */
export function validateDrawnPoints(project: AnimationProject, most: number = projectLimits.drawnPoints): void {
  const points = drawnPoints(project);
  if (points > most)
    throw new Error('Экземпляры композиций рисуют слишком много точек (лимит 400 000).', { cause: `точек: ${points}` });
}

/** The most points that one frame draws. What an instance shows counts once for every instance. */
export function drawnPoints({ layers, compositions = [] }: AnimationProject): number {
  const library = new Map(compositions.map((composition) => [composition.id, composition.layers]));
  const known = new Map<string, number>();

  function pointsOf(list: readonly Layer[]): number {
    return list.reduce((sum, layer) => sum + layerWeight(layer).points + pointsInside(layer.compositionId), 0);
  }

  function pointsInside(id: string | undefined): number {
    if (id === undefined) return 0;
    let points = known.get(id);
    if (points === undefined) {
      known.set(id, 0); // so that compositions in each other come to an end
      points = pointsOf(library.get(id) ?? []);
      known.set(id, points);
    }
    return points;
  }

  return Math.max(pointsOf(layers), ...Array.from(library.keys(), pointsInside));
}
