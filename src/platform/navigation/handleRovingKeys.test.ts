/*
 * Checks which item takes the focus for a key, a starting index and a row with disabled items, and
 * that the key press stops propagating exactly when the focus moves.
 */
import { expect, test, vi } from 'vitest';
import { handleRovingKeys } from './handleRovingKeys';

const [on, off] = [{}, { disabled: true }];

test.each([
  ['ArrowRight', 0, [on, off, on], 2],
  ['ArrowRight', 2, [on, off, on], 0],
  ['ArrowLeft', 0, [on, on, off], 1],
  ['Home', 2, [off, on, on], 1],
  ['End', 0, [on, on, off], 1],
  ['ArrowRight', 1, [off, off, off], undefined],
  ['Enter', 0, [on, on, on], undefined],
])('%s on item %i of %j focuses item %s', (key, index, items, expected) => {
  const focused = vi.fn();
  // Each button reports its own index, so one recorded call shows where the focus went and that it
  // moved once.
  const buttons = items.map((_, k) => ({ focus: () => focused(k) }) as unknown as HTMLElement);
  const event = { key, preventDefault: vi.fn(), stopPropagation: vi.fn() };
  handleRovingKeys(event, index, buttons, items);
  expect(focused.mock.calls).toEqual(expected === undefined ? [] : [[expected]]);
  expect(event.stopPropagation).toHaveBeenCalledTimes(expected === undefined ? 0 : 1);
});
