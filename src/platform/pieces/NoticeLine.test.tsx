import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { NoticeLine } from './NoticeLine';

test('a notice covers the page, but no open menu', async () => {
  const whole = { position: 'fixed', inset: 0 } as const;
  const page = (role: string) => (
    <>
      <NoticeLine text="Ключ скопирован." onClose={() => {}} />
      <div role={role} style={{ ...whole, zIndex: 'var(--z-menu)' }} />
    </>
  );
  const screen = await render(page('group'));
  const { x, y } = screen.getByText('Ключ скопирован.').element().getBoundingClientRect();
  const pressed = () => document.elementFromPoint(x + 2, y + 2)?.getAttribute('role') ?? 'notice';
  expect(pressed()).toBe('notice');
  await screen.rerender(page('menu'));
  expect(pressed()).toBe('menu');
});
