import type { CopiedKey } from '../EditorState';

export interface ClipboardOperations {
  copyEditorSelection(event: ClipboardEvent): void;
  pasteIntoEditor(event: ClipboardEvent): Promise<void>;
  /** For menus and commands, which have no clipboard event of their own. */
  runClipboardCommand(command: 'copy' | 'cut' | 'paste'): Promise<void>;
  /** Puts a key that is copied from a menu on the system's clipboard too. */
  copyKeyText(copied: CopiedKey): Promise<void>;
}
