import { cloneTree, type DesignNode, fieldsWith, instanceName, type SceneGraph } from '#design/scene';
import { becomesInstance } from '../components/becomesInstance';

/**
 * More of a layer and all that it holds. Components that are still there come as instances, also where the layer holds them. It may come
 * from an earlier state of the document.
 */
export function copyLayer(
  graph: SceneGraph,
  id: string,
  parentId: string,
  fields: Partial<DesignNode> = {},
  origin = graph,
): DesignNode | null {
  const component = becomesInstance(graph, id, parentId) && graph.getNode(id);
  if (component) return graph.createInstance(id, parentId, { name: instanceName(graph, component), ...fields });
  // Listed beforehand, for the copy may come to lie in the original.
  const originals = origin.flattenTree(id);
  return graph.copyDuring(() => {
    const copy = cloneTree(graph, id, parentId, fields, origin);
    const copies = copy ? graph.flattenTree(copy.id) : [];
    for (const [k, { node }] of copies.entries())
      if (node.type === 'COMPONENT') showInstance(graph, node, originals[k].node.id);
    return copy;
  });
}

/** Puts an instance of the component into the place of its copy. */
function showInstance(graph: SceneGraph, copy: DesignNode, componentId: string): void {
  const parent = graph.parentOf(copy);
  if (!parent || !becomesInstance(graph, componentId, parent.id)) return;
  const place = Object.fromEntries(ownFields.map((field) => [field, copy[field]]));
  const instance = graph.createInstance(componentId, parent.id, place);
  if (!instance) return;
  graph.insertChildAt(instance.id, parent.id, parent.childIds.indexOf(copy.id));
  graph.deleteNode(copy.id);
}

/** What a layer has of its own, whatever it is an instance of. */
const ownFields = fieldsWith('stays', 'place');
