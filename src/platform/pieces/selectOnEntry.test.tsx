/*
 * Types into fields in a real browser and checks what they hold or commit. One test enters several
 * kinds of field by a click and then clicks once more; the other takes the focus from a number and
 * gives it back in the middle of typing.
 */
import { useEffect, useState } from 'react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { NumberField } from './NumberField';
import { handOverTyped } from './selectOnEntry';
import { TextField } from './TextField';

test.each([
  ['a number', { type: 'number' }, '512', '390', '390'],
  ['a name', { isReplaced: true }, 'Фрейм', 'Вход', 'Вход'],
  ['any other text', {}, 'Фрейм', '!', 'Фрейм!'],
])('what is typed after a press into %s', async (_, kind, before, typed, after) => {
  const page = await render(<TextField {...kind} aria-label="Поле" defaultValue={before} />);
  const input = page.getByLabelText('Поле');
  await userEvent.click(input);
  await userEvent.keyboard(typed);
  await expect.element(input).toHaveValue(after);
  // The next press puts the caret behind the last letter.
  await userEvent.click(input);
  // From 390 this makes 3900; had the second click selected everything again, only 0 would be
  // left.
  await userEvent.keyboard('0');
  await expect.element(input).toHaveValue(`${after}0`);
});

test('a number that is handed over while somebody types it goes on with the next digit', async () => {
  const onCommit = vi.fn();
  const page = await render(<Width onCommit={onCommit} />);
  const input = page.getByLabelText('Ширина');
  await userEvent.click(input);
  await userEvent.keyboard('12');
  handOverTyped(input.element() as HTMLElement);
  await vi.waitFor(() => expect(onCommit).toHaveBeenLastCalledWith(12));
  // If the returning focus selected the 12, this 3 would replace it, and 3 would be committed
  // instead of 123.
  await userEvent.keyboard('3{Enter}');
  await vi.waitFor(() => expect(onCommit).toHaveBeenLastCalledWith(123));
});

function Width({ onCommit }: { onCommit(width: number): void }) {
  const [width, setWidth] = useState(512);
  // The 512 of the first drawing is reported too, so the test looks at the last call.
  useEffect(() => onCommit(width), [width, onCommit]);
  return <NumberField label="Ширина" value={width} onCommit={setWidth} />;
}
