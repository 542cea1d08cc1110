/*
 * Connects the window's keyboard events to the editor through two sets of listeners. The capturing
 * set runs first, notes the press and may stop it; the other then hands what is left to pressKey
 * and releaseKey.
 */
import { isHeldDelete, keepFromHistory, leaveClicked, listen } from '#platform';
import type { Editor } from '../Editor';
import { pressKey, releaseKey } from './pressKey';

/** Lets the keyboard work everywhere in the window. The result ends that. */
export function followKeyboard(editor: Editor): () => void {
  const { events } = editor.services;
  // Once the window loses the focus or is hidden, the keyup of Space may not arrive, so Space is
  // let go here.
  const forgetSpace = () => void editor.view.releaseSpace();
  const endings = [
    listen(events, {
      keydown(event) {
        pressKey(editor, event);
        keepFromHistory(event);
      },
      keyup: (event) => releaseKey(editor, event),
      blur: forgetSpace,
      visibilitychange: forgetSpace,
    }),
    listen(
      events,
      {
        keydown(event) {
          editor.document.notePress(event);
          // Stopped this early, a repeating delete reaches neither a control on the page nor
          // pressKey.
          if (isHeldDelete(event)) {
            event.preventDefault();
            event.stopImmediatePropagation();
          } else if (!editor.screen.isCovered()) leaveClicked(event);
        },
        pointerup: (event) => editor.document.notePress(event),
      },
      true,
    ),
  ];
  return () => {
    for (const end of endings) end();
  };
}
