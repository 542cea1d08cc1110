import type { SceneGraph } from '#design/scene';

/** A layer of another document, or of an earlier state of this one, with all that it holds, under the ids that they have there. */
export function copyTreeWithIds(source: SceneGraph, id: string, target: SceneGraph, parentId: string): void {
  const node = source.getNode(id);
  if (!node) return;
  const { type, childIds, parentId: _parentId, ...fields } = node;
  target.createNodeWithId(id, type, parentId, fields);
  for (const childId of childIds) copyTreeWithIds(source, childId, target, id);
}
