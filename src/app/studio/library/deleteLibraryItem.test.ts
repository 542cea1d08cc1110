/*
 * Checks what the confirmed deletion of a project does to its two copies, in the cloud and on the
 * device, and which notice the user reads afterwards. homeWithStar saves one project to both
 * places, and the tests then disturb that state before the deletion or while one of its requests
 * is held. Results are compared as pairs with the cloud's count first, so [1, 0] means that the
 * device's copy alone is gone. The IndexedDB implementation in memory is imported first, so that
 * it is in place before the device code uses it.
 */
import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import { summaryOf } from '../../device/projectSummaries';
import { stateName } from '../../device/stateName';
import { anna, boris, createTestStudio } from '../testing/createTestStudio';

const star = createProject('Звезда');

/** Anna's home page with the star, which the cloud holds too. */
async function homeWithStar() {
  const test = createTestStudio(anna);
  const { studio, server, device } = test;
  studio.start();
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  await studio.projects.openProject(star);
  await studio.editor.onSave(star);
  studio.editor.onClose();
  const { account } = studio.state;
  return {
    ...test,
    // The scope comes from the account that was signed in when the home page was made, so the
    // second number still counts Anna's projects after somebody else has signed in.
    copies: async () => [server.projects.anna.length, (await device.listLocalProjects(account.scope)).length],
    remove() {
      // This summary describes the star as it was first saved. Once a test has put another title
      // on the device, the state name differs from that of the record, and deleteProject refuses
      // before it asks the cloud.
      studio.cards.askToDelete(summaryOf({ project: star, state: stateName(star), dirty: false }));
      return studio.cards.confirmDeletion();
    },
  };
}

type Home = Awaited<ReturnType<typeof homeWithStar>>;

test.each<[string, (home: Home) => unknown, string, number[]]>([
  ['everywhere', () => {}, 'Проект удалён', [0, 0]],
  [
    'on the device only while it is in conflict',
    ({ studio }) => studio.store.setState({ conflictIds: new Set([star.id]) }),
    'Проект удалён',
    [1, 0],
  ],
  [
    'everywhere as soon as the server is back for a page that began without it',
    ({ studio }) => studio.store.setState({ isCloudReachable: false }),
    'Проект удалён',
    [0, 0],
  ],
  [
    'nowhere while the cloud can’t be reached',
    ({ studio, server }) => {
      studio.store.setState({ isCloudReachable: false });
      // The flag alone wouldn't keep the project, as the case above shows. Only when the new
      // question about the session fails too does the deletion stop, with both copies left.
      server.failNext('loadSessionUser', new TypeError('Failed to fetch'));
    },
    'Облако недоступно. Открыты копии проектов на устройстве.',
    [1, 1],
  ],
  [
    'nowhere when another window changed it',
    ({ device, studio }) => device.saveLocalProject({ ...star, title: 'Другая' }, studio.state.account.scope),
    'Проект изменился. Откройте его ещё раз.',
    [1, 1],
  ],
  [
    'nowhere when another one has its version since the cloud’s data came back from a backup',
    ({ server }) => Object.assign(server.projects.anna[0], { project: { ...star, title: 'Кот' }, checksum: 'Кот' }),
    'Версия устарела',
    [1, 1],
  ],
])('a project is deleted %s', async (_, before, notice, copies) => {
  const home = await homeWithStar();
  await before(home);
  await home.remove();
  expect(home.studio.state).toMatchObject({ notice, overlays: {} });
  expect(await home.copies()).toEqual(copies);
});

test('a deletion waits for the upload on its way and deletes what that made', async () => {
  const { studio, server, device, copies, remove } = await homeWithStar();
  const upload = server.hold('uploadCloudProject');
  const edited = { ...star, title: 'Новая' };
  await device.saveLocalProject(edited, studio.state.account.scope);
  const saving = studio.library.saveProject(edited);
  await upload.reached;
  studio.cards.askToDelete(summaryOf({ project: edited, state: stateName(edited), dirty: true }));
  const deleting = studio.cards.confirmDeletion();
  // An upload asked for during the deletion must not bring the project back, so it is awaited with
  // the others before the copies are counted.
  const again = studio.library.queueCloudUpload(star.id, studio.state.account);
  upload.release();
  await Promise.all([saving, deleting, again]);
  expect(await copies()).toEqual([0, 0]);
  // The record is gone by now, and deleteProject treats a missing record like a changed one.
  await remove();
  expect(studio.state.notice).toBe('Проект изменился. Откройте его ещё раз.');
});

test('another account ends a deletion without a word', async () => {
  const { studio, server, copies, remove } = await homeWithStar();
  const request = server.hold('deleteCloudProject');
  const deleting = remove();
  await request.reached;
  server.user = boris;
  await studio.account.refreshAccount();
  request.release();
  await deleting;
  expect(studio.state.notice).toBe('');
  // The request was already with the server, so the cloud's copy goes, but the deletion ends
  // before deleteLocalProject and leaves Anna's copy on the device.
  expect(await copies()).toEqual([0, 1]);
});

test('a guest’s project that another window changed can be deleted once it was refused', async () => {
  const { studio, device } = createTestStudio();
  studio.start();
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  await device.saveLocalProject(star, studio.state.account.scope);
  await studio.account.loadLocalProjects(studio.state.account);
  await device.saveLocalProject({ ...star, title: 'Другая' }, studio.state.account.scope);
  // The refusal in the first round also lists the device's projects anew. The second round
  // therefore passes a summary that matches the record, and succeeds.
  for (const notice of ['Проект изменился. Откройте его ещё раз.', 'Проект удалён']) {
    studio.cards.askToDelete(studio.state.projects[0]);
    await studio.cards.confirmDeletion();
    expect(studio.state.notice).toBe(notice);
  }
});
