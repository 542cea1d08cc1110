import type { Editor } from '../Editor';
import { createCopying, notifyClipboardKeys } from './createCopying';
import { createPasting, pasteCopied } from './createPasting';
import { canvasArea } from './editorElements';
import { ownCopy } from './ownCopy';

export type Clipboard = ReturnType<typeof createClipboard>;

export const createClipboard = (editor: Editor) => ({
  ...createCopying(editor),
  ...createPasting(editor),

  /** For menus and commands, which have no clipboard event of their own. */
  async runClipboardCommand(command: 'copy' | 'cut' | 'paste'): Promise<void> {
    canvasArea(editor)?.focus({ preventScroll: true });
    if (document.execCommand(command)) return;
    if (command !== 'paste') {
      notifyClipboardKeys(editor);
      return;
    }
    const { project, compositionId } = editor.state;
    const copied = await readClipboard();
    if (!copied) return notifyClipboardKeys(editor);
    if (editor.state.project.id !== project.id || editor.state.compositionId !== compositionId) return;
    let isTaken = editor.state.importing;
    // Not by an event of our own: some browsers deliver it empty.
    const pasting = pasteCopied(editor, copied, () => {
      isTaken = true;
    });
    // Ctrl+V may be meant for something else, but a press on "Paste" deserves an answer.
    if (!isTaken) editor.screen.notify('Вставлять нечего. Скопируйте слой, ключ или SVG.');
    await pasting;
  },
});

/** Nothing where the browser refuses and nothing was copied here. */
async function readClipboard(): Promise<DataTransfer | undefined> {
  const data = new DataTransfer();
  try {
    for (const item of await navigator.clipboard.read())
      for (const type of item.types.filter((each) => each.startsWith('text/')))
        data.setData(type, await (await item.getType(type)).text());
    return data;
  } catch {
    if (ownCopy.text) data.setData('text/plain', ownCopy.text);
    return ownCopy.text ? data : undefined;
  }
}
