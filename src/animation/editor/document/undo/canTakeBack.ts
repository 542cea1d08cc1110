import type { EditorState } from '../../EditorState';

/** Whether undo can do anything: it also takes back the points of a path that is being drawn. */
export function canTakeBack({ canUndo, penPoints }: Pick<EditorState, 'canUndo' | 'penPoints'>): boolean {
  return canUndo || penPoints.length > 0;
}
