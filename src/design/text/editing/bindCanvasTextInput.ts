import { clamp, isForInputMethod } from '#basics';
import { getNodeSpace } from '#design/scene';
import type { TextEditing } from './createTextEditing';
import { handleTextKey } from './handleTextKey';

/** Letters that an input method has sent already come again as input in some browsers. */
const echoMs = 250;
const blinkMs = 530;

export interface TextInputOptions {
  /** Calls back when another text is edited, or none. */
  onEditingChange(listener: () => void): () => void;
  /** What the field is called for those who hear the page. */
  readonly label?: string;
  isEnabled?(): boolean;
}

/** Lets people type into the text that is being edited: a field that nobody sees takes their keys for as long. Ends with the answer. */
export function bindCanvasTextInput(
  canvas: HTMLElement,
  editing: TextEditing,
  { onEditingChange, label = '', isEnabled = () => true }: TextInputOptions,
): () => void {
  const { host, textEditor, input } = editing;
  let field: HTMLTextAreaElement | null = null;
  let fieldOf: string | null = null;
  let blink: ReturnType<typeof setInterval> | undefined;
  let isComposing = false;
  let echo = { text: '', until: 0 };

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
    field?.remove();
    field = null;
    isComposing = false;
    echo = { text: '', until: 0 };
    input.finishComposition();
  }

  function followEditing(): void {
    const wanted = isEnabled() ? host.state.editingTextId : null;
    if (wanted === fieldOf) return;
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
    let hasTakenAll = false;
    const take = (event: Event) => {
      const data = 'data' in event && typeof event.data === 'string' ? event.data : '';
      const text = target.value || (hasTakenAll ? '' : data);
      // Chromium tells of several lines one by one, though the field has had all of them since the first.
      if (target.value) {
        hasTakenAll = true;
        setTimeout(() => (hasTakenAll = false));
      }
      target.value = '';
      return text;
    };
    target.addEventListener('compositionstart', () => {
      isComposing = true;
      input.finishComposition();
      echo = { text: '', until: 0 };
    });
    target.addEventListener('compositionupdate', ({ data }) => {
      if (isComposing) input.replaceComposedText(data);
      resetBlink();
    });
    target.addEventListener('compositionend', (event) => {
      isComposing = false;
      const text = take(event);
      if (text) input.replaceComposedText(text);
      else input.restoreComposition();
      input.finishComposition();
      echo = { text, until: event.timeStamp + echoMs };
      resetBlink();
    });
    target.addEventListener('input', (event: Event & Partial<Pick<InputEvent, 'isComposing'>>) => {
      if (isComposing) return;
      const text = take(event);
      // WebKit on Linux sends an accented letter while it is composed, without having told that this began, and once more at the end.
      if (event.isComposing) {
        if (text) input.replaceComposedText(text);
        echo = { text, until: event.timeStamp + echoMs };
        resetBlink();
        return;
      }
      const isEcho = text === echo.text && event.timeStamp < echo.until;
      echo = { text: '', until: 0 };
      if (!text || isEcho) return;
      input.insertText(text);
      resetBlink();
    });
    // The field's own history would empty it, and leave the page waiting for the end of the word.
    target.addEventListener('beforeinput', (event) => {
      if (!event.inputType.startsWith('history')) return;
      event.preventDefault();
      // Ends the word that is still being composed.
      target.blur();
      target.focus({ preventScroll: true });
      if (event.inputType === 'historyUndo') host.undoAction();
      else host.redoAction();
      resetBlink();
    });
    // Some keyboards on the screen tell only this of a key that deletes.
    target.addEventListener('beforeinput', (event) => {
      if (isComposing || !event.inputType.startsWith('deleteContent')) return;
      event.preventDefault();
      input.deleteText(event.inputType === 'deleteContentForward');
      resetBlink();
    });
    target.addEventListener('keydown', (event) => {
      if (isComposing || isForInputMethod(event) || !handleTextKey(event, editing)) return;
      event.preventDefault();
      event.stopPropagation();
      if (host.state.editingTextId === null) canvas.focus({ preventScroll: true });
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
  });
  return field;
}
