/*
 * These tests save projects through a studio that has a test server and a local store on a
 * simulated IndexedDB, then compare the device's record with what the server holds. Most begin
 * with a project at version 1 and watch `dirty`, `baseVersion` and `conflict` while an edit goes
 * first to the device and then to the cloud. Calls that are held and released put overlapping
 * steps in a fixed order, and refused calls show what stays on the device and what the user is
 * told. The last tests cover guests' projects moving into an account and making room on a full
 * device.
 */
import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import { conflictText } from '#platform';
import { accountScope, guestScope } from '../../device/LocalProjectRecord';
import { anna, createTestStudio } from '../testing/createTestStudio';

const star = createProject('Звезда');

/** A studio in which Anna has the star open, which the cloud holds as version 1. */
async function openStar() {
  // Inside this helper the name hides vitest's `test`.
  const test = createTestStudio(anna);
  const { studio, device } = test;
  studio.start();
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  await studio.projects.openProject(star);
  await studio.editor.onSave(star);
  // The scope is taken once, so `record` goes on reading Anna's copy even after a test has signed
  // her out.
  const { scope } = studio.state.account;
  return {
    ...test,
    record: () => device.readLocalProject(star.id, scope),
    /** Does what the editor does after an edit. */
    save(title: string) {
      // The spread keeps the star's id, so each save is a further edit of the same project and not
      // a new one.
      const project = { ...star, title };
      studio.editor.snapshotRef.current = project;
      return studio.editor.onSave(project);
    },
  };
}

// The held upload has already stored title 1 as version 2; only its answer is kept back. Titles 2
// and 3 meanwhile reach the device, so the next upload sends title 3 as version 3. The last one
// finds a clean record, and a version 4 would mean that it had sent the same work again.
test('uploads of one project follow one another, and the last finds nothing left to send', async () => {
  const { server, record, save } = await openStar();
  const upload = server.hold('uploadCloudProject');
  const saves = [save('1')];
  await upload.reached;
  saves.push(save('2'), save('3'));
  await vi.waitFor(async () => expect((await record())?.project.title).toBe('3'));
  expect(server.projects.anna).toMatchObject([{ version: 2 }]);
  upload.release();
  await Promise.all(saves);
  expect(server.projects.anna).toMatchObject([{ version: 3, project: { title: '3' } }]);
  expect(await record()).toMatchObject({ dirty: false, baseVersion: 3 });
});

test('an editor that closes while its last save goes on raises no conflict', async () => {
  const { studio, server, device, record, save } = await openStar();
  // Three holds set the order: the device write waits until closing has started a comparison, and
  // that comparison waits until the server has stored version 2. The list then shows version 2
  // while the device's record is still based on version 1, which looks just like an edit from
  // another device.
  const [stored, revision, upload] = [
    device.hold('saveEditedProject'),
    server.hold('fetchApi'),
    server.hold('uploadCloudProject'),
  ];
  const saving = save('Закрыта');
  studio.editor.onClose();
  await revision.reached;
  stored.release();
  await upload.reached;
  // The server's list now holds the version whose confirmation is still on its way.
  revision.release();
  await vi.waitFor(() => expect(server.calls).toContain('listCloudProjects'));
  // The pause gives a comparison that doesn't wait for the upload time to mark a conflict. Without
  // it the confirmation could arrive first and hide the mistake.
  await new Promise((resolve) => setTimeout(resolve, 20));
  upload.release();
  await saving;
  await studio.library.forceSync(studio.state.account);
  expect(await record()).toMatchObject({ dirty: false, baseVersion: 2, conflict: false });
  expect(studio.state.notice).toBe('');
});

