/*
 * Checks where the focus goes when a dialog or menu opens and closes, and whether a ring shows
 * there. Small components hold the open state and hand a closing callback to the real dialog or
 * menu, which the tests close with Escape. The ring is read from the computed outline style, so
 * the stylesheets take part in the result.
 */
import { type ReactNode, useState } from 'react';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { TooltipLayer } from '../tooltips/TooltipLayer';
import { Menu, MenuItem } from './Menu';
import { ModalDialog } from './ModalDialog';
import { PageTitle } from './PageTitle';

/**
 * `opened` draws the dialog or menu and gets the callback that closes it, so one page serves both
 * rows of the table.
 */
function Page({ opened }: { opened(onClose: () => void): ReactNode }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <TooltipLayer>
      <button type="button" title="Новый проект" onClick={() => setOpen(true)}>
        +
      </button>
      {isOpen && opened(() => setOpen(false))}
    </TooltipLayer>
  );
}

test.each<[role: string, opened: (onClose: () => void) => ReactNode]>([
  [
    'dialog',
    (onClose) => (
      <ModalDialog title="Новая анимация" onClose={onClose}>
        Размер
      </ModalDialog>
    ),
  ],
  [
    'menu',
    (onClose) => (
      <Menu label="Действия" onClose={onClose}>
        <MenuItem>Удалить</MenuItem>
      </Menu>
    ),
  ],
])('after a %s its button has the focus, with a ring for those who opened it by keyboard', async (role, opened) => {
  const screen = await render(<Page opened={opened} />);
  const button = screen.getByRole('button', { name: '+' });
  const ring = () => getComputedStyle(button.element()).outlineStyle;
  // The order matters. The second click follows the Escape of the first round, so a key has been
  // pressed before it and there must still be no ring. Enter needs no click first, because the
  // round before has left the focus on the button.
  for (const [open, seen] of [
    [() => userEvent.click(button), 'none'],
    [() => userEvent.click(button), 'none'],
    [() => userEvent.keyboard('{Enter}'), 'solid'],
  ] as const) {
    await open();
    await expect.element(screen.getByRole(role)).toBeVisible();
    await userEvent.keyboard('{Escape}');
    await expect.element(button).toHaveFocus();
    expect(ring()).toBe(seen);
  }
});

/**
 * The menu opens from the `contextmenu` event of a focusable area, so there is no button to press.
 */
function Board() {
  const [isOpen, setOpen] = useState(false);
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: keys work on it, as on a canvas
    <section aria-label="Холст" tabIndex={0} style={{ height: 300 }} onContextMenu={() => setOpen(true)}>
      {isOpen && (
        <Menu label="Действия" onClose={() => setOpen(false)}>
          <MenuItem>Копировать</MenuItem>
          <MenuItem>Вставить</MenuItem>
        </Menu>
      )}
    </section>
  );
}

test('a menu that is opened by mouse shows no ring before the next key, whatever key was pressed earlier', async () => {
  const screen = await render(<Board />);
  await userEvent.click(screen.getByLabelText('Холст'));
  // A key press before the right click is what could make the browser draw a ring on the first
  // item.
  await userEvent.keyboard('d');
  await userEvent.click(screen.getByLabelText('Холст'), { button: 'right' });
  const ringOf = (name: string) => getComputedStyle(screen.getByRole('menuitem', { name }).element()).outlineStyle;
  await expect.element(screen.getByRole('menuitem', { name: 'Копировать' })).toHaveFocus();
  expect(ringOf('Копировать')).toBe('none');
  // The arrow moves from the first item to the second, and this key press brings the ring.
  await userEvent.keyboard('{ArrowDown}');
  expect(ringOf('Вставить')).toBe('solid');
});

/** Its button goes with what it deletes. */
function Editor() {
  // The button stays while the stage is `asked`. Closing the dialog sets `deleted`, which removes
  // both together, so the focus can't return to where it came from.
  const [stage, setStage] = useState<'before' | 'asked' | 'deleted'>('before');
  return (
    <>
      <PageTitle>Дизайны</PageTitle>
      <PageTitle>Редактор</PageTitle>
      {stage !== 'deleted' && (
        <button type="button" onClick={() => setStage('asked')}>
          Удалить
        </button>
      )}
      {stage === 'asked' && (
        <ModalDialog title="Удалить страницу" onClose={() => setStage('deleted')}>
          Назад
        </ModalDialog>
      )}
    </>
  );
}

test('when the button is gone, the heading of what lies on top has the focus', async () => {
  const screen = await render(<Editor />);
  await userEvent.click(screen.getByRole('button'));
  await expect.element(screen.getByRole('dialog')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  // Of the two headings the later one is expected, as `focusPageTitle` takes the last in the
  // document.
  await expect.element(screen.getByRole('heading', { name: 'Редактор' })).toHaveFocus();
});
