import type { SceneGraph } from '#design/scene';
import { keepShownValues } from '../components/keepShownValues';
import type { EditorContext } from '../core/EditorContext';
import { bringBackComponents } from './bringBackComponents';
import { copyLayer } from './copyLayer';
import { copyTreeWithIds } from './copyTreeWithIds';
import type { ClipboardSnapshot } from './createCopySnapshot';
import { neededComponents } from './neededComponents';

/** Puts layers once more into the design in which they were copied. Answers with the ids. */
export function copyFromSameDocument(
  { graph, state }: EditorContext,
  snapshot: ClipboardSnapshot,
  parentId: string,
): string[] {
  const { graph: copied, roots } = snapshot;
  for (const [hash, bytes] of copied.images) if (!graph.images.has(hash)) graph.images.set(hash, bytes);
  // Components that are gone by now come back for their instances.
  for (const id of neededComponents(snapshot))
    if (!graph.getNode(id)) copyTreeWithIds(copied, lostWhole(graph, copied, id), graph, state.currentPageId);
  const ids = roots.flatMap(
    ({ id }) =>
      bringBackComponents(graph, copied, id, parentId) ?? copyLayer(graph, id, parentId, {}, copied)?.id ?? [],
  );
  // The components may have changed since the layers were copied.
  const pasted = ids.flatMap((id) => [id, ...graph.flattenTree(id).map(({ node }) => node.id)]);
  for (const id of pasted.toReversed()) graph.syncInstance(id);
  for (const node of graph.getNodes(ids)) keepShownValues(graph, node);
  return ids;
}

/** The set of a variant, if nothing of that is there any more, or else the variant alone. */
function lostWhole(graph: SceneGraph, copied: SceneGraph, variantId: string): string {
  const variant = copied.getNode(variantId);
  const set = variant && copied.parentOf(variant);
  const isLost = set?.type === 'COMPONENT_SET' && ![set.id, ...set.childIds].some((id) => graph.getNode(id));
  return isLost ? set.id : variantId;
}
