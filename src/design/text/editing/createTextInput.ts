import { clamp } from '#basics';
import { changeStyles, type DesignNode, insertAlike, remapParagraphs, replaceInStyleRuns } from '#design/scene';
import { lastSignBefore } from '../measure/graphemes';
import type { TextEditCommands } from './createTextEditCommands';
import { incomingText } from './incomingText';
import type { TextEditingHost } from './TextEditingHost';
import { placeAfterEdit, type TextEditor } from './TextEditor';

type TypedText = Pick<DesignNode, 'text' | 'styleRuns' | 'textParagraphs'>;

/** A text from which something was deleted, and the styles with which that stood there. */
interface DeletedText {
  readonly left: Pick<DesignNode, 'text' | 'styleRuns'>;
  readonly styleRuns: DesignNode['styleRuns'];
  readonly start: number;
  readonly length: number;
}

/** What typing, pasting and input methods do to the text that is being edited. */
export function createTextInput(
  host: Pick<TextEditingHost, 'requestRender'>,
  editor: TextEditor,
  { updateTextEditNode, beginTyping }: Pick<TextEditCommands, 'updateTextEditNode' | 'beginTyping'>,
) {
  /** The text before an input method began to write, and what that replaces. */
  let composed: {
    readonly base: TypedText;
    readonly start: number;
    readonly end: number;
    readonly anchor: number;
    readonly goesOn: boolean;
  } | null = null;
  /** What was just typed, and the text with it. */
  let typed = { text: '', start: 0, end: 0 };
  /** Letters that come in the place of what was just deleted look like it. */
  let deleted: DeletedText | null = null;

  function write(typed: TypedText, caret: number, anchor: number | null = null): void {
    const { node } = editor;
    if (!node) return;
    updateTextEditNode(node.id, typed);
    editor.select(caret, anchor);
    host.requestRender();
  }

  /** Whether the next letter follows one that was just typed. It looks like that then, also at the edge of a style. */
  function isGoingOn(text: string): boolean {
    return typed.text === text && typed.start < typed.end && !editor.hasSelection() && editor.caretIndex === typed.end;
  }

  function replace(base: TypedText, start: number, end: number, inserted: string, goesOn: boolean): void {
    const letters = incomingText(inserted);
    const written = replaceText(base, start, end, letters, goesOn);
    const styleRuns =
      letters && deleted && isLeft(base) && start === end && start === deleted.start
        ? replaceInStyleRuns(deleted.styleRuns, start, deleted.length, letters.length)
        : written.styleRuns;
    const caret = start + letters.length;
    const isJoined = isLeft(base) && deleted && start <= deleted.start && deleted.start <= end;
    const before = (isJoined && deleted) || { styleRuns: base.styleRuns, length: 0 };
    typed = { text: written.text, start: goesOn ? Math.min(typed.start, start) : start, end: caret };
    write({ ...written, styleRuns }, caret);
    const { node } = editor;
    if (letters || start === end || !node) return;
    deleted = {
      left: { text: node.text, styleRuns: node.styleRuns },
      styleRuns: before.styleRuns,
      start,
      length: end - start + before.length,
    };
  }

  function deleteText(forward: boolean): void {
    const { node } = editor;
    if (!node) return;
    const caret = editor.caretIndex ?? 0;
    const other = forward ? editor.nextPlace(1) : lastSignBefore(node.text, caret);
    composed = null;
    beginTyping(editor.hasSelection());
    const [start, end] = editor.getSelectionRange() ?? [Math.min(caret, other), Math.max(caret, other)];
    if (start < end) replace(node, start, end, '', isGoingOn(node.text));
  }

  /** Whether nothing has happened to the text since. */
  function isLeft({ text, styleRuns }: TypedText): boolean {
    return deleted?.left.text === text && deleted.left.styleRuns === styleRuns;
  }

  return {
    /** In the place of the selection, and of so many of the letters before it that were just typed. */
    insertText(text: string, replaced = 0): void {
      const { node } = editor;
      if (!node) return;
      composed = null;
      beginTyping(editor.hasSelection());
      const [start, end] = editor.getRange();
      replace(node, start - replaced, end, text, isGoingOn(node.text));
    },

    /** Removes the selection, the next character as readers see it, or the last sign that was written. */
    deleteText,

    /** Removes the selection, too. The answer brings it back and selects it, unless somebody has typed on, whose next letter would replace it. */
    cutSelection(): () => void {
      const { node } = editor;
      const [start, end] = editor.getRange();
      if (!node) return () => {};
      const { id, text, styleRuns, textParagraphs } = node;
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
        const written = withStyledText(node, place, { text, styleRuns }, [start, end]);
        write(written, caret > place ? caret + end - start : caret);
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
        composed = { base, start, end, anchor, goesOn: isGoingOn(before) };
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

/** What lands inside a style takes it, and so does what replaces it or goes on in it; what else lands at its edge looks like the text as a whole. */
function replaceText(base: TypedText, start: number, end: number, inserted: string, goesOn: boolean): TypedText {
  const text = base.text.slice(0, start) + inserted + base.text.slice(end);
  return {
    text,
    styleRuns:
      goesOn && start === end
        ? insertAlike(base.styleRuns, start, inserted.length, start - 1)
        : replaceInStyleRuns(base.styleRuns, start, end - start, inserted.length),
    textParagraphs: remapParagraphs(base.textParagraphs, base.text, text),
  };
}

/** Puts a part of another text into one, in its own styles. */
function withStyledText(
  base: TypedText,
  place: number,
  source: Pick<TypedText, 'text' | 'styleRuns'>,
  [start, end]: readonly [number, number],
): TypedText {
  const written = replaceText(base, place, place, source.text.slice(start, end), false);
  const textLength = written.text.length;
  const plain = changeStyles(written.styleRuns, { start: place, end: place + end - start, textLength }, () => ({}));
  const styleRuns = source.styleRuns.reduce((runs, run) => {
    const [from, to] = [run.start, run.start + run.length].map((each) => place + clamp(each, start, end) - start);
    return changeStyles(runs, { start: from, end: to, textLength }, (style) => ({ ...style, ...run.style }));
  }, plain);
  return { ...written, styleRuns };
}
