import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import { createTestStudio } from '../testing/createTestStudio';

const star = createProject('Звезда');

const editedAt = (title: string, time: string) => ({ ...star, title, updatedAt: `2030-01-01T00:00:0${time}.000Z` });

/** A window of a browser in which nobody is signed in; all of them share its store. */
async function openWindow() {
  const { studio, events, device } = createTestStudio();
  studio.start();
  await studio.projects.openProject(star, { fromStore: true });
  return {
    project: () => studio.state.openWork?.project,
    async edit(title: string, time: string) {
      studio.projects.snapshotRef.current = editedAt(title, time);
      await studio.editor.onSave(editedAt(title, time));
    },
    async comeBack() {
      events.dispatchEvent(new Event('focus'));
      await vi.waitFor(() => expect(device.calls.at(-1)).toBe('readLocalProject'));
      await new Promise((resolve) => setTimeout(resolve, 20));
    },
  };
}

test('whoever comes back to a window goes on with what another one has saved, but keeps what is newer here', async () => {
  await createTestStudio().device.saveLocalProject(star, 'guest');
  const [first, second] = [await openWindow(), await openWindow()];
  await first.edit('Первое окно', '1');
  await second.comeBack();
  expect(second.project()?.title).toBe('Первое окно');
  await second.edit('Второе окно', '2');
  await second.comeBack();
  await first.comeBack();
  expect([first.project()?.title, second.project()?.title]).toEqual(['Второе окно', 'Первое окно']);
});

test('a project that another window deleted goes on as a new one', async () => {
  const { device } = createTestStudio();
  await device.saveLocalProject(star, 'guest');
  const window = await openWindow();
  await device.deleteLocalProject(star.id, 'guest');
  await window.comeBack();
  expect(window.project()).toMatchObject({ title: 'Звезда', id: expect.not.stringContaining(star.id) });
  expect(await device.readLocalProject(window.project()?.id ?? '', 'guest')).toBeDefined();
  expect(await device.readLocalProject(star.id, 'guest')).toBeUndefined();
});
