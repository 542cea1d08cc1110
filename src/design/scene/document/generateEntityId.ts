import type { NodeTree } from './NodeTree';

export function generateEntityId(graph: NodeTree, reserved?: Set<string>): string {
  const generate = graph.importedIdGenerator ?? graph.idGenerator;
  let limit = Infinity;
  for (let attempt = 1; attempt <= limit; attempt++) {
    const id = generate();
    if (!graph.isEntityIdTaken(id) && !reserved?.has(id)) {
      reserved?.add(id);
      return id;
    }
    // One more than there are ids, so a generator that still has a free one gives it.
    if (limit === Infinity) limit = graph.entityIdCount() + (reserved?.size ?? 0) + 1;
  }
  throw new Error('The ID generator only returned IDs that are in use');
}
