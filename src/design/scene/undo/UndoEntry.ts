import type { GraphChange } from './GraphChange';

/** One step of the history. */
export interface UndoEntry {
  /** The step's name, as the editor shows it. */
  readonly label: string;
  readonly forward: () => void;
  readonly inverse: () => void;
  /** Steps that follow each other with the same key become one. */
  readonly coalesceKey?: string | undefined;
  /** Whether nothing that it could change is there any more, as after its page was deleted. Asked only where the entry would be the next. */
  readonly isGone?: () => boolean;
  /** Whether all that it changes fits a document that was read anew. An entry without it is forgotten there. */
  readonly everyChange?: (fits: (change: GraphChange) => boolean) => boolean;
}

/** Entries that are becoming one step, in the order in which they happened. */
export interface UndoBatch {
  readonly label: string;
  readonly entries: UndoEntry[];
  readonly coalesceKey?: string | undefined;
}
