/*
 * Drives two real sliders in the browser with synthetic events and compares the edit steps that
 * reach their owners. Both owners write to the shared `steps` list, so the order of steps across
 * sliders is checked too. The cases cover a whole drag, its interruptions, two sliders at once and
 * removal during a drag.
 */
import { useState } from 'react';
import { beforeEach, expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { HeldSlider } from './HeldSlider';

const steps: string[] = [];

// Emptied in place, because the owners push to this same array.
beforeEach(() => {
  steps.length = 0;
});

function Owner({ name }: { name: string }) {
  const [value, setValue] = useState(40);
  return (
    <HeldSlider
      aria-label={name}
      value={value}
      onEdit={() => (phase, next) => {
        steps.push(`${name} ${phase} ${next}`);
        // A cancel carries the last value shown, not the one to restore, so the owner itself goes
        // back to 40.
        setValue(phase === 'cancel' ? 40 : next);
      }}
    />
  );
}

async function renderSliders() {
  const page = await render(['a', 'b'].map((name) => <Owner key={name} name={name} />));
  const sliders = page.getByRole('slider').elements() as HTMLInputElement[];
  return { page, a: sliderHand(sliders[0]), b: sliderHand(sliders[1]) };
}

function sliderHand(input: HTMLInputElement) {
  return {
    // Pointer 1 stands for the primary one. `buttons` is left at 0, which is why a later
    // `pointermove` reads as a released mouse.
    point: (type: string, pointerId = 1) =>
      input.dispatchEvent(
        new PointerEvent(type, { pointerId, isPrimary: pointerId === 1, bubbles: true, cancelable: true }),
      ),
    /** What the browser does when the value changes. */
    slide(value: number) {
      // The prototype's setter bypasses React's own tracking of the input's value; after a plain
      // assignment React would see no change and skip `onChange`.
      Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set?.call(input, value);
      input.dispatchEvent(new Event('input', { bubbles: true }));
    },
    // Returns false when a handler has prevented the default action.
    press: (key: string) => input.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true })),
  };
}

test('a drag is one edit with its last value', async () => {
  const { a } = await renderSliders();
  a.point('pointerdown');
  a.slide(50);
  a.slide(60);
  a.point('pointerup');
  expect(steps).toEqual(['a update 50', 'a update 60', 'a commit 60']);
});

test('a press that moves nothing is no edit', async () => {
  const { a } = await renderSliders();
  a.point('pointerdown');
  a.point('pointerup');
  expect(steps).toEqual([]);
});

test.each([
  ['Escape', () => window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }))],
  ['saving', () => window.dispatchEvent(new Event('brindlarc-flush-request'))],
  ['undo', () => window.dispatchEvent(new Event('brindlarc-editor-gesture-cancel'))],
  ['a mouse that is no longer pressed', () => window.dispatchEvent(new PointerEvent('pointermove', { pointerId: 1 }))],
  ['a press elsewhere', () => document.body.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))],
])('%s takes the drag back, and the pointer no longer moves the value', async (_, interrupt) => {
  const { a } = await renderSliders();
  a.point('pointerdown');
  a.slide(50);
  interrupt();
  // Still the same press, so this change must leave no step.
  a.slide(70);
  a.point('pointerup');
  expect(steps).toEqual(['a update 50', 'a cancel 50']);
  // A new key press lifts the refusal, and the change after it is committed at once, without an
  // update.
  a.press('ArrowRight');
  a.slide(41);
  expect(steps.at(-1)).toBe('a commit 41');
});

test('while one slider is held, no finger and no key moves another', async () => {
  const { a, b } = await renderSliders();
  a.point('pointerdown');
  // Pressing another slider is refused but, unlike a press elsewhere, does not cancel the first
  // drag.
  b.point('pointerdown', 2);
  b.slide(90);
  expect(b.press('ArrowRight')).toBe(false);
  a.slide(55);
  a.point('pointerup');
  expect(steps).toEqual(['a update 55', 'a commit 55']);
});

test('a slider that goes away puts its value back', async () => {
  const { page, a } = await renderSliders();
  a.point('pointerdown');
  a.slide(50);
  // Unmounting runs the effect's cleanup, which cancels the open edit.
  await page.unmount();
  expect(steps.at(-1)).toBe('a cancel 50');
});
