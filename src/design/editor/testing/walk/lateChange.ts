import { cloneSceneGraph, type SceneGraph } from '#design/scene';
import { applyVariablesWithLayout, shareLayoutTrust } from '#design/text';
import { createComponentSync } from '../../components/createComponentSync';
import { changedLook, shownLayers } from './shownLayers';

/**
 * What would look otherwise if the whole design followed its variables, components and auto layout once more. It has followed each edit at
 * once, so nothing may.
 */
export function lateChange(graph: SceneGraph): string | undefined {
  const copy = cloneSceneGraph(graph);
  shareLayoutTrust(graph, copy);
  let isWritten = false;
  copy.emitter.on('node:updated', () => {
    isWritten = true;
  });
  applyVariablesWithLayout(copy, {});
  const sync = createComponentSync({ graph: copy, requestRender() {} });
  for (const { id, type } of copy.getAllNodes()) if (type === 'COMPONENT') sync.schedule(id);
  sync.flush();
  return isWritten ? changedLook(copy, shownLayers(graph)) : undefined;
}
