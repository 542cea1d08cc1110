/*
 * Joins copying and pasting for one editor into a single object, and adds the commands that menus
 * run.
 */
import type { Editor } from '../Editor';
import { createCopying, notifyClipboardKeys } from './createCopying';
import { createPasting } from './createPasting';
import { canvasArea } from './editorElements';
import { pasteFromMenu } from './pasteFromMenu';

export type Clipboard = ReturnType<typeof createClipboard>;

export const createClipboard = (editor: Editor) => ({
  ...createCopying(editor),
  ...createPasting(editor),

  /** For menus and commands, which have no clipboard event of their own. */
  async runClipboardCommand(command: 'copy' | 'cut' | 'paste'): Promise<void> {
    // The browser sends the event of execCommand to what has the focus, so the canvas needs it
    // first.
    canvasArea(editor)?.focus({ preventScroll: true });
    if (command === 'paste') await pasteFromMenu(editor);
    else if (!document.execCommand(command)) notifyClipboardKeys(editor);
  },
});
