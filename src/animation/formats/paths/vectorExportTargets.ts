import type { AnimationProject, Layer } from '#animation/document';
import { type ShownLayer, shownLayers } from '../lottie/layers/shownLayers';
import { isStroked } from '../lottie/shapes/layerPaints';
import { type Cut, clipsOfGroups } from './clipsOfGroups';
import { stretchedLayers } from './stretchedLayers';

export interface VectorExportTarget extends ShownLayer {
  /** The clips of the groups around the layer. */
  cuts: readonly Cut[];
}

/** The layers whose outlines have to be prepared before the project is written as Lottie or as a sticker. */
export function vectorExportTargets(project: AnimationProject): VectorExportTarget[] {
  const stretched = stretchedLayers(project);
  const clips = clipsOfGroups(project);
  return shownLayers(project)
    .map((shown) => ({ ...shown, cuts: clips.get(shown.layer) ?? [] }))
    .filter(
      ({ layer, cuts }) =>
        isDrawn(layer) &&
        (layer.clips?.length || cuts.length || layer.strokeGradient || (stretched.has(layer) && isStroked(layer))),
    );
}

export function needsVectorExportPaths(project: AnimationProject): boolean {
  return vectorExportTargets(project).length > 0;
}

/** Whether the layer shows its own outline. */
function isDrawn({ compositionId, svg, image }: Layer): boolean {
  return compositionId === undefined && !svg && !image;
}
