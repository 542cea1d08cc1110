import { useState } from 'react';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { Button } from './Button';
import { TextArea, TextField } from './TextField';

test.each([
  ['line', TextField, '{Enter}'],
  ['text', TextArea, '{Tab}{Enter}{Shift>}{Tab}{/Shift}'],
] as const)('after a %s could not be sent, the same keys send it again', async (_, Field, keys) => {
  const failures: (() => void)[] = [];
  function Form() {
    const [isSending, setSending] = useState(false);
    return (
      <form
        onSubmit={(event) => {
          event.preventDefault();
          setSending(true);
          failures.push(() => setSending(false));
        }}
      >
        <Field aria-label="Код" defaultValue="А1" disabled={isSending} />
        <Button type="submit" disabled={isSending}>
          Отправить
        </Button>
      </form>
    );
  }
  const page = await render(<Form />);
  const field = page.getByLabelText('Код');
  await userEvent.click(field);
  for (const sent of [1, 2]) {
    await userEvent.keyboard(keys);
    expect(failures).toHaveLength(sent);
    await userEvent.keyboard('б');
    await expect.element(field).toHaveValue('А1');
    failures[sent - 1]();
    await expect.element(field).toBeEnabled();
  }
});
