import {
  assertEditable,
  claimSlotContent,
  type DesignNode,
  getSlotEditContext,
  isSlotAssigned,
  markInstanceOverrides,
  type NodeChanges,
  PLACEMENT_FIELDS,
  type SceneGraph,
} from '#design/scene';
import { bindingsAfter } from '../variables/bindingsAfter';

/**
 * Writes what somebody changed of a layer, so that it stays when a component changes that the layer follows, or a variable. What follows the component
 * alone, such as the place of a layer in an instance, isn't written there. Answers whether anything was.
 */
export function writeLayer(graph: SceneGraph, id: string, changes: NodeChanges): boolean {
  const node = graph.getNode(id);
  if (!node) return false;
  assertEditable(graph, id);
  const holder = getSlotEditContext(graph, node.parentId ?? '');
  const own = Object.entries(changes).filter(([field]) => holder.kind !== 'locked' || !placement.has(field));
  if (!own.length) return false;
  if (holder.kind === 'slot' && !isSlotAssigned(graph, holder.frame) && own.some(([field]) => placement.has(field)))
    claimSlotContent(graph, holder);
  const written = Object.fromEntries(own);
  const rebind = releaseVariables(graph, node, written);
  graph.updateNode(id, written);
  markInstanceOverrides(
    graph,
    id,
    own.map(([field]) => field),
  );
  rebind();
  return true;
}

/**
 * From the fields that get values of their own, unless the changes say what the layer follows. What comes back binds paints again that have moved.
 */
function releaseVariables(graph: SceneGraph, node: DesignNode, changes: NodeChanges): () => void {
  const { id, boundVariables: before } = node;
  const after = changes.boundVariables ? before : bindingsAfter(graph, node, changes);
  for (const field of Object.keys(before)) if (after[field] !== before[field]) graph.unbindVariable(id, field);
  return () => {
    for (const [field, variableId] of Object.entries(after))
      if (after[field] !== before[field] && graph.variables.has(variableId)) graph.bindVariable(id, field, variableId);
  };
}

const placement: ReadonlySet<string> = new Set(PLACEMENT_FIELDS);
