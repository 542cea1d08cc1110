import type { Editor } from '../Editor';
import type { CopiedKey } from '../EditorState';
import type { ClipboardOperations } from './ClipboardOperations';
import { copyEditorSelection } from './copyEditorSelection';
import { canvasArea } from './editorElements';
import { pasteIntoEditor } from './pasteIntoEditor';
import { serializeEditorClipboard } from './serializeEditorClipboard';

export function createClipboard(editor: Editor): ClipboardOperations {
  /** The key that a menu copies; the copy event that follows takes it. */
  let copied: CopiedKey | undefined;
  const notifyKeys = () => editor.screen.notify('Используйте Ctrl/Cmd+C, X или V для работы с буфером обмена.');

  return {
    copyEditorSelection: (event) => copyEditorSelection(editor, event, copied),
    pasteIntoEditor: (event) => pasteIntoEditor(editor, event),

    async runClipboardCommand(command) {
      canvasArea()?.focus({ preventScroll: true });
      if (document.execCommand(command)) return;
      if (command !== 'paste') return notifyKeys();
      const { project, compositionId } = editor.state;
      try {
        const text = await navigator.clipboard.readText();
        if (editor.state.project.id !== project.id || editor.state.compositionId !== compositionId) return;
        const clipboardData = new DataTransfer();
        clipboardData.setData('text/plain', text);
        const paste = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true });
        canvasArea()?.dispatchEvent(paste);
      } catch {
        notifyKeys();
      }
    },

    async copyKeyText(key) {
      const focused = document.activeElement;
      copied = key;
      canvasArea()?.focus({ preventScroll: true });
      const isCopied = document.execCommand('copy');
      copied = undefined;
      if (focused instanceof HTMLElement) focused.focus({ preventScroll: true });
      if (isCopied) return;
      try {
        await navigator.clipboard.writeText(serializeEditorClipboard({ kind: 'key', ...key }));
      } catch {
        notifyKeys();
      }
    },
  };
}
