import { type AnimationProject, type Layer, listAllLayers } from '#animation/document';
import { isDeepEqual } from '#basics';
import { CollaborationConflict } from '../checks/refusals';

/** Refuses to join a new colour with a gradient that somebody else has laid over the former one: nobody would see the colour any more. */
export function checkPaints(
  from: AnimationProject,
  ...sides: readonly [own: AnimationProject, other: AnimationProject]
): void {
  const [own, other] = sides.map((side) => new Map(listAllLayers(side).map((layer) => [layer.id, layer])));
  for (const before of listAllLayers(from)) {
    const [mine, theirs] = [own.get(before.id), other.get(before.id)];
    if (mine && theirs && (isCovered(before, mine, theirs) || isCovered(before, theirs, mine)))
      throw new CollaborationConflict();
  }
}

const isCovered = (before: Layer, painted: Layer, covering: Layer) =>
  painted.fill !== before.fill &&
  covering.fill === before.fill &&
  covering.fillGradient !== undefined &&
  !isDeepEqual(covering.fillGradient, before.fillGradient);
