import { isDeepEqual, isRecord } from '#basics';
import { enterInstance, leaveInstance } from '../document/instanceIndex';
import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { writable } from '../nodes/NodeRecord';
import { forgetRestoredSize } from '../resizing/huggedSizes';
import type { FieldState, GraphChange, RecordChange, TableChange } from './GraphChange';

type Side = 'before' | 'after';

/**
 * Puts the document from its state on the one side of the change into that on the other. What has happened besides, as instances following
 * their components, stays as far as it can.
 */
export function restoreGraphChange(graph: NodeGraph, change: GraphChange, side: Side): void {
  restoreTable(graph.variableCollections, change.collections, side);
  restoreTable(graph.variables, change.variables, side);
  // Whoever looks at another mode goes on doing so.
  const { before, after } = change.activeMode;
  if (!isDeepEqual([...before], [...after])) graph.activeMode = new Map(change.activeMode[side]);
  graph.withBufferedEvents(() => restoreNodes(graph, change.nodes, side));
}

function restoreTable<Item extends { readonly id: string }>(
  table: Map<string, Item>,
  { records, order }: TableChange<Item>,
  side: Side,
): void {
  for (const { record, ...states } of records) {
    if (states[side]) continue;
    noteLeaving(record, table.get(record.id));
    table.delete(record.id);
  }
  for (const { record, ...states } of records) {
    const state = states[side];
    if (!state) continue;
    const known = (states.before && states.after && table.get(record.id)) || comingBack(record);
    writeFields(known, state);
    table.set(known.id, known);
  }
  if (isDeepEqual(order.before, order.after) || isDeepEqual([...table.keys()], order[side])) return;
  for (const id of order[side]) {
    const record = table.get(id);
    table.delete(id);
    if (record) table.set(id, record);
  }
}

function restoreNodes(graph: NodeGraph, changes: readonly RecordChange<DesignNode>[], side: Side): void {
  const { nodes } = graph;
  const staying: Restored[] = [];
  const leaving: DesignNode[] = [];
  const coming: Restored[] = [];
  for (const { record, before, after } of changes) {
    const state = side === 'before' ? before : after;
    const node = nodes.get(record.id);
    if (before && after) {
      const old = node && { parentId: node.parentId, childIds: [...node.childIds] };
      const isReordered = overtaken(childrenIn(before), childrenIn(after)).length > 0;
      const left = childrenIn(side === 'before' ? after : before);
      if (old && state) staying.push({ node, state, old, isReordered, left, isReadAnew: node !== record });
      if (node && 'childIds' in before) orders.set(side === 'before' ? after : before, [...node.childIds]);
    } else if (state)
      coming.push({ node: comingBack(record), state, old: comingBack(record), isReordered: true, left: [] });
    else if (node) {
      noteLeaving(record, node);
      leaving.push(node);
    }
  }
  for (const { node } of staying) graph.willChangeNode(node);
  for (const node of leaving) graph.willChangeNode(node, true);
  for (const node of [...staying.map((each) => each.node), ...leaving]) leaveInstance(graph, node);

  for (const { id } of leaving) nodes.delete(id);
  for (const { node, state, isReadAnew } of staying) {
    writeFields(node, isReadAnew ? ofSameSource(node, state) : state);
    const order = orders.get(state);
    if (order) writable(node).childIds = [...order];
    forgetRestoredSize(node, state);
  }
  const known = new Set(changes.map(({ record }) => record.id));
  for (const node of [...leaving]) leaving.push(...takeRest(graph, node, known));
  const arrived = coming.filter(({ node }) => !nodes.has(node.id));
  for (const { node, state } of arrived) {
    writeFields(node, state);
    nodes.set(node.id, node);
  }
  for (const { node } of arrived) if (!isRooted(graph, node)) nodes.delete(node.id);
  for (const { node, old } of staying) {
    if (node.parentId !== null && !nodes.has(node.parentId)) writable(node).parentId = old.parentId;
  }
  for (const restored of [...staying, ...arrived]) completeChildren(graph, restored);
  graph.clearAbsPosCache();
  for (const { node } of [...staying, ...arrived]) if (nodes.has(node.id)) enterInstance(graph, node);

  // Layers that leave were noted parents first, and go the other way round.
  for (const { id, parentId } of leaving.reverse()) graph.emitter.emit('node:deleted', id, parentId);
  for (const { node } of arrived) if (nodes.has(node.id)) tellArrival(graph, node);
  for (const restored of staying) tellChange(graph, restored);
}

/** What left in the place of a record that was there before its document was read anew. */
const successors = new WeakMap<object, object>();

function noteLeaving(record: object, leaving: object | undefined): void {
  if (leaving && leaving !== record) successors.set(record, leaving);
}

function comingBack<Item extends object>(record: Item): Item {
  return (successors.get(record) as Item | undefined) ?? record; // of the same kind, since it had the same id
}

