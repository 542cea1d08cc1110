import type { KeyPress } from '#platform';
import type { AnimationEditorState } from '../AnimationEditorState';
import type { Editor } from '../Editor';

/** Something that the command palette and a key press can do. */
export interface EditorCommand {
  id: string;
  /** A source text. */
  label: string;
  /** Such as "Mod+Shift+D"; letters mean places on the keyboard. */
  shortcut?: string;
  /** Other keys that do the same. */
  alsoOn?: readonly string[];
  /** More of them on Apple's devices. */
  alsoOnApple?: readonly string[];
  /** Signs that do the same wherever the keyboard has them, such as "Mod++". */
  alsoOnSign?: readonly string[];
  /** Its keys also work while something is in the user's hand, or while a text is typed. */
  worksDuring?: readonly ('edits' | 'typing')[];
  /** More words to find it by, in any language. */
  keywords: string;
  /** Whether it can do anything now. It always can when this is absent. */
  isUsable?(state: AnimationEditorState): boolean;
  /** The palette only shows its keys. */
  isForKeysOnly?: boolean;
  run(editor: Editor, press?: KeyPress): unknown;
}
