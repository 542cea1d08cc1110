import { type SceneGraph, wouldCreateComponentCycle } from '#design/scene';
import { holdsComponent } from '../structure/containers';
import { copyTreeWithIds } from './copyTreeWithIds';

/**
 * Components that were cut are the same again where they are pasted, and their instances go on following them. Answers with the id of the
 * copied layer, or undefined where it has to be a copy: some of it is still there, or it holds no component.
 */
export function bringBackComponents(
  graph: SceneGraph,
  copied: SceneGraph,
  id: string,
  parentId: string,
): string | undefined {
  const ids = [id, ...copied.flattenTree(id).map(({ node }) => node.id)];
  if (!holdsComponent(copied, id) || ids.some((each) => graph.getNode(each))) return undefined;
  copyTreeWithIds(copied, id, graph, parentId);
  // Instances that were left behind may have come into what a component shows.
  const isCircular = ids.some((each) =>
    graph.getInstances(each).some((instance) => wouldCreateComponentCycle(graph, each, instance.parentId ?? '')),
  );
  if (!isCircular) return id;
  graph.deleteNode(id);
  return undefined;
}
