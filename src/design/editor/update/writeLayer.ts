import {
  assertEditable,
  claimSlotContent,
  getSlotEditContext,
  isSlotAssigned,
  markInstanceOverrides,
  type NodeChanges,
  PLACEMENT_FIELDS,
  type SceneGraph,
} from '#design/scene';

/**
 * Writes what somebody changed of a layer, so that it stays when a component changes that the layer follows. What follows the component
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
  graph.updateNode(id, Object.fromEntries(own));
  markInstanceOverrides(
    graph,
    id,
    own.map(([field]) => field),
  );
  return true;
}

const placement: ReadonlySet<string> = new Set(PLACEMENT_FIELDS);
