import { keyName } from '#basics';
import { isHeldDelete, keepFromHistory, listen } from '#platform';
import type { Editor } from '../Editor';
import { pressKey, releaseKey } from './pressKey';

/** Lets the keyboard work everywhere in the window. The result ends that. */
export function followKeyboard(editor: Editor): () => void {
  /** The button or list that has the focus from the pointer, or from a dialog that was worked by pointer. Nobody moves it there by keyboard. */
  let clicked: HTMLElement | null = null;
  let isByPointer = false;
  const forgetSpace = () => void editor.view.releaseSpace();
  const stopKeys = listen(editor.services.events, {
    keydown(event) {
      pressKey(editor, event, event.target === clicked);
      keepFromHistory(event);
    },
    keyup: (event) => releaseKey(editor, event),
    blur: forgetSpace,
    visibilitychange: forgetSpace,
  });
  const stopClicks = listen(
    editor.services.events,
    {
      pointerdown({ target }) {
        isByPointer = true;
        clicked = controlAt(target);
      },
      focusin({ target }) {
        if (isByPointer) clicked = controlAt(target);
      },
      click() {
        // A list would close again; it is left once something is chosen there.
        if (clicked instanceof HTMLSelectElement) return;
        if (clicked?.closest('[role="tab"], [role="toolbar"]')) leave(editor, clicked);
      },
      change: ({ target }) => target instanceof HTMLSelectElement && target === clicked && leave(editor, clicked),
      keydown(event) {
        if (isHeldDelete(event)) {
          event.preventDefault();
          event.stopImmediatePropagation();
        }
        if (!focusKeys.has(keyName(event))) return;
        isByPointer = false;
        if (keyName(event) === 'tab') clicked = null;
      },
    },
    true,
  );
  return () => {
    stopKeys();
    stopClicks();
  };
}

/** Keys that move the focus: Tab everywhere, the others in bars and menus. */
const focusKeys = new Set(['tab', 'arrowleft', 'arrowright', 'arrowup', 'arrowdown', 'home', 'end']);

/** None within an open menu, which keeps the focus and so the keys that work it. */
function controlAt(target: EventTarget | null): HTMLElement | null {
  if (!(target instanceof Element) || target.closest('[role="menu"]')) return null;
  const pressed = target.closest<HTMLElement>('button, select, input, label, summary');
  return pressed instanceof HTMLLabelElement ? pressed.control : pressed;
}

/** Tabs, toolbars and lists answer to letters, arrows and Home: whoever has just clicked one means the editor by them. */
function leave({ screen }: Editor, control: HTMLElement): void {
  if (!screen.isCovered()) control.blur();
}
