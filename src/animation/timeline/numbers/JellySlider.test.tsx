/*
 * Mounts the slider in a real browser and sends it hand-made pointer and keyboard events. Whether
 * the drop is in use is read from `data-active` on the input's parent, which the jelly sets while
 * a pointer drags or a key has raised the bubble. The events bubble from the input, so they reach
 * the component's React handlers and, unless stopped, the listeners on the window.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { JellySlider } from './JellySlider';

async function renderSlider(props: Parameters<typeof JellySlider>[0] = {}) {
  const page = await render(<JellySlider aria-label="Сила" defaultValue={40} {...props} />);
  const input = page.getByRole('slider').element() as HTMLInputElement;
  const slider = input.parentElement as HTMLElement;
  // The pointer is number 1 and primary unless a test says otherwise, so a second finger needs its
  // own id.
  const point = (type: string, pointerId = 1, more: PointerEventInit = {}) =>
    input.dispatchEvent(
      new PointerEvent(type, { pointerId, isPrimary: true, bubbles: true, cancelable: true, ...more }),
    );
  return { input, slider, point, isUp: () => slider.hasAttribute('data-active') };
}

const press = (key: string, target: EventTarget = window) =>
  target.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));

test.each<[string, (slider: Awaited<ReturnType<typeof renderSlider>>) => void]>([
  ['the pointer is lifted', ({ point }) => point('pointerup')],
  ['the pointer is taken away', ({ point }) => point('pointercancel')],
  ['Escape is pressed somewhere', () => press('Escape')],
  ['the window loses the focus', () => window.dispatchEvent(new Event('blur'))],
  ['the page is hidden', () => document.dispatchEvent(new Event('visibilitychange'))],
])('the bubble is up from the press until %s', async (_, end) => {
  const slider = await renderSlider();
  slider.point('pointerdown');
  expect(slider.isUp()).toBe(true);
  // Pointer 2 never pressed. A release with an id other than the dragging one must not end the
  // drag.
  slider.point('pointerup', 2);
  expect(slider.isUp()).toBe(true);
  end(slider);
  expect(slider.isUp()).toBe(false);
});

test('a press that the owner refuses, a second finger and another button leave the drop alone', async () => {
  const onPointerDown = vi.fn((event) => event.preventDefault());
  const { point, isUp } = await renderSlider({ onPointerDown });
  point('pointerdown');
  expect(onPointerDown).toHaveBeenCalledOnce();
  // The owner stops refusing here, so the next two presses are turned away for `isPrimary` and
  // `button` alone.
  onPointerDown.mockImplementation(() => {});
  point('pointerdown', 2, { isPrimary: false });
  point('pointerdown', 1, { button: 2 });
  expect(isUp()).toBe(false);
});

test('arrow keys change the value with the bubble up, which shows it as the owner writes it', async () => {
  const { input, slider, isUp } = await renderSlider({ formatValue: (value) => `${value} %` });
  expect(slider).toHaveTextContent('40 %');
  press('ArrowRight', input);
  expect(isUp()).toBe(true);
  // No pointer is down, so the window listener that a press adds isn't there; the input's own key
  // handler lowers the bubble.
  press('Escape', input);
  expect(isUp()).toBe(false);
});

test('an arrow is the slider’s own, and with Command the editor’s', async () => {
  const { input } = await renderSlider();
  const heard = vi.fn();
  // The first arrow doesn't get this far, so `once` leaves the listener in place for the second.
  window.addEventListener('keydown', heard, { once: true });
  press('ArrowLeft', input);
  expect(heard).not.toHaveBeenCalled();
  input.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowLeft', metaKey: true, bubbles: true }));
  expect(heard).toHaveBeenCalledOnce();
});

test('a finger that scrolls the page over the slider leaves the value as it was', async () => {
  const { input, point } = await renderSlider();
  point('pointerdown', 1, { pointerType: 'touch' });
  input.valueAsNumber = 90; // what Chromium does at once
  // React compares the input's 90 with the 40 it remembers and calls `onChange`, so the component
  // really holds 90 before the cancel.
  input.dispatchEvent(new Event('input', { bubbles: true }));
  point('pointercancel');
  await expect.element(page.getByRole('slider')).toHaveValue('40');
});
