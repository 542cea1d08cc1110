import type { DesignNode, NodeField } from './DesignNode';

/** A node as the scene graph alone sees it: with fields that can be written. */
export type NodeRecord = { -readonly [Field in NodeField]: DesignNode[Field] } & { childIds: string[] };

/** For the operations of the scene graph, which tell everybody who needs to know. */
export function writable(node: DesignNode): NodeRecord {
  // The same record: the type alone keeps others from writing.
  return node as NodeRecord;
}
