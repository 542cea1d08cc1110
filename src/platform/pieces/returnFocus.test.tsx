/*
 * Opens a dialog from its button, first by mouse and then by Enter, closes it with Escape each
 * time, and checks that the button has the focus again and whether an outline is drawn around it.
 */
import { useState } from 'react';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { TooltipLayer } from '../tooltips/TooltipLayer';
import { ModalDialog } from './ModalDialog';

function Page() {
  const [isOpen, setOpen] = useState(false);
  return (
    <TooltipLayer>
      <button type="button" title="Новый проект" onClick={() => setOpen(true)}>
        +
      </button>
      {isOpen && (
        <ModalDialog title="Новая анимация" onClose={() => setOpen(false)}>
          Размер
        </ModalDialog>
      )}
    </TooltipLayer>
  );
}

test('after a dialog its button has the focus, with a ring for those who opened it by keyboard', async () => {
  const screen = await render(<Page />);
  const button = screen.getByRole('button', { name: '+' });
  const ring = () => getComputedStyle(button.element()).outlineStyle;
  for (const [open, seen] of [
    [() => userEvent.click(button), 'none'],
    [() => userEvent.keyboard('{Enter}'), 'solid'],
  ] as const) {
    // The order of the rounds matters: Enter reaches the button only because the first round left
    // the focus there.
    await open();
    await expect.element(screen.getByRole('dialog')).toBeVisible();
    await userEvent.keyboard('{Escape}');
    await expect.element(button).toHaveFocus();
    expect(ring()).toBe(seen);
  }
});
