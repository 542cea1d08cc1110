import { type DesignNode, fieldsWith, type NodeChanges, type SceneGraph } from '#design/scene';
import { directionAround } from './boxes/resolveLayoutDirection';

/** Whether changes can give others another place or size. Whoever moves a layer that lies freely leaves all in it and around it as it is. */
export function movesOthers(graph: SceneGraph, node: DesignNode, changes: NodeChanges): boolean {
  const { parentId = node.parentId } = changes;
  const isFree = [node.parentId, parentId].every((id) => (graph.getNode(id ?? '')?.layoutMode ?? 'NONE') === 'NONE');
  const isTurned = parentId !== node.parentId && directionAround(graph, node) !== directionAround(graph, { parentId });
  const leavesAll = isFree && !isTurned ? placing : undefined;
  return Object.keys(changes).some((field) => moving.has(field) && !leavesAll?.has(field));
}

/** Whether only where a layer lies changes, and nothing in it. */
export function leavesContent(changes: NodeChanges): boolean {
  return Object.keys(changes).every((field) => placing.has(field) || !moving.has(field));
}

const placing: ReadonlySet<string> = new Set([...fieldsWith('layout', 'place'), 'parentId']);

/** What can give any layer another place or size. */
const moving: ReadonlySet<string> = new Set([
  ...fieldsWith('layout', 'place', 'size', 'flow', 'presence', 'tree'),
  ...fieldsWith('text', 'words', 'lines', 'room'),
  ...fieldsWith('outline', 'strokes'),
]);