// The save starts from version 1, so only an answer with the star's id and version 2 would confirm
// it. Each row breaks one part of that, and the record has to stay dirty at base version 1.
test.each([
  ['another project', { id: 'moon', version: 2 }],
  ['another version', { id: star.id, version: 3 }],
  ['nothing', undefined],
])('an answer that confirms %s leaves the project to be uploaded again', async (_, project) => {
  const { studio, server, record, save } = await openStar();
  server.uploadCloudProject = async () => ({ project });
  const saving = save('Новая');
  await expect(saving).rejects.toMatchObject({ message: 'Не удалось сохранить проект.', localSaved: true });
  expect(await record()).toMatchObject({ dirty: true, baseVersion: 1, project: { title: 'Новая' } });
  expect(studio.state.saveStatus).toBe('На устройстве · облако недоступно');
});

/** The next upload arrives on the server, but nobody hears of it. */
function loseAnswer(server: Awaited<ReturnType<typeof openStar>>['server']) {
  const { uploadCloudProject } = server;
  server.uploadCloudProject = async (...upload) => {
    // The real method is put back before the upload runs, so just one answer is lost. The server
    // has stored the work by the time the error is thrown, which leaves it one version ahead of
    // the device's record.
    server.uploadCloudProject = uploadCloudProject;
    await uploadCloudProject(...upload);
    throw new TypeError('Failed to fetch');
  };
}

test('after a lost answer the next save reaches the cloud, and the editor hears of it', async () => {
  const { studio, server, events, record, save } = await openStar();
  const heard: string[] = [];
  for (const name of ['brindlarc-project-uploaded', 'frestovane-upload-failed'])
    events.addEventListener(name, () => heard.push(name));
  loseAnswer(server);
  await expect(save('Без ответа')).rejects.toMatchObject({ localSaved: true });
  expect(studio.state.saveStatus).toBe('На устройстве · облако недоступно');
  await save('Следующая');
  expect(studio.state.saveStatus).toBe('Сохранено в аккаунте');
  expect(heard).toEqual(['frestovane-upload-failed', 'brindlarc-project-uploaded']);
  // Version 1 is the opening save, version 2 the one whose answer was lost, and version 3 this
  // save. The unconfirmed version 2 must count as the device's own work, or the record would end
  // in conflict.
  expect(await record()).toMatchObject({ dirty: false, baseVersion: 3, conflict: false });
  expect(server.projects.anna).toMatchObject([{ version: 3, project: { title: 'Следующая' } }]);
});

// Both rows change the server directly, so the device's record still has base version 1 when the
// save is sent. The first puts a foreign version 2 in the way, the second leaves no project there
// at all.
test.each<[string, string, (server: Awaited<ReturnType<typeof openStar>>['server']) => unknown]>([
  [
    'another device went on from the same version',
    'Есть разные версии · создайте копию',
    (server) => server.uploadCloudProject({ ...star, title: 'Чужая' }, 1, anna.id),
  ],
  [
    'another device deleted the project',
    'Удалён на другом устройстве · создайте копию',
    async (server) => {
      await server.uploadCloudProject(star, 1, anna.id);
      server.projects.anna = [];
    },
  ],
])('an upload names the conflict at once when %s', async (_, saveStatus, disturb) => {
  const { studio, server, record, save } = await openStar();
  await disturb(server);
  const saving = save('Моя');
  await expect(saving).rejects.toMatchObject({ localSaved: true, isConflict: true });
  expect(studio.state).toMatchObject({ saveStatus, conflictIds: new Set([star.id]) });
  expect(await record()).toMatchObject({ project: { title: 'Моя' }, conflict: true });
  // The card says the same, also after the next edit.
  const shown = () => conflictText(studio.state.projects[0].isGone);
  expect(shown()).toBe(saveStatus);
  // The project is still in conflict, so this save may reject too; only the text on the card
  // matters here.
  await save('Ещё').catch(() => {});
  expect(shown()).toBe(saveStatus);
});

