import { flushSync } from 'react-dom';
import { giveFocus } from './giveFocus';
import { isWalking } from './isWalking';

/**
 * For the `ref` of an item in a list. When the item goes and takes the focus of somebody who works by keyboard along, the one in its
 * place gets it; without neighbours it is the nearest control that stays in the section, page or dialog. Nothing happens when all of that goes.
 */
export const passFocusOn = (item: HTMLElement | null) => () => {
  if (item) passFocusFrom(item);
};

/** The same for an item that is about to go, where others also leave the page without being removed. */
export function passFocusFrom(item: HTMLElement): void {
  const focused = document.activeElement;
  if (!focused || !item.contains(focused) || !isWalking()) return;
  const pass = focusHeir(item, focused);
  // Only then it shows who else has gone.
  queueMicrotask(() => {
    if (document.activeElement === document.body || document.activeElement?.matches(':disabled')) pass();
  });
}

/** The same for a press that removes the item, or after which nothing in it can be pressed. */
export function removeWithFocus(item: HTMLElement, remove: () => void): void {
  passFocusFrom(item);
  flushSync(remove);
}

/** Asked while the item is still there, it answers how to give the focus to whoever gets it afterwards, the nearest in the section. */
export function focusHeir(
  item: Element,
  focused: Element = item,
  section = item.closest('section, main, [role="dialog"]'),
  kinds = fieldSelector,
): () => void {
  const fields = fieldsOf(item, kinds);
  const heirs = section ? [...heirsOf(item, section)] : [];
  return () => {
    if (!section?.isConnected) return;
    for (const heir of heirs) {
      const theirs = heir.isConnected ? fieldsOf(heir, kinds) : [];
      const controls = theirs.filter((field) => !field.matches(':disabled'));
      const named = controls.find(({ ariaLabel }) => ariaLabel && ariaLabel === focused.ariaLabel);
      // Names often tell of which item they speak.
      const placed = theirs.length === fields.length ? theirs[fields.indexOf(focused as HTMLElement)] : undefined;
      const next = named ?? controls.find((control) => control === placed) ?? controls[0];
      if (next) return giveFocus(next);
    }
  };
}

/** Those after it, those before it, what stands around them (the head of a list before its foot), and last what takes the place of all. */
function* heirsOf(item: Element, section: Element): Generator<Element> {
  yield* siblingsOf(item, 'nextElementSibling');
  for (let inner = item; inner !== section && inner.parentElement; inner = inner.parentElement) {
    yield* siblingsOf(inner, 'previousElementSibling');
    yield* siblingsOf(inner, 'nextElementSibling');
  }
  yield section;
}

function* siblingsOf(item: Element, side: 'nextElementSibling' | 'previousElementSibling'): Generator<Element> {
  for (let other = item[side]; other; other = other[side]) yield other;
}

function fieldsOf(element: Element, kinds: string): HTMLElement[] {
  const fields = [...element.querySelectorAll<HTMLElement>(kinds)];
  return element instanceof HTMLElement && element.matches(kinds) ? [element, ...fields] : fields;
}

const fieldSelector = 'button, input, select';
