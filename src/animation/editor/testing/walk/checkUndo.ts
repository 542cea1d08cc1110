import { isDeepStrictEqual } from 'node:util';
import type { AnimationProject } from '#animation/document';
import type { Editor } from '../../Editor';

/** Does something, and fails unless one undo takes exactly that back and a redo repeats it. What is still in the hand has no undo yet. */
export function checkUndo(editor: Editor, act: () => string): string {
  const wasAtRest = !editor.document.isGestureOpen();
  const { project: before, penPoints } = editor.state;
  const name = act();
  const after = editor.state;
  const isEdit = !['undo', 'redo', 'press a shortcut'].includes(name) && !isSame(before, after.project);
  if (!isEdit || !wasAtRest || editor.document.isGestureOpen()) return name;

  // The points of a path that is being drawn are taken back first.
  for (let points = editor.state.penPoints.length; points > 0; points--) editor.document.undoEdit();
  editor.document.undoEdit();
  // Whoever turns away from such a path has it as a line, which is a step of its own.
  const hasLeftLine = penPoints.length > 1 && !isSame(editor.state.project, before);
  if (hasLeftLine) editor.document.undoEdit();
  if (!isSame(editor.state.project, before)) throw new Error('An undo doesn’t bring back what was.');
  editor.document.redoEdit();
  if (hasLeftLine) editor.document.redoEdit();
  if (!isSame(editor.state.project, after.project)) throw new Error('A redo doesn’t repeat what was undone.');
  const { compositionId, compositionPath, selectedLayerId, selectedLayerIds, selectedKeys, playing } = after;
  if (editor.state.compositionId !== compositionId) editor.document.openComposition(compositionId);
  editor.store.setState({ compositionPath, selectedLayerId, selectedLayerIds, selectedKeys, playing });
  return name;
}

/** Whether the projects differ at most in when they were changed. */
function isSame({ updatedAt: _, ...first }: AnimationProject, { updatedAt: __, ...second }: AnimationProject): boolean {
  return isDeepStrictEqual(first, second);
}
