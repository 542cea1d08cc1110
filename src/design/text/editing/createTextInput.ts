import { type DesignNode, insertIntoStyleRuns, remapParagraphs, removeFromStyleRuns } from '#design/scene';
import type { TextEditCommands } from './createTextEditCommands';
import { incomingText } from './incomingText';
import type { TextEditingHost } from './TextEditingHost';
import type { TextEditor } from './TextEditor';

type TypedText = Pick<DesignNode, 'text' | 'styleRuns' | 'textParagraphs'>;

/** What typing, pasting and input methods do to the text that is being edited. */
export function createTextInput(
  host: Pick<TextEditingHost, 'requestRender'>,
  editor: TextEditor,
  { updateTextEditNode }: Pick<TextEditCommands, 'updateTextEditNode'>,
) {
  /** The text before an input method began to write, and what that replaces. */
  let composed: {
    readonly base: TypedText;
    readonly start: number;
    readonly end: number;
    readonly anchor: number;
  } | null = null;

  function write(typed: TypedText, caret: number, anchor: number | null = null): void {
    const { node } = editor;
    if (!node) return;
    updateTextEditNode(node.id, typed);
    editor.select(caret, anchor);
    host.requestRender();
  }

  function replace(base: TypedText, start: number, end: number, inserted: string): void {
    const text = incomingText(inserted);
    write(replaceText(base, start, end, text), start + text.length);
  }

  function deleteText(forward: boolean): void {
    const { node } = editor;
    if (!node) return;
    const caret = editor.caretIndex ?? 0;
    const other = editor.nextPlace(forward ? 1 : -1);
    const [start, end] = editor.getSelectionRange() ?? [Math.min(caret, other), Math.max(caret, other)];
    if (start < end) replace(node, start, end, '');
  }

  return {
    insertText(text: string): void {
      const { node } = editor;
      if (node) replace(node, ...editor.getRange(), text);
    },

    /** Removes the selection, or the next or last character as readers see it. */
    deleteText,

    /** Shows what an input method has written so far. */
    replaceComposedText(text: string): void {
      const { node } = editor;
      if (!node) return;
      if (!composed) {
        const [start, end] = editor.getRange();
        const { text: before, styleRuns, textParagraphs } = node;
        const anchor = editor.caretIndex === start ? end : start;
        composed = { base: { text: before, styleRuns, textParagraphs }, start, end, anchor };
      }
      replace(composed.base, composed.start, composed.end, text);
    },

    /** Takes back what the input method wrote. */
    restoreComposition(): void {
      if (composed) {
        const { base, start, end, anchor } = composed;
        write(base, anchor === start ? end : start, anchor);
      }
      composed = null;
    },

    finishComposition(): void {
      composed = null;
    },
  };
}

/** What lands inside a style takes it; what lands at its edge looks like the text as a whole. */
function replaceText(base: TypedText, start: number, end: number, inserted: string): TypedText {
  const text = base.text.slice(0, start) + inserted + base.text.slice(end);
  return {
    text,
    styleRuns: insertIntoStyleRuns(removeFromStyleRuns(base.styleRuns, start, end - start), start, inserted.length),
    textParagraphs: remapParagraphs(base.textParagraphs, base.text, text),
  };
}
