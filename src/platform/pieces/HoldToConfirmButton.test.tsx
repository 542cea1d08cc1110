/*
 * Checks when holding the button calls `onConfirm`, with a clock that the tests set by hand. Each
 * test renders the button, focuses it, sends key events and moves `now` between press and release,
 * so no test waits out a hold.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { openOnMac } from '../testing/openOnMac';
import { HoldToConfirmButton } from './HoldToConfirmButton';

let now = 0;

beforeEach(() => {
  now = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  // Without frames only the release decides.
  vi.spyOn(window, 'requestAnimationFrame').mockReturnValue(1);
});
afterEach(() => vi.restoreAllMocks());

async function renderButton(onConfirm: () => Promise<void>) {
  const page = await render(
    <HoldToConfirmButton
      label="Отправить"
      pendingLabel="Отправляем…"
      successLabel="Отправлено"
      retryLabel="Повторить"
      cancelLabel="Отпустите, чтобы отменить"
      hint="Удерживайте"
      onConfirm={onConfirm}
    />,
  );
  return page.getByRole('button');
}

/**
 * Keys go to whatever has the focus, so the button must be focused first.
 */
function press(type: 'keydown' | 'keyup', repeat = false) {
  document.activeElement?.dispatchEvent(new KeyboardEvent(type, { key: ' ', repeat, bubbles: true, cancelable: true }));
}

test('only a long hold confirms, and a failure can be tried again', async () => {
  // Only the first call fails, so two calls in the end mean one failure and one success.
  const onConfirm = vi.fn(async () => {}).mockRejectedValueOnce(new Error('Нет связи'));
  const button = await renderButton(onConfirm);
  (button.element() as HTMLElement).focus();
  press('keydown');
  // 1100 ms are just too short, and the repeated keydown of a held key must not confirm either.
  now = 1100;
  press('keydown', true);
  press('keyup');
  expect(onConfirm).not.toHaveBeenCalled();

  press('keydown');
  // From 1100 to 2300: a hold of 1200 ms is enough.
  now += 1200;
  press('keyup');
  await expect.element(button).toHaveTextContent('Повторить');

  (button.element() as HTMLElement).focus();
  press('keydown');
  now += 1200;
  press('keyup');
  await expect.element(button).toHaveAccessibleName('Отправлено');
  expect(onConfirm).toHaveBeenCalledTimes(2);
});

test('a hold ends when the window loses the focus', async () => {
  const onConfirm = vi.fn(async () => {});
  const button = await renderButton(onConfirm);
  (button.element() as HTMLElement).focus();
  press('keydown');
  // Proves that the hold has begun; without it, the test would pass even if the key did nothing.
  await expect.element(button).toHaveAccessibleDescription('Отпустите, чтобы отменить');
  window.dispatchEvent(new Event('blur'));
  // Far beyond the 1200 ms that confirm above, so only the lost focus can have stopped it.
  now = 5000;
  press('keyup');
  expect(onConfirm).not.toHaveBeenCalled();
});

test('on a Mac a hold by key ends with Command, under which nobody hears when the key is let go', async () => {
  openOnMac();
  const onConfirm = vi.fn(async () => {});
  const button = await renderButton(onConfirm);
  (button.element() as HTMLElement).focus();
  press('keydown');
  await expect.element(button).toHaveAccessibleDescription('Отпустите, чтобы отменить');
  const command = new KeyboardEvent('keydown', { key: 'Meta', metaKey: true, bubbles: true });
  document.activeElement?.dispatchEvent(command);
  // The hold has to end here already, before the keyup below.
  await expect.element(button).not.toHaveAccessibleDescription('Отпустите, чтобы отменить');
  now = 5000;
  press('keyup');
  expect(onConfirm).not.toHaveBeenCalled();
});
