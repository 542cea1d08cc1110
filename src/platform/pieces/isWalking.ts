import { isForInputMethod } from '#basics';
import { isTextEntryTarget } from '../isTextEntryTarget';
import { listen } from '../windowEvents';
import { modalSurfaces } from './modalSurfaces';

/** The page and the dialogs in which the mouse or a finger has pressed something since Tab last came to a control. */
const pointedAt = new WeakSet<Element>();
let isTabDown = false;

// Some of what leads here also runs without a page.
if (typeof window !== 'undefined')
  listen(
    window,
    {
      pointerdown(event) {
        isTabDown = false;
        if (!isFromScreenReader(event)) pointedAt.add(place());
      },
      keydown: ({ key }) => {
        isTabDown = key === 'Tab';
      },
      keyup: () => {
        isTabDown = false;
      },
      // Whoever types values goes from one to the next with it, and hasn't turned to the controls.
      focusin({ target }) {
        if (isTabDown && !isTextEntryTarget(target)) pointedAt.delete(place());
      },
    },
    true,
  );

/**
 * Whether the user goes from control to control by keyboard, so that the one with the focus has the keys. Everybody does until the first press of
 * the mouse or a finger, and again once Tab has come to a control. In each dialog it is another question, and the page goes on as before.
 */
export const isWalking = (): boolean => !pointedAt.has(place());

/** Screen readers press a point without a size, or with nothing that a hand leaves. Safari tells no pressure of a mouse and of many fingers either. */
function isFromScreenReader({ width, height, pressure, detail, pointerType }: PointerEvent): boolean {
  if (!width && !height) return true;
  if (pressure || detail) return false;
  return pointerType === 'touch' ? width < 1 && height < 1 : width === 1 && height === 1;
}

function place(): Element {
  return modalSurfaces().at(-1) ?? document.documentElement;
}

/**
 * What an editor does first with each key. Whoever has clicked a control and doesn't walk goes on with the work: what the control would take of the
 * keys goes to the page in its place. Texts and open menus keep theirs, sliders the arrows, and what `data-own-keys` marks as a part of the work all
 * but Space and Enter.
 */
export function leaveClicked(event: KeyboardEvent): void {
  const { target, key, ctrlKey, metaKey, altKey } = event;
  if (isWalking() || event.defaultPrevented || isForInputMethod(event) || ctrlKey || metaKey || altKey) return;
  if (!(target instanceof HTMLElement) || target === document.body) return;
  const isPress = key === ' ' || key === 'Enter';
  const isStep = /^(Arrow|Home|End|Page)/.test(key);
  if (!isPress && !isStep && key.length > 1) return;
  if (isTextEntryTarget(target) || target.closest('[role="menu"]')) return;
  const isSlider = target.matches('[type="range"]');
  const isPart = target.matches('[data-own-keys="alone"]') || target.closest('[data-own-keys="true"]') !== null;
  if (isSlider ? key.startsWith('Arrow') : isPart && !isPress) return;
  event.stopImmediatePropagation();
  // From the row of a value Tab goes on to the next one.
  if (!isPart && !isSlider && target.matches('button, input, select, summary, a')) target.blur();
  const isTaken = !document.body.dispatchEvent(new KeyboardEvent(event.type, event));
  // A letter writes where the page has put the caret by now.
  if (isTaken || !isTextEntryTarget(document.activeElement)) event.preventDefault();
}
