import type { DesignNode, NodeChanges } from '../nodes/DesignNode';

/** What is told after a node has changed. */
export type NodeEvents = {
  'node:created': [node: DesignNode];
  /** With the changes as they were written; a field that was removed is there without a value. */
  'node:updated': [nodeId: string, changes: NodeChanges];
  'node:previewUpdated': [nodeId: string, changes: NodeChanges];
  /** For each node of a subtree, children before their parent. */
  'node:deleted': [nodeId: string, parentId: string | null];
  'node:reparented': [nodeId: string, oldParentId: string | null, newParentId: string];
  'node:reordered': [nodeId: string, parentId: string, index: number, oldParentId: string | null];
};

export interface NodeEventHandlers {
  created?(...args: NodeEvents['node:created']): void;
  updated?(...args: NodeEvents['node:updated']): void;
  previewUpdated?(...args: NodeEvents['node:previewUpdated']): void;
  deleted?(...args: NodeEvents['node:deleted']): void;
  reparented?(...args: NodeEvents['node:reparented']): void;
  reordered?(...args: NodeEvents['node:reordered']): void;
}
