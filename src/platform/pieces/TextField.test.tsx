/*
 * Checks that a form whose sending fails can be sent again from the keyboard. The mocked `send`
 * keeps each attempt pending until the test calls the callback it was given, which enables the
 * field again.
 */
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { Button } from './Button';
import { TextField } from './TextField';

const send = vi.fn<(fail: () => void) => void>();

function Form() {
  const [isSending, setSending] = useState(false);
  return (
    <form
      onSubmit={(event) => {
        event.preventDefault();
        setSending(true);
        send(() => setSending(false));
      }}
    >
      <TextField aria-label="Код" defaultValue="А1" disabled={isSending} />
      <Button type="submit" disabled={isSending}>
        Отправить
      </Button>
    </form>
  );
}

test('after a text could not be sent, Enter sends it again', async () => {
  const page = await render(<Form />);
  const field = page.getByLabelText('Код');
  await userEvent.click(field);
  // The field is clicked only once, before the loop, so the second Enter works only if the focus
  // has survived the first attempt.
  for (const sent of [1, 2]) {
    await userEvent.keyboard('{Enter}');
    expect(send).toHaveBeenCalledTimes(sent);
    // Typed while the sending is pending, this letter must not get into the text.
    await userEvent.keyboard('б');
    await expect.element(field).toHaveValue('А1');
    send.mock.lastCall?.[0]();
    await expect.element(field).not.toHaveAttribute('readonly');
  }
});
