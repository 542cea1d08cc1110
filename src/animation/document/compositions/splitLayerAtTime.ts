import { snapToFrame, timeTolerance } from '../keyframes/frameGrid';
import type { AnimationProject, Layer } from '../project/AnimationProject';
import { layerWithNewIds } from '../project/layerWithNewIds';
import { trimLayerStartAt } from './trimLayerStartAt';
import { withLayerEnd } from './withLayerEnd';

/** Cuts a layer in two where the frame at `time` begins. Both parts keep all keys; the second one, `right`, lies on top of the first. */
export function splitLayerAtTime(
  project: AnimationProject,
  layerId: string,
  time: number,
): { project: AnimationProject; right: Layer; at: number } {
  const layer = project.layers.find(({ id }) => id === layerId);
  const at = layer && splitTimeInLayer(layer, project.fps, time);
  if (!layer || at === undefined) throw new Error('Поставьте курсор внутри незаблокированного слоя.');
  const right = layerWithNewIds(trimLayerStartAt(layer, at, project));
  const left = withLayerEnd(layer, at, project);
  return {
    project: { ...project, layers: project.layers.flatMap((other) => (other === layer ? [left, right] : [other])) },
    right,
    at,
  };
}

/** Where a layer would be cut at `time`; nothing when it is locked or doesn't show on both sides. */
export function splitTimeInLayer(layer: Layer, fps: number, time: number): number | undefined {
  const at = snapToFrame(time, fps);
  return !layer.locked && at > layer.inPoint + timeTolerance && at < layer.outPoint - timeTolerance ? at : undefined;
}
