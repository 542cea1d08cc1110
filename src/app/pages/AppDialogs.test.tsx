/*
 * Opens overlays through the studio's own operations and checks both what `AppDialogs` shows and
 * what stays in `state.overlays`. Each test gets a fresh studio from `openDialogs`, which can swap
 * single room loaders for ones that fail.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createProject } from '#animation/document';
import type { RoomLoaders } from '../studio/otherRooms';
import { createTestStudio } from '../studio/testing/createTestStudio';
import { StudioProvider } from '../studio/useStudio';
import { AppDialogs } from './AppDialogs';

async function openDialogs(rooms: Partial<RoomLoaders> = {}) {
  const { studio } = createTestStudio(null, { rooms });
  const screen = await render(
    <StudioProvider value={studio}>
      <AppDialogs />
    </StudioProvider>,
  );
  return { studio, screen };
}

test('of two open dialogs the later in the order is on top, whichever opened first', async () => {
  const { studio, screen } = await openDialogs();
  // `help` opens first but comes after `newProject` in the table of dialogs, so it lies above.
  // Escape closes `help` alone and leaves `{ newProject: true }`.
  studio.pages.openOverlay('help');
  studio.pages.openOverlay('newProject');
  await expect.element(screen.getByRole('dialog', { name: 'Новая анимация' })).toBeInTheDocument();
  await userEvent.keyboard('{Escape}');
  expect(studio.state.overlays).toEqual({ newProject: true });
});

test('a design from Figma stays under review until it is saved', async () => {
  const { studio, screen } = await openDialogs();
  const review = { project: createProject('Логотип'), warnings: ['Тени упрощены'] };
  studio.pages.openOverlay('figmaReview', { ...review, isSaving: true });
  await expect.element(screen.getByText('Тени упрощены')).toBeVisible();
  await expect.element(screen.getByRole('button', { name: 'Сохранение…' })).toBeDisabled();
  // While `isSaving` is true, Escape must not close the dialog. Opening the same overlay again
  // replaces what it is about, and with `isSaving: false` it can be closed.
  await userEvent.keyboard('{Escape}');
  expect(studio.state.overlays.figmaReview).toBeDefined();
  studio.pages.openOverlay('figmaReview', { ...review, isSaving: false });
  await screen.getByRole('button', { name: 'Закрыть' }).click();
  expect(studio.state.overlays.figmaReview).toBeUndefined();
});

test('a dialog that could not be loaded closes and says why', async () => {
  const { studio } = await openDialogs({
    extensionScreens: async () => {
      throw new Error('Нет сети');
    },
  });
  studio.pages.openOverlay('templatePicker');
  // The notice needs polling because the loader fails later. The overlay is closed before the
  // failure is notified, so the next line can check it without waiting.
  await expect.poll(() => studio.state.notice).toBe('Нет сети');
  expect(studio.state.overlays).toEqual({});
});
