/*
 * Checks what lies on top where a notice meets menus and dialogs. Both tests ask the browser which
 * element it finds just inside the corner of the notice's text, so styles and stacking count as a
 * user meets them. Rerendering keeps the same notice in the page while its surroundings change.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { ModalDialog } from './ModalDialog';
import { NoticeLine } from './NoticeLine';

test('a notice covers the page, but no open menu', async () => {
  const whole = { position: 'fixed', inset: 0 } as const;
  // The layer fills the window at the height of menus both times. Only its role differs, so the
  // role alone decides whether the notice gives way.
  const both = (role: string) => (
    <>
      <NoticeLine text="Ключ скопирован." onClose={() => {}} />
      <div role={role} style={{ ...whole, zIndex: 'var(--z-menu)' }} />
    </>
  );
  const screen = await render(both('group'));
  const { x, y } = screen.getByText('Ключ скопирован.').element().getBoundingClientRect();
  const pressed = () => document.elementFromPoint(x + 2, y + 2)?.getAttribute('role') ?? 'notice';
  expect(pressed()).toBe('notice');
  await screen.rerender(both('menu'));
  expect(pressed()).toBe('menu');
});

test('on a phone a dialog lies over what was said before it opened, and below what is said then', async () => {
  await page.viewport(390, 844);
  const both = (text: string, isAsking: boolean) => (
    <>
      <NoticeLine text={text} onClose={() => {}} />
      {isAsking && (
        <ModalDialog title="Удалить?" onClose={() => {}}>
          <p style={{ height: 300 }}>Его нельзя вернуть.</p>
        </ModalDialog>
      )}
    </>
  );
  const screen = await render(both('Ключ скопирован.', false));
  const isOnTop = (text: string) => {
    const { x, y } = screen.getByText(text).element().getBoundingClientRect();
    return document.elementFromPoint(x + 2, y + 2)?.closest('[data-above-dialogs]') !== null;
  };
  expect(isOnTop('Ключ скопирован.')).toBe(true);
  await screen.rerender(both('Ключ скопирован.', true));
  // The text is the one from before the dialog opened, so the notice goes below. A new text lifts
  // it again.
  await expect.poll(() => isOnTop('Ключ скопирован.')).toBe(false);
  await screen.rerender(both('Нет места.', true));
  await expect.poll(() => isOnTop('Нет места.')).toBe(true);
  await screen.rerender(both('Нет места.', false));
  // Text and dialog change in one render here. That counts as said after the opening, so the
  // notice has to end on top.
  await screen.rerender(both('Проект не удалён.', true));
  await expect.poll(() => isOnTop('Проект не удалён.')).toBe(true);
});
