import { type DesignNode, isSlotAssigned, type SceneGraph, usersOfVariables } from '#design/scene';
import type { ImportDifferences } from '../archive/importBindings';
import { type FigGuid, parseGuid } from '../identifiers/figGuid';
import { assignOrderKeys } from '../order/assignOrderKeys';

/** Says that a change can only be written with the whole file. */
export class UnpatchableChangeError extends Error {
  override readonly name = 'UnpatchableChangeError';
}

/** Which records of a file have to be written again. */
export interface PatchPlan {
  readonly records: ReadonlySet<string>;
  readonly orderKeys: ReadonlyMap<string, string>;
  readonly removed: readonly FigGuid[];
  readonly replaceVariables: boolean;
}

/** `recordOwners` are the nodes by the records that they came from. */
export function planFigPatch(
  graph: SceneGraph,
  { touched, changedVariables, collectionsChanged }: ImportDifferences,
  recordOwners: ReadonlyMap<string, string>,
): PatchPlan {
  const records = recordsOfEdited(graph, touched);
  if (changedVariables.size)
    for (const { id } of usersOfVariables(graph, changedVariables)) addRecord(graph, id, records);
  if (collectionsChanged)
    for (const { id, variableModes } of graph.getAllNodes())
      if (Object.keys(variableModes).length) addRecord(graph, id, records);
  const orderKeys = new Map([...reorderEditedSiblings(graph, records), ...orderSharedStyles(graph, records)]);
  const removed = [...recordOwners].filter(([, nodeId]) => !graph.getNode(nodeId)).map(([guid]) => parseGuid(guid));
  return { records, orderKeys, removed, replaceVariables: changedVariables.size > 0 || collectionsChanged };
}

/** The nodes whose records speak of edited ones. */
export function recordsOfEdited(graph: SceneGraph, touched: Iterable<string>): Set<string> {
  const records = new Set<string>();
  for (const nodeId of touched) addRecord(graph, nodeId, records);
  addInstancesOfEdited(graph, records);
  return records;
}

function addRecord(graph: SceneGraph, nodeId: string, records: Set<string>): void {
  const root = findPatchRoot(graph, nodeId);
  if (root) records.add(root.id);
}

/** The node itself, or the outermost instance around it, which tells what is in it. */
function findPatchRoot(graph: SceneGraph, nodeId: string): DesignNode | undefined {
  const node = graph.getNode(nodeId);
  let root = node;
  for (let each = node; each; each = graph.parentOf(each) ?? undefined) {
    if (each.type === 'CANVAS') return root;
    if (isSlotAssigned(graph, each)) throw new UnpatchableChangeError('An instance holds content of its own.');
    if (each.type === 'INSTANCE') root = each;
  }
  return undefined;
}

export function findEnclosingComponent(graph: SceneGraph, nodeId: string): DesignNode | undefined {
  return graph.closest(nodeId, ({ type }) => type === 'COMPONENT');
}

/** Instances of instances follow, too. */
function addInstancesOfEdited(graph: SceneGraph, records: Set<string>): void {
  const seen = new Set<string>();
  // What is added while the set is walked gets its turn as well.
  for (const nodeId of records) {
    const component = findEnclosingComponent(graph, nodeId);
    if (!component || seen.has(component.id)) continue;
    seen.add(component.id);
    for (const { id } of graph.getInstances(component.id)) addRecord(graph, id, records);
  }
}

/** Keys for all children of the parents of edited nodes. Whose key changes is written, too. */
function reorderEditedSiblings(graph: SceneGraph, records: Set<string>): ReadonlyMap<string, string> {
  const parents = new Set(
    [...records].flatMap((id) => {
      const node = graph.getNode(id);
      return node?.parentId && node.type !== 'CANVAS' && !node.sharedStyleType ? [node.parentId] : [];
    }),
  );
  const keys = new Map<string, string>();
  for (const parentId of parents) {
    const siblings = graph.getChildren(parentId).filter(({ sharedStyleType }) => !sharedStyleType);
    const assigned = assignOrderKeys(siblings.map(({ source }) => source.orderKey));
    for (const [k, { id, source }] of siblings.entries()) {
      keys.set(id, assigned[k]);
      if (assigned[k] !== source.orderKey) records.add(id);
    }
  }
  return keys;
}

/** New shared styles come after all that lies beside them. */
function orderSharedStyles(graph: SceneGraph, records: ReadonlySet<string>): ReadonlyMap<string, string> {
  const styles = [...records].flatMap((id) => {
    const node = graph.getNode(id);
    return node?.sharedStyleType ? [node] : [];
  });
  const placed = styles.flatMap(({ id, source }) => (source.orderKey ? [[id, source.orderKey] as const] : []));
  const added = styles.filter(({ source }) => !source.orderKey);
  const internal = graph.getPages(true).find(({ internalOnly }) => internalOnly);
  const others = internal ? graph.getChildren(internal.id).filter((node) => !added.includes(node)) : [];
  const stored = others.flatMap(({ source }) => source.orderKey ?? []).sort();
  const assigned = assignOrderKeys([...stored, ...added.map(() => null)]).slice(stored.length);
  return new Map([...placed, ...added.map(({ id }, k) => [id, assigned[k]] as const)]);
}
