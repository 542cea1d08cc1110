import { getParagraph, paragraphIndexAt } from '#design/scene';
import type { TextEditing } from './createTextEditing';
import type { TextEditor } from './TextEditor';

export type TextKey = Pick<KeyboardEvent, 'code' | 'key' | 'shiftKey' | 'altKey' | 'metaKey' | 'ctrlKey'>;

/** Does what a key means while a text is edited. Answers false for those that the browser handles, such as letters. */
export function handleTextKey(event: TextKey, editing: TextEditing): boolean {
  const { node } = editing.textEditor;
  // Keyboards on the screen send no code.
  const action = node && actions[event.code || event.key];
  if (!node || !action) return false;
  return action(editing, event) !== false;
}

type TextAction = (editing: TextEditing, event: TextKey) => unknown;

const isMod = ({ metaKey, ctrlKey }: TextKey) => metaKey || ctrlKey;

/** With the command key to the edge of the line, with Alt by words. */
const move =
  (plain: (editor: TextEditor, extend: boolean) => void, byWord = plain, toEdge = plain): TextAction =>
  ({ textEditor, host }, event) => {
    const moveCaret = isMod(event) ? toEdge : event.altKey ? byWord : plain;
    moveCaret(textEditor, event.shiftKey);
    host.textSelectionChanged();
  };

const toLineStart = (editor: TextEditor, extend: boolean) => editor.moveToLineStart(extend);
const toLineEnd = (editor: TextEditor, extend: boolean) => editor.moveToLineEnd(extend);

const remove =
  (forward: boolean): TextAction =>
  ({ textEditor, input }, event) => {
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
  const isEmpty =
    start === end && (start === 0 || node.text[start - 1] === '\n') && /^(?:\n|$)/.test(node.text.slice(start));
  if (listType === 'NONE' || !isEmpty) input.insertText('\n');
  else if (indentation > 1) styling.changeIndentation(node, -1);
  else styling.setListType(node, 'NONE');
}

const actions: Readonly<Record<string, TextAction | undefined>> = {
  Escape: ({ leaveText }) => leaveText(),
  Enter: breakLine,
  NumpadEnter: breakLine,
  Tab: ({ textEditor, styling }, event) =>
    !isMod(event) && textEditor.node ? styling.changeIndentation(textEditor.node, event.shiftKey ? -1 : 1) : false,
  Backspace: remove(false),
  Delete: remove(true),
  ArrowLeft: move(
    (editor, extend) => editor.moveLeft(extend),
    (editor, extend) => editor.moveWordLeft(extend),
    toLineStart,
  ),
  ArrowRight: move(
    (editor, extend) => editor.moveRight(extend),
    (editor, extend) => editor.moveWordRight(extend),
    toLineEnd,
  ),
  ArrowUp: move((editor, extend) => editor.moveUp(extend)),
  ArrowDown: move((editor, extend) => editor.moveDown(extend)),
  Home: move(toLineStart, toLineStart, (editor, extend) => editor.moveToTextStart(extend)),
  End: move(toLineEnd, toLineEnd, (editor, extend) => editor.moveToTextEnd(extend)),
  KeyA: command(({ textEditor, host }) => {
    textEditor.selectAll();
    host.textSelectionChanged();
  }),
  KeyC: command(({ copy }) => void copy()),
  KeyX: command(({ cut }) => void cut()),
  KeyB: styled(({ styling }, node) => styling.toggleBold(node)),
  KeyI: styled(({ styling }, node) => styling.toggleItalic(node)),
  KeyU: styled(({ styling }, node) => styling.toggleUnderline(node)),
  KeyZ: ({ host }, event) => {
    if (!isMod(event) || event.altKey) return false;
    return event.shiftKey ? host.redoAction() : host.undoAction();
  },
  Digit7: listed('ORDERED'),
  Digit8: listed('UNORDERED'),
};
