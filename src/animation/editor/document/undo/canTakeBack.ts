import type { AnimationEditorState } from '../../AnimationEditorState';

/** Whether undo can do anything: it also takes back the points of a path that is being drawn. */
export function canTakeBack({ canUndo, penPoints }: Pick<AnimationEditorState, 'canUndo' | 'penPoints'>): boolean {
  return canUndo || penPoints.length > 0;
}

/** The same for redo. */
export function canBringBack({ canRedo, undonePoints }: AnimationEditorState): boolean {
  return canRedo || undonePoints.length > 0;
}
