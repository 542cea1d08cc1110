/*
 * Types into the number inputs as a user would and checks what their owners are told. All report
 * to one shared mock, while the `value` they get never changes, so each field must show the
 * owner's number again after an edit.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { CommitNumberInput } from './CommitNumberInput';
import { EffectNumberInput } from './EffectNumberInput';
import { TimelineNumberInput } from './TimelineNumberInput';

const typed = vi.fn();
const commit = { label: 'Ширина', value: 5, onCommit: typed };

/**
 * Functions, so that each case renders a field of its own.
 */
const fields = {
  plain: () => <CommitNumberInput {...commit} />,
  positive: () => <CommitNumberInput {...commit} min={0} />,
  timeline: () => <TimelineNumberInput {...commit} onStart={() => {}} />,
  effect: () => <EffectNumberInput id="size" value={5} min={0} max={100} onValue={typed} />,
};

// The last column lists the calls, each with its arguments: [[7.5]] is one call with 7.5, [] is
// none. 5.000000001 differs from 5 by 1e-9, less than the timeline's least change of 1e-8.
test.each<[string, keyof typeof fields, string, number[][]]>([
  ['is handed over when the field is left', 'plain', '7.5', [[7.5]]],
  ['is kept within the limits', 'positive', '-3', [[0]]],
  ['that is the value already changes nothing', 'plain', '5.0', []],
  ['that is no number changes nothing', 'plain', '-', []],
  ['that is empty changes nothing', 'plain', '', []],
  ['in the timeline ends at its widest limit', 'timeline', '200000', [[100_000]]],
  ['in the timeline must differ visibly', 'timeline', '5.000000001', []],
  ['beyond an effect’s limits is the effect’s affair', 'effect', '999', [[999]]],
])('a typed text %s', async (_, field, text, calls) => {
  typed.mockClear();
  const page = await render(fields[field]());
  const input = page.getByRole('spinbutton');
  await userEvent.clear(input);
  await userEvent.type(input, `${text}{Enter}`);
  expect(typed.mock.calls).toEqual(calls);
  // The owner hasn't taken the new number over, so the field falls back to 5.
  await expect.element(input).toHaveValue(5);
});

test('a visit without an edit and an edit ended by Escape keep all decimals of the value', async () => {
  typed.mockClear();
  const pressed = vi.fn();
  window.addEventListener('keydown', pressed);
  // The field shows three decimals of five. Enter without an edit must not hand over the rounded
  // 33.333, which would change the value.
  const page = await render(<CommitNumberInput {...commit} value={33.33333} />);
  const input = page.getByRole('spinbutton');
  await expect.element(input).toHaveValue(33.333);
  await userEvent.click(input);
  await userEvent.keyboard('{Enter}');
  await userEvent.fill(input, '12');
  await userEvent.keyboard('{Escape}');
  await expect.element(input).toHaveValue(33.333);
  expect(typed).not.toHaveBeenCalled();
  // Enter and Escape stay within the field, out of reach of key listeners on the window.
  expect(pressed).not.toHaveBeenCalled();
  window.removeEventListener('keydown', pressed);
});