interface Restored {
  readonly node: DesignNode;
  readonly state: FieldState;
  /** Its place before. */
  readonly old: Pick<DesignNode, 'parentId' | 'childIds'>;
  /** Whether the change has put its children into another order. */
  readonly isReordered: boolean;
  /** Its children on the side of the change that is left. */
  readonly left: readonly string[];
  readonly isReadAnew?: boolean;
}

export const childrenIn = ({ childIds }: FieldState): readonly string[] => (Array.isArray(childIds) ? childIds : []);

/** Whether a step has changed what a node keeps of its file, such as the colour of a page. */
export function changesOwnRecord(before: FieldState, after: FieldState): boolean {
  const figOf = ({ source }: FieldState) => (isRecord(source) ? source.fig : undefined);
  return figOf(before) !== figOf(after);
}

/** Where the document was read anew since, what it was read from holds, and says less of the node than before. */
function ofSameSource({ source }: DesignNode, { source: _former, ...fields }: FieldState): FieldState {
  const editedFields = [...new Set([...source.editedFields, ...Object.keys(fields)])];
  return { ...fields, source: { ...source, editedFields } };
}

function writeFields(record: object, state: FieldState): void {
  for (const [field, value] of Object.entries(state)) {
    if (value === undefined) Reflect.deleteProperty(record, field);
    else Reflect.set(record, field, field === 'childIds' && Array.isArray(value) ? [...value] : value);
  }
}

function isRooted(graph: NodeGraph, node: DesignNode): boolean {
  return graph.isDescendant(node.id, graph.rootId);
}

/** The order of a node's children on the side of a change that was left last. What others have added has its place only there. */
const orders = new WeakMap<FieldState, readonly string[]>();

/**
 * Lists exactly the nodes that name this one as their parent, in the restored order. Where others have reordered them since, and the change has not, theirs stays.
 * What came meanwhile lies above the same ones as now, be it those that leave.
 */
function completeChildren(graph: NodeGraph, { node, old, isReordered, left }: Restored): void {
  const isChild = (id: string) => graph.nodes.get(id)?.parentId === node.id;
  const [restored, now] = [node.childIds, old.childIds].map((ids) => [...new Set(ids.filter(isChild))]);
  const known = new Set(restored);
  if (!isReordered && overtaken(restored, now).length) writable(node).childIds = withMissing(now, restored, 'low');
  else if (now.every((id) => known.has(id))) writable(node).childIds = restored;
  else writable(node).childIds = withMissing(withMissing(restored, left, 'low'), old.childIds, 'high').filter(isChild);
}

/** Those that only `others` lists come where the fewest of these are on the wrong side, as low or as high as that can be. */
function withMissing(ids: readonly string[], others: readonly string[], side: 'low' | 'high'): string[] {
  const all = [...ids];
  const known = new Set(ids);
  const places = new Map(others.map((id, place) => [id, place]));
  for (const [place, id] of others.entries()) {
    if (known.has(id)) continue;
    let [best, wrong, fewest] = [0, 0, 0];
    for (const [k, each] of all.entries()) {
      wrong += Math.sign((places.get(each) ?? place) - place);
      if (wrong < fewest || (wrong === fewest && side === 'high')) [best, fewest] = [k + 1, wrong];
    }
    all.splice(best, 0, id);
  }
  return all;
}

/** What came into a node since the change goes with it. */
function takeRest(graph: NodeGraph, { id, childIds }: DesignNode, known: ReadonlySet<string>): DesignNode[] {
  return childIds.flatMap((childId) => {
    const child = graph.nodes.get(childId);
    if (child?.parentId !== id || known.has(childId)) return [];
    graph.willChangeNode(child, true);
    leaveInstance(graph, child);
    graph.nodes.delete(childId);
    return [child, ...takeRest(graph, child, known)];
  });
}

function tellArrival({ changeObservers, emitter }: NodeGraph, node: DesignNode): void {
  for (const observer of changeObservers) observer.created(node);
  emitter.emit('node:created', node);
}

function tellChange({ emitter }: NodeGraph, { node, state, old }: Restored): void {
  const { parentId: _parentId, childIds: _childIds, ...fields } = state;
  if (Object.keys(fields).length) emitter.emit('node:updated', node.id, fields);
  if (node.parentId !== old.parentId && node.parentId !== null) {
    emitter.emit('node:reparented', node.id, old.parentId, node.parentId);
  }
  for (const childId of overtaken(old.childIds, node.childIds)) {
    emitter.emit('node:reordered', childId, node.id, node.childIds.indexOf(childId), node.id);
  }
}

/** The ids on both lists that have another place among them. */
export function overtaken(before: readonly string[], after: readonly string[]): string[] {
  const [old, now] = [new Set(before), new Set(after)];
  const stayed = before.filter((id) => now.has(id));
  return after.filter((id) => old.has(id)).filter((id, k) => id !== stayed[k]);
}
