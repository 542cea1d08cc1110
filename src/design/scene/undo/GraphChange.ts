import type { DesignNode } from '../nodes/DesignNode';
import type { Variable } from '../variables/Variable';
import type { VariableCollection } from '../variables/VariableCollection';

/** What some work did to a document, so that it can be taken back and done again. */
export interface GraphChange {
  readonly nodes: readonly RecordChange<DesignNode>[];
  readonly variables: TableChange<Variable>;
  readonly collections: TableChange<VariableCollection>;
  readonly activeMode: BeforeAndAfter<ReadonlyMap<string, string>>;
}

/** The changes of a table whose order is shown. */
export interface TableChange<Item extends { readonly id: string }> {
  readonly records: readonly RecordChange<Item>[];
  readonly order: BeforeAndAfter<readonly string[]>;
}

export interface BeforeAndAfter<State> {
  readonly before: State;
  readonly after: State;
}

/** Holds the document's very own record, which comes back when its deletion is taken back. */
export interface RecordChange<Item extends { readonly id: string }> extends BeforeAndAfter<FieldState | null> {
  readonly record: Item;
}

/** The values of the fields that differ. One without a value was absent. null stands for a record that wasn't there. */
export type FieldState = Readonly<Record<string, unknown>>;
