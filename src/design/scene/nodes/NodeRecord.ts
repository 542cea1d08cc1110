import type { DesignNode } from './DesignNode';

/** A record of the document as the operations of this room see it, which alone write its fields. */
export type Writable<Item> = { -readonly [Field in keyof Item]: Item[Field] };

export type NodeRecord = Writable<DesignNode> & { childIds: string[] };

export function writable(node: DesignNode): NodeRecord {
  // The same record: the type alone keeps others from writing.
  return node as NodeRecord;
}
