/*
 * Maps a key press to an action on the edited text. The name of the key picks an entry from one
 * table, whose actions are put together by small builders that look at the modifier keys. An
 * action that answers false leaves the key to the browser; any other answer, also none, means that
 * it was handled. The actions keep no state and work through the editor, the input, the styling
 * and the host that `editing` holds.
 */
import { isApplePlatform, keyName } from '#basics';
import { getParagraph, paragraphIndexAt } from '#design/scene';
import type { KeyPress } from '#platform';
import type { TextEditing } from './createTextEditing';
import type { TextEditor } from './TextEditor';

/** Does what a key means while a text is edited. Answers false for those that the browser handles, such as letters. */
export function handleTextKey(event: KeyPress, editing: TextEditing): boolean {
  const { node } = editing.textEditor;
  const action = node && actions[keyName(event)];
  if (!node || !action) return false;
  // Compared with false itself, since most actions return nothing and would otherwise count as not
  // handled.
  return action(editing, event) !== false;
}

type TextAction = (editing: TextEditing, event: KeyPress) => unknown;

/**
 * Either key will do on every platform; only `onApple` tells them apart.
 */
const isMod = ({ metaKey, ctrlKey }: KeyPress) => metaKey || ctrlKey;

/** With the command key to the edge of the line, with Alt by words. */
const move =
  (plain: (editor: TextEditor, extend: boolean) => void, byWord = plain, toEdge = plain): TextAction =>
  ({ textEditor, host }, event) => {
    // The command key wins over Alt. A way that wasn't given falls back to `plain`, so Alt with
    // Home still goes to the start of the line.
    const moveCaret = isMod(event) ? toEdge : event.altKey ? byWord : plain;
    moveCaret(textEditor, event.shiftKey);
    host.textSelectionChanged();
  };

/** On a Mac, this key means something else together with that one. */
const onApple =
  (held: 'metaKey' | 'ctrlKey', there: TextAction, elsewhere?: TextAction): TextAction =>
  (editing, event) => {
    // The held key is still in the event, so `move` takes it for the command key and picks
    // `toEdge`. That is why the Apple moves are given one way only, which then stands for all
    // three.
    const action = event[held] && isApplePlatform() ? there : elsewhere;
    return action ? action(editing, event) : false;
  };

/** Arrows go left and right; all other keys follow the order of reading. */
const toLineStart = (editor: TextEditor, extend: boolean) => editor.moveToLineEdge('start', extend);
const toLineEnd = (editor: TextEditor, extend: boolean) => editor.moveToLineEdge('end', extend);
const toTextStart = (editor: TextEditor, extend: boolean) => editor.moveToTextStart(extend);
const toTextEnd = (editor: TextEditor, extend: boolean) => editor.moveToTextEnd(extend);

const remove =
  (forward: boolean): TextAction =>
  ({ textEditor, input }, event) => {
    // With a selection the modifiers mean nothing. Without one, the caret first selects up to the
    // edge of the line or word, and `deleteText` removes that. It then counts as writing over
    // something, so what was typed before becomes a step of its own.
    if (!textEditor.hasSelection()) {
      if (isMod(event)) (forward ? toLineEnd : toLineStart)(textEditor, true);
      else if (event.altKey && forward) textEditor.moveWordRight(true);
      else if (event.altKey) textEditor.moveWordLeft(true);
    }
    input.deleteText(forward);
  };

/** With the command key alone, or with Shift, too. */
const command =
  (run: TextAction, withShift = false): TextAction =>
  (editing, event) =>
    isMod(event) && event.shiftKey === withShift && !event.altKey ? run(editing, event) : false;

/**
 * The style functions return nothing, so the key is handled even where the font has no such face.
 * Without the command key the answer is false, and the letter is typed.
 */
const styled = (style: (editing: TextEditing, node: NonNullable<TextEditor['node']>) => void): TextAction =>
  command((editing) => editing.textEditor.node && style(editing, editing.textEditor.node));

const listed = (type: 'ORDERED' | 'UNORDERED'): TextAction =>
  command(({ textEditor, styling }) => textEditor.node && styling.toggleListType(textEditor.node, type), true);

/** In an empty list item it leads one level out, and at last out of the list. */
function breakLine({ textEditor, input, styling }: TextEditing): void {
  const { node } = textEditor;
  if (!node) return;
  const [start, end] = textEditor.getRange();
  const { listType, indentation } = getParagraph(node.textParagraphs, paragraphIndexAt(node.text, start));
  // Empty means a caret between two line ends, or the ends of the text: in "a\n\nb" the caret at 2
  // has a line end on both sides.
  const isEmpty =
    start === end && (start === 0 || node.text[start - 1] === '\n') && /^(?:\n|$)/.test(node.text.slice(start));
  // In an empty item at level 2, the first Enter leads to level 1, the second ends the list, and
  // the third writes a new line.
  if (listType === 'NONE' || !isEmpty) input.insertText('\n');
  else if (indentation > 1) styling.changeIndentation(node, -1);
  else styling.setListType(node, 'NONE');
}

const actions: Readonly<Record<string, TextAction | undefined>> = {
  // `void` hides the answer of `finishText`: Escape stays handled even when the text is refused
  // and typing goes on.
  escape: ({ finishText }) => void finishText(),
  enter: breakLine,
  // Outside a list `changeIndentation` answers false, and so the browser gets the Tab.
  tab: ({ textEditor, styling }, event) =>
    !isMod(event) && textEditor.node ? styling.changeIndentation(textEditor.node, event.shiftKey ? -1 : 1) : false,
  backspace: remove(false),
  delete: remove(true),
  arrowleft: move(
    (editor, extend) => editor.moveLeft(extend),
    (editor, extend) => editor.moveWordLeft(extend),
    (editor, extend) => editor.moveToLineStart(extend),
  ),
  arrowright: move(
    (editor, extend) => editor.moveRight(extend),
    (editor, extend) => editor.moveWordRight(extend),
    (editor, extend) => editor.moveToLineEnd(extend),
  ),
  arrowup: onApple(
    'metaKey',
    move(toTextStart),
    move((editor, extend) => editor.moveUp(extend)),
  ),
  arrowdown: onApple(
    'metaKey',
    move(toTextEnd),
    move((editor, extend) => editor.moveDown(extend)),
  ),
  home: move(toLineStart, toLineStart, toTextStart),
  end: move(toLineEnd, toLineEnd, toTextEnd),
  a: onApple(
    'ctrlKey',
    move(toLineStart),
    command(({ textEditor, host }) => {
      textEditor.selectAll();
      host.textSelectionChanged();
    }),
  ),
  e: onApple('ctrlKey', move(toLineEnd)),
  c: command(({ copy }) => void copy()),
  x: command(({ cut }) => void cut()),
  b: styled(({ styling }, node) => styling.toggleBold(node)),
  i: styled(({ styling }, node) => styling.toggleItalic(node)),
  u: styled(({ styling }, node) => styling.toggleUnderline(node)),
  z: (editing, event) => {
    // Shift chooses between the two here, so it is also passed on as `withShift`; a fixed value
    // would shut out undo or redo.
    const takeStep = ({ host }: TextEditing) => (event.shiftKey ? host.redoAction() : host.undoAction());
    return command(takeStep, event.shiftKey)(editing, event);
  },
  y: command(({ host }) => host.redoAction()),
  7: listed('ORDERED'),
  8: listed('UNORDERED'),
};
