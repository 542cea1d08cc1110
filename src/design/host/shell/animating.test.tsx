/*
 * Browser tests of the way from a design to an animation and back, and of the picture handed over
 * on leaving. They open the editor shell through a helper that returns the mocked host callbacks,
 * act by visible labels, and check what the host was given. The last test closes and reopens the
 * shell within one page, so that what was left behind can be found again.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { cleanup } from 'vitest-browser-react';
import { parseDesignBytes, serializeDesign } from '#design/formats';
import { solid } from '#design/scene/testing';
import { loadDesignParts } from '../testing/loadDesignParts';
import { button, designBytes, designTitle, openDesignShell, patiently } from '../testing/openDesignShell';

beforeAll(loadDesignParts, 120_000);

test('the chosen frame becomes an animation of real layers', async () => {
  const { onAnimate } = await openDesignShell();
  await button('Экран').click();
  await button('Анимировать').click();
  await vi.waitFor(() => expect(onAnimate).toHaveBeenCalled(), patiently);
  const [[project]] = onAnimate.mock.calls;
  expect(project).toMatchObject({ title: 'Лого', width: 200, height: 100, background: 'transparent' });
  expect(project.layers.map(({ fill }) => fill)).toContain('#ff0000');
});

test('the picture of a design comes too late once another one is open', async () => {
  const onPicture = vi.fn();
  let isOpen = true;
  const { registerFlush } = await openDesignShell({ onPicture, isCurrent: () => isOpen });
  await expect.element(designTitle).toBeEnabled();
  const [[leave]] = registerFlush.mock.calls;
  // Leaving starts while the design is current and is awaited only after the flag has flipped.
  // Awaited at once, it would end with the design still current, and the case would not arise.
  const left = leave();
  isOpen = false;
  await left;
  expect(onPicture).not.toHaveBeenCalled();
});

test('whoever leaves a design waits for its picture, also for one that is on its way', async () => {
  const onPicture = vi.fn();
  const { registerFlush } = await openDesignShell({ onPicture });
  await expect.element(designTitle).toBeEnabled();
  const [[leave]] = registerFlush.mock.calls;
  const first = leave();
  // The first call is still unawaited here, so the picture has to be there, exactly once, when the
  // second is done.
  await leave();
  expect(onPicture).toHaveBeenCalledOnce();
  await first;
});

// It opens the editor three times, which takes a busy machine some minutes.
const timeout = 240_000;

test('whoever comes back from the animation of a page is on that page, beside the rulers that were there, and takes back what they did before', {
  timeout,
}, async () => {
  const graph = await parseDesignBytes(await designBytes());
  graph.createNode('ELLIPSE', graph.addPage('Вторая').id, { name: 'Солнце', fills: [solid(1, 1, 0)] });
  const document = { id: 'two', title: '', createdAt: '', updatedAt: '', bytes: await serializeDesign(graph) };
  let left = document;
  const onSave = async (bytes: Uint8Array, title: string) => {
    // The copy keeps the saved file as it was, even if the buffer that was passed is changed
    // afterwards.
    left = { ...document, bytes: bytes.slice() };
    return title;
  };
  const { onAnimate } = await openDesignShell({ document, onSave });
  const undo = page.getByRole('button', { name: /^Отменить/ });
  await button('Карточка').click();
  await page.getByLabelText('Название слоя').fill('Карта');
  await button('Вторая').click();
  await button('Солнце').click();
  // Locators search anew at each use, so this one and `undo` also find the buttons of the reopened
  // shell.
  const rulers = page.getByRole('button', { name: /^Линейки/ });
  await rulers.click();
  await button('Анимировать').click();
  await vi.waitFor(() => expect(onAnimate).toHaveBeenCalled(), patiently);
  await cleanup();
  await openDesignShell({ document: left, onSave });
  await expect.element(button('Солнце')).toBeVisible();
  await expect.element(rulers).toHaveAttribute('aria-pressed', 'true');
  await undo.click();
  await expect.element(button('Карточка')).toBeVisible();
  // One press took back the renaming and brought its page into view. That undo is now disabled
  // shows that changing the page, selecting and toggling the rulers added no steps.
  await expect.element(undo).toBeDisabled();
  await cleanup();
  // Opened for its own sake, a design begins with its first page.
  await openDesignShell({ document });
  await expect.element(button('Экран')).toBeVisible();
});
