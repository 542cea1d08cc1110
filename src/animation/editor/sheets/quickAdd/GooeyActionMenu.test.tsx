/*
 * Tests the round menu in a browser, with real layout and moving springs. `open` renders three
 * actions, the middle one disabled, and waits until the last bubble rests at its place; the tests
 * then use keys, clicks and a drag.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { GooeyActionMenu } from './GooeyActionMenu';

async function open() {
  const onSelect = vi.fn<(id: string) => void>();
  const actions = ['Раз', 'Два', 'Три'].map((id, k) => ({
    id,
    label: id,
    icon: id[0],
    disabled: k === 1,
    onSelect: () => onSelect(id),
  }));
  const screen = await render(<GooeyActionMenu label="Добавить" actions={actions} />);
  const plus = screen.getByRole('button', { name: 'Добавить' });
  /** How far a bubble is from the button, in pixels. */
  const distance = (name: string) => {
    // Measured from middle to middle, as the resting places are given from the middle of the
    // button.
    const [from, to] = [plus, screen.getByRole('menuitem', { name })].map((part) => {
      const { left, top, width, height } = part.element().getBoundingClientRect();
      return [left + width / 2, top + height / 2];
    });
    return Math.hypot(to[0] - from[0], to[1] - from[1]);
  };
  // The last bubble sets out last. Precision 0 lets it be off by less than half a pixel.
  await expect.poll(() => distance('Три')).toBeCloseTo(112, 0);
  return { screen, plus, distance, onSelect };
}

test('the arrow keys go around the bubbles and past a disabled one; folded, the menu can’t be reached', async () => {
  const { screen, plus, onSelect } = await open();
  // The focus starts on `Раз`. Right passes over the disabled `Два` to `Три`; Down leads on like
  // Right and wraps round to `Раз`.
  await userEvent.keyboard('{ArrowRight}{Enter}{ArrowDown}{Enter}');
  expect(onSelect.mock.calls).toEqual([['Три'], ['Раз']]);
  await plus.click();
  const folded = () => screen.getByRole('menuitem', { name: 'Раз' }).element().closest('[inert]');
  expect(folded()).not.toBeNull();
  await userEvent.keyboard('{ArrowDown}');
  expect(folded()).toBeNull();
});

test('a bubble that is pulled holds on to its place and is not chosen', async () => {
  const { screen, plus, distance, onSelect } = await open();
  const bubble = screen.getByRole('menuitem', { name: 'Раз' });
  await userEvent.dragAndDrop(bubble, plus);
  // Letting go of the bubble may still end in a click, which must not count as a choice.
  expect(onSelect).not.toHaveBeenCalled();
  await expect.poll(() => distance('Раз')).toBeCloseTo(112, 0);
  await bubble.click();
  expect(onSelect).toHaveBeenCalledOnce();
});
