import { isDeepStrictEqual } from 'node:util';
import type { AnimationProject } from '#animation/document';
import type { AnimationEditorState } from '../../AnimationEditorState';
import type { Editor } from '../../Editor';

/**
 * Does something, and fails unless one undo takes exactly that back and a redo repeats it. What is still in the hand has no undo yet, and what comes to
 * nothing leaves alone what can be done again.
 */
export function checkUndo(editor: Editor, act: () => string): string {
  const wasAtRest = !editor.document.isGestureOpen();
  const { project: before, penPoints, canRedo } = editor.state;
  const name = act();
  const after = editor.state;
  if (movesInHistory(name) || !wasAtRest || editor.document.isGestureOpen()) return name;
  if (isSame(before, after.project)) {
    if (canRedo && !after.canRedo) throw new Error('What came to nothing has cleared the redo.');
    return name;
  }

  // Points that were set since are taken back first.
  while (editor.canvas.isPointLast()) editor.document.undoEdit();
  editor.document.undoEdit();
  // Whoever turns away from such a path has it as a line, which is a step of its own.
  const hasLeftLine = penPoints.length > 1 && !isSame(editor.state.project, before);
  if (hasLeftLine) editor.document.undoEdit();
  if (!isSame(editor.state.project, before)) throw new Error('An undo doesn’t bring back what was.');
  editor.document.redoEdit();
  if (hasLeftLine) editor.document.redoEdit();
  if (!isSame(editor.state.project, after.project)) throw new Error('A redo doesn’t repeat what was undone.');
  goOnFrom(editor, after);
  return name;
}

/** Does two things, one right after the other, and fails unless both are taken back and repeated each by itself. */
export function checkPair(editor: Editor, act: () => string): void {
  const steps = [editor.state.project];
  const isInHand = () => editor.document.isGestureOpen() || editor.state.penPoints.length > 0;
  for (const _thing of ['first', 'second']) {
    const wasInHand = isInHand();
    const name = act();
    if (movesInHistory(name) || wasInHand || isInHand()) return;
    const { project } = editor.state;
    if (!isSame(steps[steps.length - 1], project)) steps.push(project);
  }
  const after = editor.state;
  const check = (step: AnimationProject, way: string) => {
    if (!isSame(editor.state.project, step)) throw new Error(`Two things at once: ${way} leads elsewhere.`);
  };
  for (const step of steps.toReversed().slice(1)) {
    editor.document.undoEdit();
    check(step, 'an undo');
  }
  for (const step of steps.slice(1)) {
    editor.document.redoEdit();
    check(step, 'a redo');
  }
  goOnFrom(editor, after);
}

const movesInHistory = (name: string) => ['undo', 'redo', 'press a shortcut'].includes(name);

function goOnFrom(editor: Editor, state: AnimationEditorState): void {
  const { compositionId, compositionPath, selectedLayerId, selectedLayerIds, selectedKeys, playing } = state;
  if (editor.state.compositionId !== compositionId) editor.document.openComposition(compositionId);
  editor.store.setState({ compositionPath, selectedLayerId, selectedLayerIds, selectedKeys, playing });
}

/** Whether the projects differ at most in when they were changed. */
function isSame({ updatedAt: _, ...first }: AnimationProject, { updatedAt: __, ...second }: AnimationProject): boolean {
  return isDeepStrictEqual(first, second);
}
