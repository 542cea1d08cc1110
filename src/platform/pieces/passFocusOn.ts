import { giveFocus, hasFocusRing } from './giveFocus';

/**
 * For the `ref` of an item in a list. When the item goes and takes the focus of somebody who works by keyboard along, the one in its
 * place gets it; without neighbours it is the nearest control that stays in the section. Nothing happens when the whole section goes.
 */
export const passFocusOn = (item: HTMLElement | null) => () => {
  if (item) passFocusFrom(item);
};

/** The same for an item that is about to go, where others also leave the page without being removed. */
export function passFocusFrom(item: HTMLElement): void {
  const focused = document.activeElement;
  const section = item.closest('section');
  if (!section || !item.contains(focused) || !hasFocusRing(focused)) return;
  const label = focused?.getAttribute('aria-label');
  const heirs = [...heirsOf(item, section)];
  // Only then it shows who else has gone.
  queueMicrotask(() => {
    if (!section.isConnected || document.activeElement !== document.body) return;
    for (const heir of heirs) {
      const controls = heir.isConnected ? [heir, ...heir.querySelectorAll('*')].filter(isControl) : [];
      const next = controls.find((control) => label && control.getAttribute('aria-label') === label) ?? controls[0];
      if (next) return giveFocus(next);
    }
  });
}

/** Those after it, those before it, and then what stands around them: the head of a list comes before its foot. */
function* heirsOf(item: Element, section: Element): Generator<Element> {
  yield* siblingsOf(item, 'nextElementSibling');
  for (let inner = item; inner !== section && inner.parentElement; inner = inner.parentElement) {
    yield* siblingsOf(inner, 'previousElementSibling');
    yield* siblingsOf(inner, 'nextElementSibling');
  }
}

function* siblingsOf(item: Element, side: 'nextElementSibling' | 'previousElementSibling'): Generator<Element> {
  for (let other = item[side]; other; other = other[side]) yield other;
}

const isControl = (element: Element): element is HTMLElement =>
  element.matches(':is(button, input, select):not(:disabled)');