test('what the server finds too large is told once and not sent again until it changes', async () => {
  const { studio, server, record, save } = await openStar();
  const tries = () => server.calls.filter((call) => call === 'uploadCloudProject').length;
  server.failNext('uploadCloudProject', Object.assign(new Error('До 12 МБ'), { status: 413 }));
  await expect(save('Огромная')).rejects.toMatchObject({ localSaved: true, status: 413 });
  expect(studio.state).toMatchObject({
    saveStatus: 'Слишком большой для облака',
    notice: expect.stringContaining('«Огромная»'),
  });
  // The notice is cleared and the uploads are counted first, so that a repeated message or a
  // second attempt during closing and syncing would show. The record stays dirty all the while,
  // and only the changed project goes out.
  studio.pages.hideNotice();
  const before = tries();
  await studio.projects.closeProject();
  await studio.library.forceSync(studio.state.account);
  expect([tries(), studio.state.notice, studio.state.isCloudSilent]).toEqual([before, '', false]);
  expect(await record()).toMatchObject({ dirty: true });
  await studio.projects.openProject(star, { fromStore: true });
  await save('Меньше');
  expect(server.projects.anna).toMatchObject([{ project: { title: 'Меньше' } }]);
});

// The second row has the same status 413 as a project that is too large, but its code marks the
// answer as not the server's own. The status line must therefore name the proxy instead of the
// project's size.
test.each([
  ['without room in the cloud', { status: 507 }, 'в облаке нет места'],
  ['behind a proxy that stops large requests', { status: 413, code: 'foreign-answer' }, 'прокси сервера не пропускает'],
])('%s the work stays here and the user reads why, not that the cloud is gone', async (_, refusal, where) => {
  const { studio, server, save } = await openStar();
  const refuse = () => server.failNext('uploadCloudProject', Object.assign(new Error('Причина'), refusal));
  refuse();
  await expect(save('Новая')).rejects.toMatchObject({ localSaved: true });
  expect(studio.state).toMatchObject({ saveStatus: `На устройстве · ${where}`, notice: 'Причина' });
  // The refusal is set up anew before each step that may upload, so that closing and syncing meet
  // it as well.
  refuse();
  await studio.projects.closeProject().catch(() => {});
  refuse();
  await studio.library.forceSync(studio.state.account);
  expect(studio.state).toMatchObject({ isCloudSilent: false, notice: 'Причина' });
});

test('a last save that fails after the editor was closed holds up no comparison with the cloud', async () => {
  const { studio, server, save } = await openStar();
  // Holding this call keeps the comparison that closing starts from finishing before the save has
  // failed. Once released, it must find the dirty record and send it.
  const comparison = server.hold('fetchApi');
  server.failNext('uploadCloudProject', new TypeError('Failed to fetch'));
  const saving = save('Последняя');
  studio.editor.onClose();
  await comparison.reached;
  await expect(saving).rejects.toMatchObject({ localSaved: true });
  comparison.release();
  await vi.waitFor(() => expect(server.projects.anna).toMatchObject([{ project: { title: 'Последняя' } }]));
});

test('a version that is confirmed after another window signed out counts at the next sign-in', async () => {
  const { studio, server, record, save } = await openStar();
  const upload = server.hold('uploadCloudProject');
  const saving = save('Поздняя');
  await upload.reached;
  server.loadSessionUser = async () => null;
  await studio.account.refreshAccount();
  expect(studio.state.account.user).toBeNull();
  upload.release();
  await saving;
  expect(await record()).toMatchObject({ dirty: false, baseVersion: 2 });
});

test.each([
  ['at once', false],
  ['as soon as there is a connection', true],
])('what a guest made moves into the account, and into the cloud %s', async (_, isCutOff) => {
  const { studio, server, device, clock } = createTestStudio(anna);
  await device.saveLocalProject(star, guestScope);
  studio.start();
  await vi.waitFor(() => expect(studio.state.hasGuestProjects).toBe(true));
  await vi.waitFor(() => expect(studio.state.isCloudListed).toBe(true));
  if (isCutOff) server.failNext('uploadCloudProject', new TypeError('Failed to fetch'));
  // A double click.
  await studio.library.askForGuestWork();
  expect(studio.state.overlays.guestWork?.projects).toMatchObject([{ title: 'Звезда' }]);
  const own = new Set([star.id]);
  // Both calls run at once with the same ids, yet the project may be listed only once.
  await Promise.all([studio.library.takeGuestWork(own), studio.library.takeGuestWork(own)]);
  expect(studio.state).toMatchObject({ hasGuestProjects: false, projects: [{ title: 'Звезда' }] });
  expect(await device.hasLocalProjects(guestScope)).toBe(false);
  // The clock moves on only after the first attempt was made, so that the later upload is a retry
  // and not that attempt.
  if (isCutOff)
    await vi.waitFor(() => expect(server.calls.filter((call) => call === 'uploadCloudProject')).toHaveLength(1));
  clock.pass(25_000);
  await vi.waitFor(() => expect(server.projects.anna).toMatchObject([{ project: { title: 'Звезда' } }]));
});

