/*
 * Checks when `watchHand` calls the user busy: with made-up pointer events for presses, and with
 * real typing for text. Each test gets a watcher of its own on the window, which must be ended, or
 * its listeners would stay for the next.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { watchHand } from './watchHand';

let hand: ReturnType<typeof watchHand>;
beforeEach(() => {
  hand = watchHand(window);
});
afterEach(() => {
  hand.end();
  vi.useRealTimers();
});

const point = (type: string, init: PointerEventInit = {}) =>
  document.body.dispatchEvent(new PointerEvent(type, { bubbles: true, pointerId: 1, ...init }));

test.each([
  ['is lifted', () => point('pointerup')],
  ['moves without a button', () => point('pointermove')],
  ['is taken away by the browser', () => point('pointercancel')],
  [
    'is the hand beside a pen',
    () => {
      // The pen's press forgets pointer 1, and its lifting then takes away the pen itself, so
      // nothing is left.
      const pen = { pointerId: 3, pointerType: 'pen' };
      point('pointerdown', pen);
      point('pointerup', pen);
    },
  ],
  ['belongs to a window that was left', () => window.dispatchEvent(new Event('blur'))],
])('a pointer holds something until it %s', (_, end) => {
  point('pointerdown');
  point('pointermove', { buttons: 1 });
  // Another pointer's end must not release the first.
  point('pointerup', { pointerId: 2 });
  expect(hand.isBusy()).toBe(true);
  end();
  expect(hand.isBusy()).toBe(false);
});

test('whoever types is busy until they leave the field or have stopped for a while, and whoever only looks into one isn’t', async () => {
  const page = await render(<input aria-label="Имя" />);
  const field = page.getByLabelText('Имя');
  await userEvent.click(field);
  expect(hand.isBusy()).toBe(false);
  await userEvent.keyboard('Зв');
  expect(hand.isBusy()).toBe(true);
  (field.element() as HTMLElement).blur();
  expect(hand.isBusy()).toBe(false);
  await userEvent.type(field, 'е');
  expect(hand.isBusy()).toBe(true);
  // Only `Date` is faked, so real timers keep running. Ten seconds are well past the pause of
  // three.
  vi.useFakeTimers({ now: Date.now() + 10_000, toFake: ['Date'] });
  expect(hand.isBusy()).toBe(false);
});
