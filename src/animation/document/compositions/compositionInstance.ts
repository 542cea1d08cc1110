import { validateProjectGraph } from '../checks/validateProjectGraph';
import { snapToFrame } from '../keyframes/frameGrid';
import type { AnimationProject, Composition, CompositionFrame, Layer } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { compositionAsProject, storeCompositionView } from './compositionAsProject';
import { namedCompositions } from './compositionName';
import { withLayerEnd } from './withLayerEnd';

/** The project with an instance of the composition on top of its host (the root without an id), from the frame nearest to `time`. */
export function insertCompositionInstance(
  project: AnimationProject,
  compositionId: string,
  hostCompositionId: string | null,
  time = 0,
): AnimationProject {
  const composition = namedCompositions(project).find(({ id }) => id === compositionId);
  if (!composition) throw new Error('Композиция не найдена.');
  const host = compositionAsProject(project, hostCompositionId);
  const layers = [...host.layers, createCompositionInstanceLayer(host, composition, time)];
  const result = storeCompositionView(project, { ...host, layers }, hostCompositionId);
  validateProjectGraph(result);
  return result;
}

/** A layer that shows the composition in the middle of the host, at its own size and for its own duration as far as the host lasts. */
export function createCompositionInstanceLayer(host: CompositionFrame, composition: Composition, time = 0): Layer {
  const { id: compositionId, name, width, height } = composition;
  const lastStart = Math.max(0, host.duration - 1 / host.fps);
  const inPoint = snapToFrame(time, host.fps, lastStart);
  const layer = createLayer('rectangle', host, {
    name,
    compositionId,
    width,
    height,
    inPoint,
    fill: 'none',
    stroke: 'none',
    strokeWidth: 0,
    cornerRadius: 0,
  });
  return withLayerEnd(layer, Math.min(host.duration, inPoint + composition.duration), host);
}
