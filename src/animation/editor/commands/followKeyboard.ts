import { isModalOpen, keyName } from '#platform';
import type { Editor } from '../Editor';
import { listenToWindow } from '../listenToWindow';
import { pressKey, releaseKey } from './pressKey';

/** Lets the keyboard work everywhere in the window. The result ends that. */
export function followKeyboard(editor: Editor): () => void {
  /** The button or list that the pointer pressed last. It keeps the focus, although nobody moves that by keyboard. */
  let clicked: HTMLElement | null = null;
  const forgetSpace = () => void editor.view.releaseSpace();
  const stopKeys = listenToWindow(editor, {
    keydown: (event) => pressKey(editor, event as KeyboardEvent, event.target === clicked),
    keyup: (event) => releaseKey(editor, event as KeyboardEvent),
    blur: forgetSpace,
    visibilitychange: forgetSpace,
  });
  const stopClicks = listenToWindow(
    editor,
    {
      pointerdown({ target }) {
        clicked = target instanceof Element ? target.closest<HTMLElement>('button, select') : null;
      },
      click: () => clicked?.role === 'tab' && leave(clicked),
      change: ({ target }) => target instanceof HTMLSelectElement && target === clicked && leave(clicked),
      keydown(event) {
        if (keyName(event as KeyboardEvent) === 'tab') clicked = null;
      },
    },
    true,
  );
  return () => {
    stopKeys();
    stopClicks();
  };
}

/** Tabs and lists answer to letters, arrows and Home: whoever has just clicked one means the editor by them. */
function leave(control: HTMLElement): void {
  if (!isModalOpen()) control.blur();
}
