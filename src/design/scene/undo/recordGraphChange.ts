import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { isDeepEqual } from '../nodes/isDeepEqual';
import type { FieldState, GraphChange, RecordChange, TableChange } from './GraphChange';

/** Watches all that is done to the document until the returned function is called, which tells what it was. */
export function recordGraphChange(graph: NodeGraph): () => GraphChange {
  const nodes = new Map<DesignNode, FieldState | null>();
  const changesOfVariables = watchTable(graph.variables);
  const changesOfCollections = watchTable(graph.variableCollections);
  const activeMode = new Map(graph.activeMode);
  const stop = graph.observeNodeChanges({
    before: (node) => {
      if (!nodes.has(node)) nodes.set(node, copyOf(node));
    },
    created: (node) => {
      if (!nodes.has(node)) nodes.set(node, null);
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
    const current = copyOf(record);
    const fields = Object.keys({ ...old, ...current }).filter(
      (field) => old && !isDeepEqual(old[field], current[field]),
    );
    if (old && isThere ? fields.length : old || isThere) {
      changes.push({ record, before: old && pick(old, fields), after: isThere ? pick(current, fields) : null });
    }
  }
  return changes;
}

function pick(state: FieldState, fields: readonly string[]): FieldState {
  return Object.fromEntries(fields.map((field) => [field, state[field]]));
}
