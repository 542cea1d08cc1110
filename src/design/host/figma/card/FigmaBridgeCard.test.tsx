/*
 * Draws the card in a real browser and checks which tools each tab and search shows, then how the
 * plugin's download ends for three different answers of the server.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { FigmaBridgeCard } from './FigmaBridgeCard';

async function open(changes: Partial<Parameters<typeof FigmaBridgeCard>[0]> = {}) {
  // Spies for the callbacks; `changes` come after them and can replace any property.
  const on = { onToggleFigmaSaved: vi.fn(), onImportFigma: vi.fn(), notify: vi.fn() };
  await render(<FigmaBridgeCard tab="templates" figmaSaved={false} {...on} {...changes} />);
  return on;
}

// The last column is the number of articles. The user's own tab stays empty even with the tool
// saved, and the search is in capitals to show that case doesn't matter.
test.each([
  ['all tools', {}, 2],
  ['the saved ones', { tab: 'saved', figmaSaved: true }, 1],
  ['nothing of the user’s own', { tab: 'yours', figmaSaved: true }, 0],
  ['what is searched for', { searchQuery: 'FIGMA' }, 1],
])('the tools: %s', async (_, shown, count) => {
  await open(shown);
  expect(page.getByRole('article').elements()).toHaveLength(count);
});

test('a page in place of the plugin is told and not saved, and the plugin is downloaded whole', async () => {
  const { notify } = await open();
  // Stops the link's click, so that no real download starts while it is still counted.
  const clicked = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {});
  const answer = vi.spyOn(window, 'fetch');
  const download = page.getByRole('button', { name: 'Скачать плагин Figma' });
  // A wrong type, then the right type with a wrong body, then a body that begins with PK as ZIP
  // files do.
  for (const [body, type, text] of [
    ['<!doctype html>', 'text/html', 'Файл сейчас недоступен. Попробуйте ещё раз.'],
    ['нет', 'application/zip', 'Не удалось загрузить файл целиком. Попробуйте ещё раз.'],
    ['PK и остальное', 'application/zip', 'Плагин Figma: скачивание началось.'],
  ]) {
    answer.mockResolvedValueOnce(new Response(body, { headers: { 'Content-Type': type } }));
    await download.click();
    await vi.waitFor(() => expect(notify).toHaveBeenLastCalledWith(text));
  }
  // Three presses, but only the last answer got as far as saving.
  expect(clicked).toHaveBeenCalledTimes(1);
});
