/*
 * Drives the palette in a browser through keys and clicks, then reads the outcome from the page's
 * roles and from one shared spy. Editor plays the host that owns the open mode, and openPalette
 * brings a test to a known start: an emptied spy, an open palette and the focus in its search
 * field.
 */
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { ModalDialog } from '../pieces/ModalDialog';
import { CommandPalette } from './CommandPalette';
import type { PaletteCommand, PaletteMode } from './PaletteCommand';

const ran = vi.fn<(label: string, focused: string | undefined) => void>();

function command(label: string, rest: Partial<PaletteCommand> = {}): PaletteCommand {
  return {
    id: label,
    category: 'Правка',
    label,
    // The focused element is read while the command runs, so the spy also shows whether the focus
    // was back on the opening button by then.
    run: () => ran(label, document.activeElement?.textContent),
    ...rest,
  };
}

const commands = [
  command('Отменить', { shortcut: 'Mod+Z' }),
  command('Повторить', { shortcut: 'Mod+Shift+Z', disabled: true }),
  command('Импорт', { keywords: 'экспорт' }),
  command('Экспорт'),
];

function Editor() {
  const [mode, setMode] = useState<PaletteMode | null>(null);
  return (
    <>
      <button type="button" onClick={() => setMode('commands')}>
        Палитра
      </button>
      <CommandPalette
        open={mode !== null}
        mode={mode ?? 'commands'}
        commands={commands}
        onClose={() => setMode(null)}
      />
    </>
  );
}

async function openPalette() {
  ran.mockClear();
  const page = await render(<Editor />);
  await page.getByText('Палитра').click();
  const search = page.getByPlaceholder('Поиск команд, эффектов и шорткатов…');
  await expect.element(search).toHaveFocus();
  // The first child of an option is the text of its label, which keeps the shortcut keys behind it
  // out of the result.
  const selected = () => document.querySelector('[aria-selected="true"][role="option"]')?.firstChild?.textContent;
  return { page, selected };
}

test('the arrow keys go around the list, and Enter runs a command when the palette is gone', async () => {
  const { page, selected } = await openPalette();
  expect(selected()).toBe('Отменить');
  await userEvent.keyboard('{ArrowUp}');
  expect(selected()).toBe('Экспорт');
  // Two steps down from the last of four places go round to the second: (3 + 1) % 4 is 0, then 1.
  // That command is disabled, so Enter runs nothing and leaves the palette open.
  await userEvent.keyboard('{ArrowDown}{ArrowDown}{Enter}');
  expect(selected()).toBe('Повторить');
  expect(ran).not.toHaveBeenCalled();
  await userEvent.keyboard('{ArrowUp}{Enter}');
  expect(ran.mock.calls).toEqual([['Отменить', 'Палитра']]);
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
});

test('who types a whole name gets that command, also where an earlier one is found by the same words', async () => {
  const { selected } = await openPalette();
  // The first command has this among its keywords and the last in its label, but no label equals
  // it yet, so place 0 is selected. One more letter completes the second match's label and moves
  // the selection to place 1.
  await userEvent.keyboard('экспор');
  expect(selected()).toBe('Импорт');
  await userEvent.keyboard('т{Enter}');
  expect(ran.mock.calls).toEqual([['Экспорт', 'Палитра']]);
});

test('letters that are typed before the next frame are found in the search', async () => {
  const page = await render(<Editor />);
  // The mock never calls its callback, so the focus that the palette requests for the next frame
  // doesn't come. Its key handler has to move the focus on the first letter.
  const frames = vi.spyOn(window, 'requestAnimationFrame').mockReturnValue(0);
  try {
    await page.getByText('Палитра').click();
    await userEvent.keyboard('mask');
    await expect.element(page.getByRole('combobox')).toHaveValue('mask');
  } finally {
    frames.mockRestore();
  }
});

test('its own shortcuts switch between commands and shortcuts, and close it from where they lead', async () => {
  const { page } = await openPalette();
  const options = () => page.getByRole('option').elements().length;
  // Without Ctrl or Command the question mark is plain text for the search, and no command
  // contains it.
  await userEvent.keyboard('?');
  await expect.element(page.getByText('Ничего не найдено')).toBeVisible();
  await userEvent.keyboard('{Backspace}{Control>}/{/Control}');
  expect(options()).toBe(2);
  await userEvent.keyboard('{Control>}k{/Control}');
  expect(options()).toBe(commands.length);
  await userEvent.keyboard('{Control>}k{/Control}');
  expect(page.getByRole('dialog').elements()).toHaveLength(0);
});

test('it lies above a dialog that stands later on the page', async () => {
  const [closePalette, closeDialog] = [vi.fn(), vi.fn()];
  const page = await render(
    <>
      <CommandPalette open commands={commands} onClose={closePalette} />
      <ModalDialog title="Проект" onClose={closeDialog}>
        Текст
      </ModalDialog>
    </>,
  );
  await expect.element(page.getByRole('combobox')).toHaveFocus();
  // Tab must keep the focus inside the palette, even with another dialog mounted after it.
  await userEvent.keyboard('{Tab}');
  expect(document.activeElement?.closest('[role="dialog"]')?.getAttribute('aria-label')).toBe('Палитра супер-команд');
  await userEvent.keyboard('{Escape}');
  expect(closePalette).toHaveBeenCalledOnce();
  expect(closeDialog).not.toHaveBeenCalled();
});
