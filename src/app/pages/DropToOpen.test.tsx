/*
 * Sends made-up drag events to the page and checks whether `DropToOpen` takes them and what the
 * studio does next. Files and links are told apart by what the `DataTransfer` holds: a `File` adds
 * the type `Files`, while a link has only text data.
 */
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { createProject } from '#animation/document';
import { createTestStudio } from '../studio/testing/createTestStudio';
import { StudioProvider } from '../studio/useStudio';
import { AppDialogs } from './AppDialogs';
import { DropToOpen } from './DropToOpen';

const star = new File([JSON.stringify(createProject('Звезда'))], 'Звезда.vux.json');

/** Whether the page takes the event, which the browser would answer by showing the file. */
function drag(type: string): boolean {
  const dataTransfer = new DataTransfer();
  dataTransfer.items.add(star);
  // `dispatchEvent` returns false once a listener has called `preventDefault`, so the negation
  // gives true for an event that was taken. This needs `cancelable: true`.
  return !document.body.dispatchEvent(new DragEvent(type, { bubbles: true, cancelable: true, dataTransfer }));
}

test('a file that is dropped on the pages opens, but not behind a dialog', async () => {
  const { studio } = createTestStudio();
  const screen = await render(
    <StudioProvider value={studio}>
      <DropToOpen />
      <AppDialogs />
    </StudioProvider>,
  );
  studio.pages.openOverlay('newProject');
  await expect.element(screen.getByRole('dialog')).toBeVisible();
  // Behind a dialog both events are still taken, or the browser would leave the studio to show the
  // file, but neither the cover nor the opening may follow.
  expect([drag('dragover'), drag('drop')]).toEqual([true, true]);
  await expect.element(screen.getByRole('status')).not.toBeInTheDocument();
  studio.pages.closeOverlay('newProject');
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
  expect(studio.state.isOpeningFile).toBe(false);

  expect(drag('dragover')).toBe(true);
  await expect.element(screen.getByText('Отпустите файл, чтобы открыть его')).toBeVisible();
  expect(drag('drop')).toBe(true);
  // The file is read after the event has returned, so the title has to be polled.
  await expect.poll(() => studio.state.openWork?.project.title).toBe('Звезда');
});

test('an address that is dropped on the studio is held back and explained, and a text field takes it', async () => {
  const { studio } = createTestStudio();
  await render(
    <StudioProvider value={studio}>
      <DropToOpen />
      <input aria-label="Название" />
    </StudioProvider>,
  );
  // Sends to the body unless a target is given; the event bubbles, so listeners on the window hear
  // it too.
  const dragLink = (type: string, target: Element = document.body) => {
    const dataTransfer = new DataTransfer();
    dataTransfer.setData('text/uri-list', 'https://example.com/star.png');
    return !target.dispatchEvent(new DragEvent(type, { bubbles: true, cancelable: true, dataTransfer }));
  };
  const field = document.querySelector('input') ?? document.body;
  // Items of the array are evaluated in order, so the notice is read after both events: the field
  // keeps its link and nothing is said.
  expect([dragLink('dragover', field), dragLink('drop', field), studio.state.notice]).toEqual([false, false, '']);
  expect([dragLink('dragover'), dragLink('drop')]).toEqual([true, true]);
  expect(studio.state.notice).toContain('только адрес');
});