test('of all that guests have made here, only what the user calls theirs moves into the account', async () => {
  const { studio, device } = createTestStudio(anna);
  await studio.account.refreshAccount();
  const moon = createProject('Луна');
  for (const project of [star, moon]) await device.saveLocalProject(project, guestScope);
  await studio.library.askForGuestWork();
  await studio.library.takeGuestWork(new Set([moon.id]));
  expect(studio.state).toMatchObject({ hasGuestProjects: true, projects: [{ title: 'Луна' }], overlays: {} });
  expect(await device.listLocalProjects(guestScope)).toMatchObject([{ project: { title: 'Звезда' } }]);
  // The moon has moved and the star was left behind on purpose, so removing it leaves the guest
  // scope empty.
  await device.deleteLocalProject(star.id, guestScope);
});

test('a guest who wants to publish signs in and goes on with that very project, once they have said that it is theirs', async () => {
  const { studio, server, device } = createTestStudio();
  await device.saveLocalProject(star, guestScope);
  studio.start();
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  studio.projects.publishTemplate(star);
  expect(studio.state.overlays).toMatchObject({ welcome: true });
  // The server must know Anna before the event is sent, since the event makes the studio look up
  // who is signed in.
  server.user = anna;
  studio.services.surroundings.events.dispatchEvent(
    new CustomEvent('brindlarc-auth-changed', { detail: { ok: true } }),
  );
  await vi.waitFor(() => expect(studio.state.overlays.guestWork?.projects).toMatchObject([{ title: 'Звезда' }]));
  expect(studio.state).toMatchObject({ page: 'home', projects: [], hasGuestProjects: true });
  await studio.library.takeGuestWork(new Set([star.id]));
  expect(studio.state).toMatchObject({
    page: 'home',
    projects: [{ title: 'Звезда' }],
    hasGuestProjects: false,
    overlays: { templatePublish: { title: 'Звезда' } },
  });
  // `toMatchObject` ignores additional keys, so the absence of the question needs a check of its
  // own.
  expect(studio.state.overlays).not.toHaveProperty('guestWork');
});

test('on a full device only works give way that this server has, as it has them', async () => {
  const { studio, server, device } = createTestStudio(anna);
  await studio.account.refreshAccount();
  const { origin, scope } = studio.state.account;
  const there = { id: star.id, project: star, version: 1, checksum: 'there' };
  server.projects = { boris: [there], vera: [there] };
  // Only `held` matches the server in origin, version and checksum. `newer` has version 2 where
  // the server has 1, so that copy may be the last one, and `elsewhere` belongs to another origin.
  // The first call can thus free one scope, and the second finds nothing more to give up.
  const [held, newer, elsewhere] = [
    accountScope(origin, 'boris'),
    accountScope(origin, 'vera'),
    accountScope('https://other.test', 'boris'),
  ];
  for (const other of [held, elsewhere]) await device.storeRemoteProject(there, other);
  // The server came back from a backup.
  await device.storeRemoteProject({ ...there, version: 2, checksum: 'lost' }, newer);
  expect(await studio.library.makeRoom(scope)).toBe(true);
  expect(await studio.library.makeRoom(scope)).toBe(false);
  for (const other of [held, newer, elsewhere]) expect(await device.hasLocalProjects(other)).toBe(other !== held);
});
