import { listen } from '#platform';
import type { Editor } from '../Editor';
import { expectNewerCopy } from './ownCopy';

/** Answers the window's copying and pasting, and takes the files that people open in the host while the editor is there. The result ends it. */
export function followClipboard(editor: Editor): () => void {
  const { clipboard, imports } = editor;
  const copy = (event: ClipboardEvent) => {
    expectNewerCopy();
    clipboard.copyEditorSelection(event);
  };
  return listen(editor.services.events, {
    copy,
    cut: copy,
    blur: expectNewerCopy,
    paste: (event) => clipboard.pasteIntoEditor(event),
    'brindlarc-import-svg': (event) => imports.importSvgText(event.detail.text),
    'brindlarc-import-files': (event) => imports.importFiles(event.detail.files),
  });
}
