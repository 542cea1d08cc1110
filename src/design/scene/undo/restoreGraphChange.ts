import { enterInstance, leaveInstance } from '../document/instanceIndex';
import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { isDeepEqual } from '../nodes/isDeepEqual';
import type { GraphChange, RecordChange, TableChange } from './GraphChange';

type Side = 'before' | 'after';

/** Puts the document from its state on the one side of the change into that on the other. */
export function restoreGraphChange(graph: NodeGraph, change: GraphChange, side: Side): void {
  restoreTable(graph.variableCollections, change.collections, side);
  restoreTable(graph.variables, change.variables, side);
  graph.activeMode = new Map(change.activeMode[side]);
  graph.withBufferedEvents(() => restoreNodes(graph, change.nodes, side));
}

function restoreTable<Item extends { readonly id: string }>(
  table: Map<string, Item>,
  { records, order }: TableChange<Item>,
  side: Side,
): void {
  restoreRecords(table, records, side);
  if (isDeepEqual([...table.keys()], order[side])) return;
  for (const id of order[side]) {
    const record = table.get(id);
    table.delete(id);
    if (record) table.set(id, record);
  }
}

function restoreNodes(graph: NodeGraph, changes: readonly RecordChange<DesignNode>[], side: Side): void {
  const isThere = ({ record }: RecordChange<DesignNode>) => graph.nodes.get(record.id) === record;
  const staying = changes.filter((change) => isThere(change) && change[side]);
  const leaving = changes.filter((change) => isThere(change) && !change[side]);
  const coming = changes.filter((change) => !isThere(change) && change[side]);
  for (const { record } of [...staying, ...leaving]) {
    graph.willChangeNode(record);
    leaveInstance(graph, record);
  }
  const oldPlaces = staying.map(({ record }) => ({ parentId: record.parentId, childIds: [...record.childIds] }));
  restoreRecords(graph.nodes, changes, side);
  graph.clearAbsPosCache();
  for (const { record } of [...staying, ...coming]) enterInstance(graph, record);

  const { emitter, changeObservers } = graph;
  // They were noted parents first, and go the other way round.
  for (const { record } of leaving.reverse()) emitter.emit('node:deleted', record.id, record.parentId);
  for (const { record } of coming) {
    for (const observer of changeObservers) observer.created(record);
    emitter.emit('node:created', record);
  }
  for (const [k, { record, ...states }] of staying.entries()) {
    const { parentId: _parentId, childIds: _childIds, ...fields } = states[side] ?? {};
    if (Object.keys(fields).length) emitter.emit('node:updated', record.id, fields);
    const old = oldPlaces[k];
    if (record.parentId !== old.parentId && record.parentId !== null) {
      emitter.emit('node:reparented', record.id, old.parentId, record.parentId);
    }
    for (const childId of reordered(old.childIds, record.childIds)) {
      emitter.emit('node:reordered', childId, record.id, record.childIds.indexOf(childId), record.id);
    }
  }
}

/** Those on both lists that others have overtaken. */
function reordered(before: readonly string[], after: readonly string[]): string[] {
  const [old, now] = [new Set(before), new Set(after)];
  const stayed = before.filter((id) => now.has(id));
  return after.filter((id) => old.has(id)).filter((id, k) => id !== stayed[k]);
}

function restoreRecords<Item extends { readonly id: string }>(
  records: Map<string, Item>,
  changes: readonly RecordChange<Item>[],
  side: Side,
): void {
  // First all that go: another record may come back with the same id.
  for (const { record, ...states } of changes) {
    if (!states[side] && records.get(record.id) === record) records.delete(record.id);
  }
  for (const { record, ...states } of changes) {
    for (const [field, value] of Object.entries(states[side] ?? {})) {
      if (value === undefined) Reflect.deleteProperty(record, field);
      else Reflect.set(record, field, Array.isArray(value) && field === 'childIds' ? [...value] : value);
    }
    if (states[side]) records.set(record.id, record);
  }
}
