import { cloneSceneGraph, type SceneGraph } from '#design/scene';

/** The same design, whose pages choose the modes that it shows: files say only of layers and pages which mode they are in. */
export function withPageModes(graph: SceneGraph): SceneGraph {
  const shown = [...graph.variableCollections.values()].flatMap(({ id, defaultModeId }) => {
    const modeId = graph.getActiveModeId(id);
    return modeId === defaultModeId ? [] : [[id, modeId]];
  });
  if (!shown.length) return graph;
  const copy = cloneSceneGraph(graph);
  for (const { id, variableModes } of copy.getPages(true))
    copy.updateNode(id, { variableModes: { ...Object.fromEntries(shown), ...variableModes } });
  return copy;
}

/** Has a copied design show what its pages choose, which stay behind when the layers on them are pasted. */
export function showPageModes(graph: SceneGraph): void {
  for (const { variableModes } of graph.getPages())
    for (const [id, modeId] of Object.entries(variableModes))
      if (graph.variableCollections.get(id)?.modes.some((mode) => mode.modeId === modeId))
        graph.setActiveMode(id, modeId);
  for (const { id } of graph.getPages(true)) graph.updateNode(id, { variableModes: {} });
}
