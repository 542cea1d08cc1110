import { layerPoseAt } from '../keyframes/layerPoseAt';
import type { AnimationProject, Layer } from '../project/AnimationProject';
import { evaluateScene } from './evaluateScene';
import { layerToSvg } from './layerToSvg';

/**
 * The markup of one stored layer at `time`, also when it is hidden or shows at other times.
 * An instance needs the project, or the composition as a project, that holds it, and is drawn only when that shows it.
 */
export function renderLayerAtTime(layer: Layer, time: number, prefix: string, project?: AnimationProject): string {
  if (!layer.compositionId) return layerToSvg({ original: layer, pose: layerPoseAt(layer, time), time }, prefix);
  if (!project) throw new Error('Некорректная ссылка композиции.');
  const node = evaluateScene(project)
    .at(time)
    .find(({ original }) => original === layer);
  return node ? layerToSvg(node, prefix) : '';
}
