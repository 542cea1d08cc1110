import { isSessionClosed } from '../collaboration/sessionState';
import type { Editor } from '../Editor';

/** Ends the open drags of keys, by default with all keys back where they were. */
export function endKeyDrags(editor: Editor, restore = true): void {
  const { keyBatch, keyEdit } = editor.openEdits;
  Object.assign(editor.openEdits, { keyBatch: null, keyEdit: null });
  for (const drag of [keyBatch, keyEdit])
    if (drag && restore && drag.compositionId === editor.state.compositionId && !isSessionClosed(editor))
      editor.document.commitEdit(drag.view, false);
}
