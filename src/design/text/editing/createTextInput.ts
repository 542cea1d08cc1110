import { lastSignBefore } from '../measure/graphemes';
import type { TextEditCommands } from './createTextEditCommands';
import { createWriter } from './createWriter';
import { putStyledText, type StyledText, takeStyledText, type WrittenText } from './StyledText';
import type { TextEditingHost } from './TextEditingHost';
import { placeAfterEdit, type TextEditor } from './TextEditor';

/** What typing, pasting and input methods do to the text that is being edited. */
export function createTextInput(
  host: Pick<TextEditingHost, 'requestRender'>,
  editor: TextEditor,
  { updateTextEditNode, beginTyping }: Pick<TextEditCommands, 'updateTextEditNode' | 'beginTyping'>,
) {
  const writer = createWriter();
  /** The text before an input method began to write, and what that replaces. */
  let composed: {
    readonly base: WrittenText;
    readonly start: number;
    readonly end: number;
    readonly anchor: number;
    readonly goesOn: boolean;
  } | null = null;

  function write(written: WrittenText, caret: number, anchor: number | null = null): void {
    const { node } = editor;
    if (!node) return;
    updateTextEditNode(node.id, written);
    editor.select(caret, anchor);
    host.requestRender();
  }

  /** The caret goes behind what was written. */
  function replace(base: WrittenText, start: number, end: number, inserted: string, goesOn?: boolean): void {
    const written = writer.write(base, [start, end], inserted, goesOn);
    write(written, written.text.length - base.text.length + end);
  }

  function deleteText(forward: boolean): void {
    const { node } = editor;
    if (!node) return;
    const caret = editor.caretIndex ?? 0;
    const other = forward ? editor.nextPlace(1) : lastSignBefore(node.text, caret);
    composed = null;
    beginTyping(editor.hasSelection());
    const [start, end] = editor.getSelectionRange() ?? [Math.min(caret, other), Math.max(caret, other)];
    if (start < end) replace(node, start, end, '');
  }

  return {
    beginAnew: writer.beginAnew,

    /** In the place of the selection, and of so many of the letters before it that were just typed. */
    insertText(text: string, replaced = 0): void {
      const { node } = editor;
      if (!node) return;
      composed = null;
      beginTyping(editor.hasSelection());
      const [start, end] = editor.getRange();
      replace(node, start - replaced, end, text);
    },

    /** The same for letters that bring their looks along. */
    insertStyledText(styled: StyledText): void {
      const { node } = editor;
      if (!node) return;
      composed = null;
      beginTyping(editor.hasSelection());
      const [start, end] = editor.getRange();
      write(writer.put(node, [start, end], styled), start + styled.text.length);
    },

    /** Removes the selection, the next character as readers see it, or the last sign that was written. */
    deleteText,

    /** Removes the selection, too. The answer brings it back and selects it, unless somebody has typed on, whose next letter would replace it. */
    cutSelection(): () => void {
      const { node } = editor;
      const [start, end] = editor.getRange();
      if (!node) return () => {};
      const { id, text, styleRuns, textParagraphs } = node;
      const taken = takeStyledText(node, start, end);
      deleteText(false);
      const left = node.text;
      return () => {
        if (editor.nodeId !== id) return;
        composed = null;
        if (node.text === left) {
          write({ text, styleRuns, textParagraphs }, end, start);
          return;
        }
        const place = placeAfterEdit(left, start, node.text);
        const caret = editor.caretIndex ?? 0;
        write(putStyledText(node, [place, place], taken), caret > place ? caret + end - start : caret);
      };
    },

    /** Shows what an input method has written so far, also in the place of so many letters before it. */
    replaceComposedText(text: string, replaced = 0): void {
      const { node } = editor;
      if (!node) return;
      if (!composed) {
        beginTyping(editor.hasSelection());
        const [start, end] = editor.getRange();
        const { text: before, styleRuns, textParagraphs } = node;
        const anchor = editor.caretIndex === start ? end : start;
        const base = { text: before, styleRuns, textParagraphs };
        composed = { base, start, end, anchor, goesOn: writer.isGoingOn(before, end) };
      }
      replace(composed.base, composed.start - replaced, composed.end, text, composed.goesOn);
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
