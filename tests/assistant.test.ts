import type { Page } from 'playwright';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openAiProvider, type ProviderCall, planAnswers } from '../server/testing/openAiProvider';
import { openStudio, type Studio } from './openStudio';

let provider: Awaited<ReturnType<typeof openAiProvider>>;
let studio: Studio;
// The provider has to run first, as the studio is given its address on opening.
beforeAll(async () => {
  provider = await openAiProvider(answer);
  studio = await openStudio({ FRESTOVANE_OPENAI: provider.address });
});
afterAll(async () => {
  await studio.close();
  provider.close();
});

/** Moves the first layer of the composition, and then one that isn't there when asked for too much. */
function answer({ said, headers }: ProviderCall) {
  // The reply repeats the key it got, which lets the test see that the page masks it.
  if (headers.authorization !== 'Bearer sk-right')
    return { status: 401, body: { error: { message: `Wrong key: ${headers.authorization}` } } };
  // The last message holds the user's prompt, then the composition as JSON, from which the id of a
  // real layer is taken.
  const [prompt, context] = said[said.length - 1].split('The open composition:');
  // No answer is planned for this prompt; the test stops the request instead.
  if (prompt.includes('Подумай')) return undefined;
  const { id } = JSON.parse(context).document.layers[0];
  const keys = [0, 1].map((time) => ({ time, value: time * 100 }));
  return planAnswers.openai({
    summary: 'Звезда плавно появится.',
    operations: [
      { op: 'setKeyframes', layerId: id, property: 'opacity', keys },
      { op: 'addLayer', ref: 'sun', kind: 'ellipse', properties: { name: 'Солнце' } },
      ...(prompt.includes('лишнее') ? [{ op: 'removeLayer', layerId: 'moon' }] : []),
    ],
  });
}

test('the assistant’s plan is read first, applied whole and undone whole', async () => {
  const page = await studio.openPage();
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const layers = () => layerNames(page);
  await button('Начать без входа').click();
  await button('Создать анимацию').click();
  await button('Создать проект').click();
  await button('Фигуры').click();
  await button('Звезда').click();
  await expect.poll(layers).toHaveLength(1);
  // Kept for both comparisons at the end: the applied plan must add to this list, and undoing must
  // restore it exactly.
  const before = await layers();

  await button('AI · текущий проект').click();
  await page.getByLabel('Модель').fill('a-model');
  await page.getByLabel('API-ключ').fill('sk-wrong');
  const request = page.getByLabel('Запрос AI');
  await request.fill('Сделай лишнее');
  await request.press('Control+Enter');
  await page.getByText('Wrong key: Bearer •••').waitFor();
  await page.getByLabel('API-ключ').fill('sk-right');
  await button('Отправить').click();
  // One operation names a missing layer, so the plan is refused. Had its other operations gone
  // through, «Солнце» would appear twice in the list checked after applying.
  await page.getByText('Слой отсутствует или заблокирован: «moon».').waitFor();

  await request.fill('Подумай');
  await button('Отправить').click();
  await button('Остановить').click();
  // Stopping must end the call at the provider too, not just in the page, and the prompt stays in
  // its field.
  await expect.poll(() => provider.calls.at(-1)?.hasEnded).toBe(true);
  expect(await request.inputValue()).toBe('Подумай');

  await request.fill('Плавно появиться');
  await button('Отправить').click();
  await page.getByText('Предложение · 2 изменения').waitFor();
  // The number in brackets is that of the keys, which stand at times 0 and 1.
  expect(await page.getByRole('dialog').getByRole('listitem').allTextContents()).toEqual([
    `Поставить ключи · ${before[0]} · Прозрачность (2)`,
    'Создать слой · Солнце',
  ]);
  // A key that is held a little too long presses nothing else.
  await button('Применить к проекту').press('Enter');
  await page.keyboard.press('Enter');
  await page.getByText('Готово. Все изменения можно отменить одним действием.').waitFor();
  await page.keyboard.press('Escape');
  await expect.poll(layers).toEqual(['Солнце', ...before]);
  // A single undo has to take back both the keyframes and the new layer.
  await button('Отменить действие').click();
  await expect.poll(layers).toEqual(before);
});

/** From top to bottom, as the timeline lists them. */
function layerNames(page: Page): Promise<string[]> {
  return page.getByRole('button', { name: /^Открыть слой / }).allTextContents();
}
