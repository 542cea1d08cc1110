import { clamp, isForInputMethod } from '#basics';
import { getNodeSpace } from '#design/scene';
import { copiedTextType } from './copiedText';
import type { TextEditing } from './createTextEditing';
import { handleTextKey } from './handleTextKey';
import { incomingText } from './incomingText';

const blinkMs = 530;

export interface TextInputOptions {
  /** Calls back when another text is edited, or none, and when the text or its caret has changed. */
  onEditingChange(listener: () => void): () => void;
  /** What the field is called for those who hear the page. */
  readonly label?: string;
  isEnabled?(): boolean;
}

/**
 * Lets people type into the text that is being edited: a field that nobody sees takes their keys for as long. It keeps what is typed in one go, since
 * keyboards replace letters that they have just written, and the text gets what changes there. Ends with the answer.
 */
export function bindCanvasTextInput(
  canvas: HTMLElement,
  editing: TextEditing,
  { onEditingChange, label = '', isEnabled = () => true }: TextInputOptions,
): () => void {
  const { host, textEditor, input } = editing;
  let field: HTMLTextAreaElement | null = null;
  let fieldOf: string | null = null;
  let blink: ReturnType<typeof setInterval> | undefined;
  /** What the field holds, which stands right before the caret. */
  let typed = '';
  /** The same before an input method began to write. */
  let typedBefore: string | null = null;
  /** The text, and what is selected in it, as the field has left them. */
  let placeLeft: readonly unknown[] = [];
  let isTaking = false;

  function resetBlink(): void {
    clearInterval(blink);
    textEditor.caretVisible = true;
    host.requestRepaint();
    placeField();
    blink = setInterval(() => {
      textEditor.caretVisible = !textEditor.caretVisible;
      host.requestRepaint();
    }, blinkMs);
  }

  /** Input methods open their windows at the field, so it goes with the caret. */
  function placeField(): void {
    const { node } = textEditor;
    const caret = textEditor.getCaretRect();
    if (!field || !node || !caret) return;
    const { x, y } = getNodeSpace(host.graph).toScreen(node, { x: caret.x, y: caret.y1 }, host.state);
    const { left, top, right, bottom } = canvas.getBoundingClientRect();
    field.style.left = `${clamp(left + x, left, right - 1)}px`;
    field.style.top = `${clamp(top + y, top, bottom - 1)}px`;
  }

  function removeField(): void {
    clearInterval(blink);
    const former = field;
    field = null;
    former?.remove();
    typed = '';
    typedBefore = null;
    input.finishComposition();
  }

  const place = () => [textEditor.text, ...textEditor.getRange()];

  /** What comes next has nothing to do with what was typed, not even for an input method that still composes it. */
  function beginAnew(): void {
    if (!field) return;
    const isComposing = typedBefore !== null;
    typedBefore = null;
    input.finishComposition();
    if (isComposing) {
      field.blur();
      field.focus({ preventScroll: true });
    }
    typed = '';
    field.value = '';
  }

  /** Writes into the text what has changed in the field, unless that is gone. */
  function take(target: HTMLTextAreaElement): void {
    const text = incomingText(target.value);
    if (text === typed || target !== field) return;
    const before = typedBefore ?? typed;
    typed = text;
    let same = 0;
    while (same < before.length && before[same] === text[same]) same++;
    isTaking = true;
    const write = typedBefore === null ? input.insertText : input.replaceComposedText;
    write(text.slice(same), before.length - same);
    isTaking = false;
    placeLeft = place();
    resetBlink();
  }

  function followEditing(): void {
    const wanted = isEnabled() ? host.state.editingTextId : null;
    if (wanted === fieldOf) {
      const isOpen = typed !== '' || typedBefore !== null;
      if (isOpen && !isTaking && place().some((part, k) => part !== placeLeft[k])) beginAnew();
      return;
    }
    fieldOf = wanted;
    removeField();
    if (wanted === null) return;
    field = createField(label);
    document.body.append(field);
    listen(field);
    field.focus({ preventScroll: true });
    resetBlink();
  }

  function listen(target: HTMLTextAreaElement): void {
    const beginComposing = () => {
      input.finishComposition();
      typedBefore = typed;
      placeLeft = place();
    };
    target.addEventListener('compositionstart', beginComposing);
    target.addEventListener('compositionend', () => {
      take(target);
      // What was selected comes back, and is replaced by what follows, without a pause in between.
      isTaking = true;
      if (typed === typedBefore) input.restoreComposition();
      isTaking = false;
      input.finishComposition();
      typedBefore = null;
      placeLeft = place();
      resetBlink();
    });
    target.addEventListener('input', (event: Event & Partial<Pick<InputEvent, 'isComposing' | 'inputType'>>) => {
      // Phones compose words anew that are there, and WebKit on Linux accented letters, without telling that this begins.
      if (event.isComposing && typedBefore === null) beginComposing();
      take(target);
      // Nobody corrects it, and it may be long.
      if (event.inputType === 'insertFromPaste') beginAnew();
    });
    target.addEventListener('paste', (event) => {
      const [text = '', looks = ''] = ['text/plain', copiedTextType].map((type) => event.clipboardData?.getData(type));
      const styled = editing.copiedLetters(text, looks);
      beginAnew();
      input.beginAnew();
      if (!styled) return;
      event.preventDefault();
      input.insertStyledText(styled);
      resetBlink();
    });
    // The field's own history would empty it, and leave the page waiting for the end of the word.
    target.addEventListener('beforeinput', (event) => {
      if (!event.inputType.startsWith('history')) return;
      event.preventDefault();
      beginAnew();
      if (event.inputType === 'historyUndo') host.undoAction();
      else host.redoAction();
      resetBlink();
    });
    // Some keyboards on the screen tell only this of a key that deletes. What stands in the field is deleted there.
    target.addEventListener('beforeinput', (event) => {
      const { selectionStart, selectionEnd } = target;
      const isForward = event.inputType === 'deleteContentForward';
      const isInField = selectionStart < selectionEnd || (!isForward && selectionEnd > 0);
      if (typedBefore !== null || isInField || !event.inputType.startsWith('deleteContent')) return;
      event.preventDefault();
      input.deleteText(isForward);
      resetBlink();
    });
    target.addEventListener('keydown', (event) => {
      // Keys that the canvas doesn't know may have moved the field's own caret. In a word that is composed it goes where it likes.
      if (typedBefore === null && target.selectionEnd < target.value.length) beginAnew();
      if (isForInputMethod(event)) return;
      if (!handleTextKey(event, editing)) return;
      event.preventDefault();
      event.stopPropagation();
      // The text itself is marked then, and the board needs no ring.
      if (host.state.editingTextId === null) canvas.focus({ preventScroll: true, focusVisible: false });
      else resetBlink();
    });
  }

  /** The press itself moves the caret. The canvas must not take the focus: some phones don't show their keyboard again. */
  const refocus = (event: Event) => {
    if (field) event.preventDefault();
    requestAnimationFrame(() => {
      field?.focus({ preventScroll: true });
      placeField();
    });
  };
  canvas.addEventListener('mousedown', refocus);
  const stopFollowing = onEditingChange(followEditing);
  followEditing();
  return () => {
    stopFollowing();
    canvas.removeEventListener('mousedown', refocus);
    removeField();
  };
}

function createField(label: string): HTMLTextAreaElement {
  const field = document.createElement('textarea');
  field.setAttribute('data-canvas-text-input', '');
  field.ariaLabel = label;
  field.tabIndex = -1;
  field.autocapitalize = 'off';
  field.spellcheck = false;
  Object.assign(field.style, {
    position: 'fixed',
    top: '0',
    left: '0',
    width: '1px',
    height: '1px',
    opacity: '0',
    pointerEvents: 'none',
    // Phones zoom in on fields with smaller letters.
    fontSize: '16px',
    // In lines as narrow as the field, a page of text would take long to lay out after each letter.
    whiteSpace: 'pre',
  });
  return field;
}
