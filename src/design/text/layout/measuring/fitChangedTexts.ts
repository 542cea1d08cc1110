import { isPlacedByLayout, type NodeChanges, type SceneGraph } from '#design/scene';
import { relayoutTextOnPath } from '../../path/relayoutTextOnPath';
import { fitText } from './fitText';

/**
 * Does `work`, and gives the texts that it changed the size of their letters, as well as new ones in instances. Those that say what their
 * component says have its size already.
 */
export function fitChangedTexts<Result>(graph: SceneGraph, work: () => Result): Result {
  const changed = new Map<string, NodeChanges>();
  const stop = graph.onNodeEvents({
    created({ id, type, componentId, text }) {
      if (type === 'TEXT' && componentId) changed.set(id, { text });
    },
    updated(id, changes) {
      if (graph.getNode(id)?.type === 'TEXT') changed.set(id, { ...changed.get(id), ...changes });
    },
  });
  let result: Result;
  try {
    result = work();
  } finally {
    stop();
  }
  graph.withLayoutMutations(() => {
    for (const [id, changes] of changed) {
      const text = graph.getNode(id);
      const source = graph.getNode(text?.componentId ?? '');
      const isAlike = source?.text === text?.text && source?.width === text?.width && source?.height === text?.height;
      if (!text || isAlike) continue;
      const followed = { ...fitText(graph, text, changes), ...relayoutTextOnPath(text, changes) };
      if (!Object.keys(followed).length) continue;
      const { x, y } = text;
      graph.updateNode(id, { ...followed, ...(isPlacedByLayout(graph, text) && { x, y }) });
    }
  });
  return result;
}
