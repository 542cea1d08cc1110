import type { DesignNode, NodeChanges } from '../nodes/DesignNode';

/** Sees nodes before they change, as an undo history needs it. */
export interface NodeChangeObserver {
  /** A node that leaves the document stays as it is, with its place and its children. `changes` are absent where more than some fields changes. */
  before(node: DesignNode, isLeaving: boolean, changes?: NodeChanges): void;
  created(node: DesignNode): void;
}

/** Sees what a preview is about to write. */
export type PreviewObserver = (node: DesignNode, changes: NodeChanges) => void;
