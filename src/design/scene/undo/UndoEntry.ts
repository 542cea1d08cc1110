/** One step of the history. */
export interface UndoEntry {
  /** The step's name, as the editor shows it. */
  readonly label: string;
  readonly forward: () => void;
  readonly inverse: () => void;
  /** Steps that follow each other with the same key become one. */
  readonly coalesceKey?: string | undefined;
}

/** Entries that are becoming one step, in the order in which they happened. */
export interface UndoBatch {
  readonly label: string;
  readonly entries: UndoEntry[];
  readonly coalesceKey?: string | undefined;
}
