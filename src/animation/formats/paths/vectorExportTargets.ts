import type { AnimationProject, Layer } from '#animation/document';
import { type ShownLayer, shownLayers } from '../lottie/layers/shownLayers';
import { isStroked } from '../lottie/shapes/layerPaints';
import { stretchedLayers } from './stretchedLayers';

/** The layers whose outlines have to be prepared before the project is written as Lottie or as a sticker. */
export function vectorExportTargets(project: AnimationProject): ShownLayer[] {
  const stretched = stretchedLayers(project);
  return shownLayers(project).filter(
    ({ layer }) =>
      isDrawn(layer) && (layer.clips?.length || layer.strokeGradient || (stretched.has(layer) && isStroked(layer))),
  );
}

export function needsVectorExportPaths(project: AnimationProject): boolean {
  return vectorExportTargets(project).length > 0;
}

/** Whether the layer shows its own outline. */
function isDrawn({ compositionId, svg, image }: Layer): boolean {
  return compositionId === undefined && !svg && !image;
}
