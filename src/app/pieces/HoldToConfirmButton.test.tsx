import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { HoldToConfirmButton } from './HoldToConfirmButton';

let now = 0;
beforeEach(() => {
  now = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  // No frame comes, so that only the release decides.
  vi.spyOn(window, 'requestAnimationFrame').mockReturnValue(1);
});
afterEach(() => vi.restoreAllMocks());

async function renderButton(onConfirm: () => Promise<void>, confirmed?: boolean) {
  const page = await render(
    <HoldToConfirmButton
      label="Отправить"
      pendingLabel="Отправляем…"
      successLabel="Отправлено"
      retryLabel="Повторить"
      cancelLabel="Отпустите"
      hint="Удерживайте"
      onConfirm={onConfirm}
      {...(confirmed !== undefined && { confirmed })}
    />,
  );
  const button = page.getByRole('button').element() as HTMLButtonElement;
  return {...};
}
