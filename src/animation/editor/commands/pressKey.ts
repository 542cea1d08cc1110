import { hidesKeyups, isForInputMethod, keyName } from '#basics';
import { hasCommandModifier, isKeyOfText, isTextEntryTarget, isWalking, keepFromBrowser } from '#platform';
import type { Editor } from '../Editor';
import { pressDuringEdit } from './pressDuringEdit';

/** Does what a key means in the editor, unless it belongs to a text, a control that was reached by keyboard, a dialog or to whatever is being dragged. */
export function pressKey(editor: Editor, event: KeyboardEvent): void {
  const { state, commands } = editor;
  if (state.closing || event.defaultPrevented || isForInputMethod(event)) return;
  const isTyping = isKeyOfText(event) || isKeyOfText(event, document.activeElement);
  const command = commands.forKey(event);
  // Without Ctrl or Command a key writes: Shift+0 is a bracket.
  const worksNow =
    command?.worksDuring?.includes(isTyping ? 'typing' : 'edits') && (!isTyping || hasCommandModifier(event));
  // The browser would save its page, also over a dialog.
  if (command?.id === 'save') event.preventDefault();
  // The palette would take the place of an open dialog, and what is being done there would be lost.
  if (command && worksNow && !editor.screen.isCovered()) {
    command.run(editor, event);
    event.preventDefault();
  } else if (isTyping) {
    if (command) keepFromBrowser(event);
  } else if (!pressDuringEdit(editor, event) && !editor.screen.isCovered()) pressShortcut(editor, event);
}

function pressShortcut(editor: Editor, event: KeyboardEvent): void {
  const key = keyName(event);
  if (key === 'escape') {
    stepBack(editor, event);
    return;
  }
  if (isInMenu(event.target) || isForSlider(event) || (isWalking() && isForControl(event))) return;
  // The page's own copy, cut and paste events carry what lies on the clipboard.
  if (hasCommandModifier(event) && ['c', 'x', 'v'].includes(key)) return;
  if (key === 'enter' && editor.state.penPoints.length > 1) {
    editor.canvas.finishPenPath(false);
    event.preventDefault();
    return;
  }
  const command = editor.commands.forKey(event);
  if (!command) return;
  // Also when there is nothing to do, since the browser has its own use for many of these keys.
  event.preventDefault();
  if (command.id === 'play-pause') editor.view.holdSpace();
  else if (command.isUsable?.(editor.state) !== false) command.run(editor, event);
  // The next key is for the layers, and no longer for an effect that was clicked before.
  if (command.id === 'select-all' && event.target instanceof HTMLElement) event.target.blur();
}

/** Closes what lies nearest: a panel, then the choice of several layers, then whatever is being drawn. */
function stepBack(editor: Editor, event: KeyboardEvent): void {
  if (editor.screen.closePanel()) return;
  if (editor.state.selectedLayerIds) editor.store.setState({ selectedLayerIds: null });
  else editor.commands.forKey(event)?.run(editor);
}

/** When the space bar was only tapped, playback starts or stops. */
export function releaseKey(
  { view, playback, screen, document: { isGestureOpen } }: Editor,
  event: KeyboardEvent,
): void {
  // Firefox would open its menu, which moves the page under what is being dragged and takes the next key.
  if (event.key === 'Alt') event.preventDefault();
  // Nobody knows when it was let go, so it was no tap.
  if (hidesKeyups(event)) view.releaseSpace();
  if (keyName(event) !== 'space' || !view.releaseSpace()) return;
  // Some browsers press the focused button only now.
  event.preventDefault();
  if (!isTextEntryTarget(event.target) && !isGestureOpen() && !screen.isCovered()) playback.togglePlayback();
}

/** Presses the control that has the focus, or goes through a list. */
function isForControl(event: KeyboardEvent): boolean {
  const key = keyName(event);
  if (key === 'enter' || key === 'space') return isPressable(event.target);
  return event.target instanceof HTMLSelectElement && !hasCommandModifier(event);
}

/** Moves the slider that has the focus, also from a click. */
function isForSlider(event: KeyboardEvent): boolean {
  const { target, altKey } = event;
  const isSlider = target instanceof HTMLInputElement && target.type === 'range';
  return isSlider && sliderKeys.has(keyName(event)) && !altKey && !hasCommandModifier(event);
}

/** Keys that move a slider that has the focus, and nothing else. */
const sliderKeys = new Set(['arrowleft', 'arrowright', 'arrowup', 'arrowdown', 'home', 'end', 'pageup', 'pagedown']);

/** Open menus keep the focus and all keys: nobody looks at the layers beneath. */
function isInMenu(target: EventTarget | null): boolean {
  return target instanceof Element && target.closest('[role="menu"]') !== null;
}

function isPressable(target: EventTarget | null): boolean {
  return target instanceof Element && target.closest('button, summary, a[href], input, select') !== null;
}
