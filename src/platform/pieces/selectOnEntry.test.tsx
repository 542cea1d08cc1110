import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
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
  await userEvent.keyboard('0');
  await expect.element(input).toHaveValue(`${after}0`);
});
