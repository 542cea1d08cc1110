import { isDeepEqual } from '#basics';
import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';
import type { FieldState, GraphChange, RecordChange, TableChange } from './GraphChange';

/** Watches all that is done to the document until the returned function is called, which tells what it was. */
export function recordGraphChange(graph: NodeGraph): () => GraphChange {
  const nodes = new Map<DesignNode, FieldState | null>();
  const changesOfVariables = watchTable(graph.variables);
  const changesOfCollections = watchTable(graph.variableCollections);
  const activeMode = new Map(graph.activeMode);
  const stop = graph.observeNodeChanges({
    before: (node, isLeaving) => {
      // What leaves stays as it is, all but the place where it might come back.
      if (!nodes.has(node)) nodes.set(node, isLeaving ? { parentId: node.parentId } : copyOf(node));
    },
    created: (node) => {
      const old = nodes.get(node);
      nodes.set(node, old ? { ...copyOf(node), ...old } : null);
    },
  });
  return () => {
    stop();
    return {
      nodes: changesSince(nodes, graph.nodes),
      variables: changesOfVariables(),
      collections: changesOfCollections(),
      activeMode: { before: activeMode, after: new Map(graph.activeMode) },
    };
  };
}

function watchTable<Item extends { readonly id: string }>(table: ReadonlyMap<string, Item>): () => TableChange<Item> {
  const before = new Map<Item, FieldState | null>([...table.values()].map((record) => [record, copyOf(record)]));
  const order = [...table.keys()];
  return () => {
    for (const record of table.values()) if (!before.has(record)) before.set(record, null);
    return { records: changesSince(before, table), order: { before: order, after: [...table.keys()] } };
  };
}

/** What lies in a field is replaced and never changes in place, but for the list of children. */
function copyOf(record: object): FieldState {
  return 'childIds' in record && Array.isArray(record.childIds)
    ? { ...record, childIds: [...record.childIds] }
    : { ...record };
}

function changesSince<Item extends { readonly id: string }>(
  before: ReadonlyMap<Item, FieldState | null>,
  now: ReadonlyMap<string, Item>,
): RecordChange<Item>[] {
  const changes: RecordChange<Item>[] = [];
  for (const [record, old] of before) {
    const isThere = now.get(record.id) === record;
    const fields = old ? changedFields(old, record) : [];
    if (old && isThere ? fields.length : old || isThere) {
      // Fields were noted only of records that had been there before.
      const after = fields.length ? pick(copyOf(record), fields) : {};
      changes.push({ record, before: old && pick(old, fields), after: isThere ? after : null });
    }
  }
  return changes;
}

function changedFields(old: FieldState, current: object): string[] {
  const changed = Object.keys(old).filter(
    (field) =>
      old[field] !== Reflect.get(current, field) &&
      (field !== 'childIds' || !isDeepEqual(old[field], Reflect.get(current, field))),
  );
  // When a node left, only its place was noted, so its other fields aren't new.
  return 'id' in old ? [...changed, ...Object.keys(current).filter((field) => !(field in old))] : changed;
}

function pick(state: FieldState, fields: readonly string[]): FieldState {
  return Object.fromEntries(fields.map((field) => [field, state[field]]));
}
