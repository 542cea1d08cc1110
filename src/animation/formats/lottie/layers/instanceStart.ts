import type { AnimationProject, Composition, Layer } from '#animation/document';
import type { LottieSource, WrittenFrame } from '../LottieSource';

/**
 * The frame on which players begin with the composition that an instance shows, and by which part of a frame all in it comes later.
 * Players of stickers know only whole frames there.
 */
export function instanceStart(
  layer: Layer,
  composition: Composition,
  { fps, lateness = 0 }: WrittenFrame,
  { project, startsPerFrame }: Pick<LottieSource, 'project' | 'startsPerFrame'>,
): { frame: number; lateness: number } {
  const start = (layer.inPoint - (layer.sourceTime?.offset ?? 0)) * fps + lateness;
  if (!startsPerFrame) return { frame: start, lateness: 0 };
  if (showsAStillPicture(layer, composition, project)) return { frame: Math.round(start), lateness: 0 };
  const parts = Math.round(start * startsPerFrame);
  const frame = Math.floor(parts / startsPerFrame);
  return { frame, lateness: parts / startsPerFrame - frame };
}

/** Whether the instance looks the same on all of its frames, whenever its composition begins. */
function showsAStillPicture(layer: Layer, { duration, layers }: Composition, project: AnimationProject): boolean {
  const offset = layer.sourceTime?.offset ?? 0;
  return (
    offset >= 0 &&
    offset + layer.outPoint - layer.inPoint <= duration &&
    layers.every((inner) => {
      const shown = project.compositions?.find(({ id }) => id === inner.compositionId);
      return (
        !inner.visible ||
        (inner.inPoint <= 0 &&
          inner.outPoint >= duration &&
          !Object.values(inner.tracks).some((track) => track?.length) &&
          (!shown || showsAStillPicture(inner, shown, project)))
      );
    })
  );
}
