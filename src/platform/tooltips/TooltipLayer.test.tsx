/*
 * Renders three buttons in a real browser, moves mouse and focus over them, and reads the outcome
 * from the page. A bubble opens within the event itself, so that is checked at once. Leaving for
 * something without a text takes 140 ms, and changes to the page arrive through an observer, so
 * those outcomes are polled.
 */
import { beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { TooltipLayer } from './TooltipLayer';

let first: HTMLButtonElement;
let second: HTMLButtonElement;
let plain: HTMLButtonElement;

beforeEach(async () => {
  const { container } = await render(
    <TooltipLayer>
      <div style={{ display: 'flex', gap: 8, padding: 80 }}>
        <button type="button" title="Скрыть" aria-describedby="note">
          A
        </button>
        <button type="button" aria-label="Удалить">
          B
        </button>
        <button type="button">Без подсказки</button>
      </div>
    </TooltipLayer>,
  );
  [first, second, plain] = container.querySelectorAll('button');
  // The mouse may still rest where the last test left it.
  await userEvent.hover(plain);
  // `plain` has no title, label or `data-tooltip`, so hovering it ends whatever was shown, but
  // only after the hide timer.
  await expect.poll(shown).toBeNull();
});

/** The control for which the bubble speaks, and what it says. */
function shown() {
  const bubble = document.querySelector<HTMLElement>('[role="tooltip"]');
  const control = document.querySelector(`[aria-describedby~="${bubble?.id}"]`);
  return control && [control, bubble?.lastElementChild?.textContent];
}

test('a hovered control lends its title to the bubble and gets it back', async () => {
  await userEvent.hover(first);
  expect(shown()).toEqual([first, 'Скрыть']);
  expect(first.hasAttribute('title')).toBe(false);
  // While the title is borrowed, a new one is taken as well, and it is this one that `release`
  // gives back.
  first.title = 'Показать';
  await expect.poll(shown).toEqual([first, 'Показать']);
  await userEvent.hover(second);
  expect(shown()).toEqual([second, 'Удалить']);
  expect([first.title, first.getAttribute('aria-describedby')]).toEqual(['Показать', 'note']);
  await userEvent.hover(plain);
  await expect.poll(shown).toBeNull();
  expect(second.hasAttribute('aria-describedby')).toBe(false);
});

// The mouse rests during each change, so only the observer can notice it. The dialog is put beside
// the buttons' parent and therefore doesn't contain the button.
test.each<[string, () => void]>([
  ['goes away', () => first.remove()],
  ['can’t be pressed any more', () => (first.disabled = true)],
  ['is hidden with all around it', () => first.parentElement?.setAttribute('hidden', '')],
  [
    'is covered by a dialog',
    () => first.parentElement?.insertAdjacentHTML('afterend', '<div role="dialog" aria-modal="true">'),
  ],
])('the bubble leaves a control that %s', async (_, change) => {
  await userEvent.hover(first);
  expect(shown()).not.toBeNull();
  change();
  await expect.poll(shown).toBeNull();
});

test('a control that appears under the resting mouse stays silent until the mouse moves', async () => {
  first.style.cssText = 'position: fixed; inset: 0';
  // Longer than the 140 ms of the hide timer, so a bubble that opened wrongly would have had its
  // chance.
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(shown()).toBeNull();
  await userEvent.hover(first, { position: { x: 9, y: 9 } });
  expect(shown()).toEqual([first, 'Скрыть']);
});

// With `cut`, the text counts only where `scrollWidth` exceeds `clientWidth`. The `<small>` is an
// element, not a text node of the button, so it stays out of the tooltip.
test('a name that stands there whole isn’t repeated, a cut one is', async () => {
  plain.dataset.tooltip = 'cut';
  plain.insertAdjacentHTML('beforeend', '<small>ниже</small>');
  // The mouse already rests on `plain`; the detour over `first` makes the layer look at it anew.
  await userEvent.hover(first);
  await userEvent.hover(plain);
  await expect.poll(shown).toBeNull();
  plain.style.cssText = 'width: 40px; overflow: hidden; white-space: nowrap';
  await userEvent.hover(first);
  await userEvent.hover(plain);
  expect(shown()).toEqual([plain, 'Без подсказки']);
});

test('only a text that the window has no room for ends in dots', async () => {
  const end = () =>
    getComputedStyle(document.querySelector('[role="tooltip"]')?.lastElementChild as Element).textOverflow;
  await userEvent.hover(first);
  expect(end()).toBe('clip');
  // Far wider than the window, so the place is narrower than the text and `data-cut` is set.
  first.title = 'Скрыть '.repeat(200);
  await expect.poll(end).toBe('ellipsis');
});

test('a finger gets no tooltip, the keyboard does', async () => {
  for (const type of ['pointermove', 'pointerdown'])
    first.dispatchEvent(new PointerEvent(type, { bubbles: true, pointerType: 'touch' }));
  // Escape is a key too, but after a touch it must not make the next focus count as the
  // keyboard's.
  plain.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true })); // a phone's way back
  first.focus();
  expect(shown()).toBeNull();
  await userEvent.keyboard('{Tab}');
  expect(shown()).toEqual([second, 'Удалить']);
  // Escape hides without the timer, so no polling is needed.
  await userEvent.keyboard('{Escape}');
  expect(shown()).toBeNull();
});
