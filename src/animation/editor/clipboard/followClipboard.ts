import type { Editor } from '../Editor';
import { listenToWindow } from '../listenToWindow';

/** Answers the window's copying and pasting, and takes the files that people open in the host while the editor is there. The result ends it. */
export function followClipboard(editor: Editor): () => void {
  const { clipboard, imports } = editor;
  const copy = (event: Event) => clipboard.copyEditorSelection(event as ClipboardEvent);
  return listenToWindow(editor, {
    copy,
    cut: copy,
    paste: (event) => clipboard.pasteIntoEditor(event as ClipboardEvent),
    'brindlarc-import-svg': (event) => imports.importSvgText((event as CustomEvent<{ text: string }>).detail.text),
    'brindlarc-import-files': (event) => imports.importFiles((event as CustomEvent<{ files: File[] }>).detail.files),
  });
}
