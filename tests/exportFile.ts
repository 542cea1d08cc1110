import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright';

/** The open project as a file, by the format's name in the export dialog. */
export async function exportFile(page: Page, format: string): Promise<Buffer> {
  await page.getByRole('button', { name: 'Экспорт', exact: true }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('button', { name: format }).click();
  const download = page.waitForEvent('download');
  await dialog.getByRole('button', { name: 'Экспортировать' }).click();
  const content = await readFile(await (await download).path());
  await dialog.getByRole('button', { name: 'Закрыть' }).first().click();
  await dialog.waitFor({ state: 'detached' });
  return content;
}
