/*
 * Renames two layers through the dialog in a real browser, typing at once because the name field
 * has the focus.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createEditor } from '#design/editor';
import { LayerRenaming } from './LayerRenaming';

test('a part of all names is replaced as it was typed, and counted', async () => {
  const editor = createEditor();
  const ids = ['Фон (1)', 'Фон (2)'].map((name) => editor.createShape('RECTANGLE', 0, 0, 10, 10, undefined, name));
  editor.select(ids);
  const onClose = vi.fn();
  await render(<LayerRenaming editor={editor} act={(command) => void command()} onClose={onClose} />);
  await userEvent.keyboard('Слой');
  await page.getByRole('button', { name: 'Номер ↓' }).click();
  await page.getByRole('textbox', { name: 'Что заменить' }).fill('Фон (');
  await userEvent.keyboard('{Enter}');
  // "Фон (" is replaced as plain text and the rest, "1)", stays. Counting down from two layers
  // gives 2 and then 1, hence "Слой 21)" and "Слой 12)".
  expect(ids.map((id) => editor.getNode(id)?.name)).toEqual(['Слой 21)', 'Слой 12)']);
  expect(onClose).toHaveBeenCalled();
});
