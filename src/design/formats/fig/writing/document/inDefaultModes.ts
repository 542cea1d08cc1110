import { cloneSceneGraph, NodeMetadataKeys, type SceneGraph, sortedModes, writeEngineMetadata } from '#design/scene';
import { applyVariablesWithLayout, shareLayoutTrust } from '#design/text';

/**
 * A design as files show it: with what its variables say in their default modes, and everything in the place that this gives it. Its
 * collections note which modes it was left in.
 */
export function inDefaultModes(graph: SceneGraph): SceneGraph {
  const others = [...graph.variableCollections.values()].filter(
    ({ id, defaultModeId }) => graph.getActiveModeId(id) !== defaultModeId,
  );
  if (!others.length) return graph;
  // What is open goes on showing the modes that somebody looks at.
  const copy = cloneSceneGraph(graph);
  shareLayoutTrust(graph, copy);
  for (const collection of others) {
    const { id, defaultModeId, pluginData = [] } = collection;
    const shown = sortedModes(collection).findIndex(({ modeId }) => modeId === graph.getActiveModeId(id));
    copy.variableCollections.set(id, {
      ...collection,
      pluginData: writeEngineMetadata(pluginData, NodeMetadataKeys.shownMode, shown),
    });
    copy.setActiveMode(id, defaultModeId);
  }
  applyVariablesWithLayout(copy, { variables: others.flatMap(({ variableIds }) => variableIds) });
  return copy;
}
