import { isForInputMethod } from '#basics';
import { isOnCanvas } from '#design/canvas';
import type { Editor } from '#design/editor';
import {
  hasCommandModifier,
  isCommandPaletteKey,
  isKeyOfText,
  isModalOpen,
  isNoControl,
  isPastedText,
  isShortcutHelpKey,
  isTextEntryTarget,
  isWalking,
  keepFromBrowser,
  pressedShortcut,
  translate,
} from '#platform';
import { contentsOfPaste } from '../files/designClipboard';
import type { DesignShell } from '../shell/createDesignShell';
import type { DesignCommand } from './DesignCommand';
import { type DesignCommandId, designCommands, layerKeys } from './designCommands';
import { hasLayers } from './viewCommands';

const byKey = new Map(
  designCommands.flatMap((command) => (command.keys ?? []).map((key) => [key.toLowerCase(), command] as const)),
);

/** Only where the canvas has the focus: elsewhere they press buttons and go on to the next control. */
const canvasKeys: ReadonlySet<string> = new Set(['enter', 'shift+enter', 'tab', 'shift+tab', 'pagedown', 'pageup']);
/** Also while somebody types. */
const typingKeys: ReadonlySet<string> = new Set<DesignCommandId>(['save', 'zoom-in', 'zoom-out', 'zoom-100']);

/** Does what a key means in the design editor, unless it belongs to a text, a list that was reached by keyboard, a dialog or to whatever is in the hand. */
export function pressDesignKey(shell: DesignShell, event: KeyboardEvent): void {
  const { editor, isBusy, isOpening } = shell.store.getState();
  if (!editor || event.defaultPrevented || isForInputMethod(event) || isElsewhere(event.target)) return;
  // The browser must not take the keys for its own commands meanwhile.
  const isWaiting = isBusy || isOpening;
  const isTyping = isKeyOfText(event) || editor.state.editingTextId !== null;
  if (!isTyping && (isCommandPaletteKey(event) || isShortcutHelpKey(event))) {
    event.preventDefault();
    if (!isWaiting) shell.togglePalette(isCommandPaletteKey(event) ? 'commands' : 'shortcuts');
    return;
  }
  const key = pressedShortcut(event);
  const command = byKey.get(key);
  // The browser would save its page, also over a dialog.
  if (command?.id === 'save') event.preventDefault();
  if (isModalOpen() || isInMenu(event.target) || isForChoice(event)) return;
  const text = document.querySelector<HTMLElement>('[data-canvas-text-input]');
  if (text && !isKeyOfText(event) && !isForControl(event)) {
    pressInText(text, event);
    return;
  }
  // Without Ctrl or Command a key writes: Shift+0 is a bracket.
  if (isTyping && !(hasCommandModifier(event) && typingKeys.has(command?.id ?? ''))) {
    if (command) keepFromBrowser(event);
    return;
  }
  // The event that follows brings what was copied.
  if (command?.id === 'paste') return;
  if (canvasKeys.has(key) && !isOnCanvas(event.target)) return;
  const { selectedIds, activeTool, enteredContainerId } = editor.state;
  // Without layers it leads on to the next control.
  if (event.key === 'Tab' && !hasLayers(editor)) return;
  if (key === 'escape' && !selectedIds.size) {
    if (isWaiting) return;
    if (activeTool !== 'SELECT') shell.act(() => editor.setTool('SELECT'));
    else if (enteredContainerId) shell.act(editor.exitContainer);
    return;
  }
  const layerKey = selectedIds.size ? layerKeys[key] : undefined;
  if (!command && !layerKey) {
    // What the browser does with it would take out of the hand what is dragged.
    if (hasCommandModifier(event) && editor.isInteractiveEditing()) event.preventDefault();
    return;
  }
  event.preventDefault();
  if (isWaiting || editor.isInteractiveEditing() || (editor.state.penState && !isBesidePath(command))) return;
  if (layerKey) shell.act(layerKey);
  else if (command && command.isUsable?.(editor) !== false) shell.act(() => command.run(editor, shell));
  else if (command) shell.act(() => tellObstacle(command, editor));
}

function tellObstacle({ label, obstacle }: DesignCommand, editor: Editor): void {
  const reason = obstacle?.(editor);
  if (reason)
    throw new Error(
      translate('{command}: недоступно, {reason}', { command: translate(label), reason: translate(reason) }),
    );
}

/** Answers Ctrl+V, where the browser hands over what was copied without a question to the user. */
export function pasteByKey(shell: DesignShell, event: ClipboardEvent): void {
  const { editor } = shell.store.getState();
  const { clipboardData, defaultPrevented } = event;
  // Not the event's target: some browsers send it to where the text caret was last.
  const focused = document.activeElement;
  if (!editor || !clipboardData || defaultPrevented || isElsewhere(focused) || isModalOpen() || isInMenu(focused))
    return;
  if (isPastedText(focused, clipboardData) || editor.state.editingTextId !== null) return;
  event.preventDefault();
  // The next keys are for what was pasted.
  if (isTextEntryTarget(focused)) shell.goToBoard();
  const contents = contentsOfPaste(clipboardData);
  // Some browsers keep pictures back, and give them to whoever asks.
  shell.paste(contents.size ? { read: async () => contents } : {});
}

/** The text on the canvas has its keys also after a visit to a panel. Letters come by themselves to where the focus is. */
function pressInText(text: HTMLElement, event: KeyboardEvent): void {
  text.focus({ preventScroll: true });
  if (!text.dispatchEvent(new KeyboardEvent(event.type, event))) event.preventDefault();
}

/** Presses a button or leads on to the next one. */
function isForControl({ key, target }: KeyboardEvent): boolean {
  return key === 'Tab' || ((key === 'Enter' || key === ' ') && !isNoControl(target));
}

/** On a control of the studio around the editor, such as a notice. The text that is typed on the canvas has its field there, too. */
function isElsewhere(target: EventTarget | null): boolean {
  return (
    target instanceof Element &&
    !target.contains(document.querySelector('[data-design-editor]')) &&
    !target.closest('[data-design-editor], [data-canvas-text-input]')
  );
}

/** Lists are gone through by arrows and letters, which elsewhere move layers and take up tools. */
function isForChoice({ target, ctrlKey, metaKey }: KeyboardEvent): boolean {
  return isWalking() && !ctrlKey && !metaKey && target instanceof Element && target.matches('select, [type="radio"]');
}

function isInMenu(target: EventTarget | null): boolean {
  return target instanceof Element && target.closest('[role="menu"]') !== null;
}

/** While the pen draws, keys change no other layer, but for what was done and undone meanwhile. */
function isBesidePath(command?: DesignCommand): boolean {
  return command !== undefined && /^(save|undo|redo|tool|zoom|toggle-rulers)/.test(command.id);
}
