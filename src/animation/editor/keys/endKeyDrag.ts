import { isSessionClosed } from '../collaboration/sessionState';
import type { Editor } from '../Editor';

/** Ends the open drag of keys, by default with all keys back where they were. */
export function endKeyDrag(editor: Editor, restore = true): void {
  const drag = editor.openEdits.keys;
  editor.openEdits.keys = null;
  if (drag && restore && drag.compositionId === editor.state.compositionId && !isSessionClosed(editor))
    editor.document.edit({ label: 'Изменение ключевых кадров', change: () => drag.view, isStep: false });
}
