import type { Editor } from '../Editor';
import { listenToWindow } from '../listenToWindow';
import { pressKey, releaseKey } from './pressKey';

/** Lets the keyboard work everywhere in the window. The result ends that. */
export function followKeyboard(editor: Editor): () => void {
  const forgetSpace = () => void editor.view.releaseSpace();
  return listenToWindow(editor, {
    keydown: (event) => pressKey(editor, event as KeyboardEvent),
    keyup: (event) => releaseKey(editor, event as KeyboardEvent),
    blur: forgetSpace,
    visibilitychange: forgetSpace,
  });
}
