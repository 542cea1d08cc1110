import { computeGroupFit } from '#design/formats';
import { booleanBounds } from '#design/render';
import {
  type DesignNode,
  fieldsWith,
  GROUP_NODE_TYPES,
  type GraphChange,
  getSlotEditContext,
  isSlotAssigned,
  type SceneGraph,
} from '#design/scene';
import { withLayout } from '#design/text';
import type { EditorContext } from '../core/EditorContext';

type FittedEditor = Pick<EditorContext, 'graph' | 'renderer'>;

/** Gives the groups at and around the nodes the size of what they hold. Where one was empty and goes, the others close up. */
export function fitGroupsAround(editor: FittedEditor, nodeIds: Iterable<string>): void {
  const byDepth = new Map<number, string[]>();
  for (const { id } of editor.graph.getNodes(nodeIds)) {
    const depth = framesAround(editor.graph, id);
    const beside = byDepth.get(depth);
    if (beside) beside.push(id);
    else byDepth.set(depth, [id]);
  }
  // Frames take their size from the groups in them, and other groups theirs from those.
  for (const [, ids] of [...byDepth].sort(([a], [b]) => b - a)) withLayout(editor.graph, () => fitGroups(editor, ids));
}

function fitGroups({ graph, renderer }: FittedEditor, ids: readonly string[]): void {
  const options = renderer && { booleanBounds: (node: DesignNode) => booleanBounds(renderer, node, graph) };
  computeGroupFit(graph, ids, options);
}

function framesAround(graph: SceneGraph, id: string): number {
  let count = 0;
  graph.closest(id, ({ type }) => {
    if (!GROUP_NODE_TYPES.has(type)) count++;
    return false;
  });
  return count;
}

/** The groups in which something got another place or size. Those that were resized themselves are as large as somebody wants them. */
export function groupsToFit({ graph }: Pick<EditorContext, 'graph'>, { nodes }: GraphChange): string[] {
  const groups = new Set<DesignNode>();
  const resized = new Set<DesignNode>();
  for (const { record, before, after } of nodes) {
    const parent = after && graph.parentOf(record);
    if (!after || !parent) continue;
    if ('width' in after || 'height' in after) resized.add(record);
    if ('childIds' in after || 'booleanOperation' in after) groups.add(record);
    if (!before || placing.some((field) => field in after)) groups.add(parent);
  }
  return [...groups]
    .filter((node) => GROUP_NODE_TYPES.has(node.type) && !resized.has(node))
    .map(({ id }) => id)
    .filter((id) => !followsComponent(graph, id));
}

/** What an instance shows is as large as in its component, also in a slot that it has left as it was. */
export function followsComponent(graph: SceneGraph, id: string): boolean {
  const place = getSlotEditContext(graph, id);
  return place.kind === 'locked' || (place.kind === 'slot' && !isSlotAssigned(graph, place.frame));
}

const placing = ['parentId', ...fieldsWith('layout', 'place', 'size', 'outline', 'presence')];
