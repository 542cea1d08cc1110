import type { DesignNode, NodeChanges } from '../nodes/DesignNode';

/** Sees nodes before they change, as an undo history needs it. */
export interface NodeChangeObserver {
  before(node: DesignNode): void;
  created(node: DesignNode): void;
}

/** Sees what a preview is about to write. */
export type PreviewObserver = (node: DesignNode, changes: NodeChanges) => void;
