/*
 * Checks how a device that has fallen behind catches up with the cloud: when a project is opened,
 * while it lies open, and when it was edited meanwhile. deviceAway gives the device the star at
 * version 1, after which tests change the server directly, past the studio. Passing 25 seconds on
 * the test clock sets off the renewal, and server.hold stops a request so that a test can act
 * while it is on its way. What counts is read from the open work, the editor's snapshot and the
 * device's record, which may differ until a takeover has ended.
 */
import 'fake-indexeddb/auto';
import { expect, onTestFinished, test, vi } from 'vitest';
import { createLayer, createProject } from '#animation/document';
import { showScreen } from '../pages/Screen';
import { anna, createTestStudio } from '../testing/createTestStudio';

const star = createProject('Звезда');

/** A device that had Anna's project before another one went on with it, and has heard nothing since. */
async function deviceAway(changes: Parameters<typeof createTestStudio>[1] = {}) {
  const test = createTestStudio(anna, changes);
  const { studio, server, device } = test;
  // start returns the function that ends the studio, and handing it over here keeps its timers and
  // listeners from reaching into the next test.
  onTestFinished(studio.start());
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  // The star reaches the device by way of the cloud and not through a save, so its record begins
  // without edits and at version 1, the default base of saveElsewhere.
  await server.uploadCloudProject(star, undefined, anna.id);
  await studio.library.sync();
  return {
    ...test,
    title: () => studio.state.openWork?.project.title,
    isComing: () => studio.state.comingProjectId === star.id,
    /** Another device saves the project, which this one has at `base`. */
    saveElsewhere: (title: string, base = 1) =>
      server.uploadCloudProject({ ...star, title, updatedAt: `2031-01-01T00:00:0${base}.000Z` }, base, anna.id),
    // Changes the editor's snapshot and saves nothing; a test that wants it stored passes the
    // result to onSave. It builds on the current snapshot, so whatever was merged into that stays.
    // The date lies after those of saveElsewhere, which makes this the later edit.
    edit(title: string) {
      const edited = { ...(studio.editor.snapshotRef.current ?? star), title, updatedAt: '2032-01-01T00:00:00.000Z' };
      studio.editor.snapshotRef.current = edited;
      return edited;
    },
    stored: () => device.readLocalProject(star.id, studio.state.account.scope),
  };
}

test.each<[string, (away: Awaited<ReturnType<typeof deviceAway>>) => Promise<unknown>]>([
  ['a card', ({ studio }) => studio.cards.open(star)],
  ['a reload or the way back', ({ studio }) => showScreen(studio, { page: 'home', projectId: star.id })],
])('%s opens what another device has just saved, and shows what is here until then', async (_, open) => {
  const away = await deviceAway();
  await away.saveElsewhere('Новая');
  const question = away.server.hold('listCloudProjects');
  const opening = open(away);
  await question.reached;
  await vi.waitFor(() => expect([away.title(), away.isComing()]).toEqual(['Звезда', true]));
  // The clock isn't moved in this test, so the two seconds that an opening waits at most can't run
  // out. The answer alone ends the wait.
  question.release();
  await opening;
  expect([away.title(), away.isComing()]).toEqual(['Новая', false]);
});

test('a reload or the way back opens what the browser has lost as the cloud has it', async () => {
  const { studio, device, title } = await deviceAway();
  // This goes past deleteProject, which would also take the project off the studio's list. The
  // record is missing while nothing has told the list.
  await device.deleteLocalProject(star.id, studio.state.account.scope);
  await showScreen(studio, { page: 'home', projectId: star.id });
  expect(title()).toBe('Звезда');
});

test.each<[string, (away: Awaited<ReturnType<typeof deviceAway>>) => unknown]>([
  ['without a network', ({ page }) => Object.assign(page, { isOffline: true })],
  ['when the server can’t be reached', ({ server }) => server.failNext('listCloudProjects', new TypeError('Failed'))],
  [
    'of a server that would have to send all projects whole',
    ({ server }) => {
      server.failNext('listCloudProjects', Object.assign(new Error('?'), { status: 404 }));
      const { listCloudProjects } = server;
      // The fourth argument is true when versions alone are asked for. After the 404 the studio
      // asks for the whole list without it, and that promise stays open for good. The card can
      // open only because listVersions ends the wait before it sends this second request.
      server.listCloudProjects = async (...asked) => (asked[3] ? listCloudProjects(...asked) : new Promise(() => {}));
    },
  ],
])('%s the device’s copy opens at once', async (_, fail) => {
  const away = await deviceAway();
  await away.saveElsewhere('Новая');
  fail(away);
  vi.spyOn(console, 'warn').mockImplementationOnce(() => {}); // it tells why
  await away.studio.cards.open(star);
  expect([away.title(), away.isComing()]).toEqual(['Звезда', false]);
});

test.each([
  ['takes over what comes later', false, 'Новая'],
  ['keeps the edits that were made meanwhile', true, 'Моя'],
])('when the server says nothing for two seconds, the device’s copy opens, and %s', async (_, isEdited, shown) => {
  const away = await deviceAway();
  const { studio, server, clock } = away;
  await away.saveElsewhere('Новая');
  const question = server.hold('listCloudProjects');
  const opening = studio.cards.open(star);
  await question.reached;
  clock.pass(1999);
  expect(away.isComing()).toBe(true);
  // The millisecond that completes longestQuestionMs: at 1999 the opening still waits, at 2000 it
  // goes on with the device's copy. The question itself stays on its way and may still be
  // answered.
  clock.pass(1);
  await opening;
  expect([away.title(), away.isComing()]).toEqual(['Звезда', false]);
  if (isEdited) away.edit('Моя');
  // The late answer still counts. The edit is so far in the snapshot alone, yet the record must
  // come to hold it along with the conflict, so the takeover has to save the snapshot before it
  // compares versions.
  question.release();
  await vi.waitFor(async () =>
    expect(await away.stored()).toMatchObject({ project: { title: shown }, conflict: isEdited }),
  );
  await vi.waitFor(() => expect(studio.editor.snapshotRef.current?.title).toBe(shown));
  expect(server.projects.anna).toMatchObject([{ project: { title: 'Новая' } }]);
});

test.each<[string, (away: Awaited<ReturnType<typeof deviceAway>>) => unknown]>([
  ['within 25 seconds', ({ clock }) => clock.pass(25_000)],
  ['when its window gets the focus', ({ events }) => events.dispatchEvent(new Event('focus'))],
  [
    'when somebody touches it after a rest',
    ({ clock, events }) => {
      // With the 2 seconds from before this makes 13: more than the 10 after which a touch counts
      // as coming back, and less than the 25 of the timer, so the touch alone can have caused the
      // renewal.
      clock.pass(11_000);
      events.dispatchEvent(new Event('pointermove'));
    },
  ],
])('what lies open without edits shows what another device has saved %s', async (_, comeBack) => {
  const away = await deviceAway();
  await away.studio.cards.open(star);
  away.clock.pass(2000);
  await away.saveElsewhere('Новая');
  comeBack(away);
  await vi.waitFor(() => expect(away.title()).toBe('Новая'));
  expect(away.studio.state.notice).toBe('');
});

test.each([
  ['goes up as soon as that is back', new TypeError('Failed to fetch'), 'Моя'],
  ['goes up once another program no longer answers for it', Object.assign(new Error(), { status: 502 }), 'Моя'],
  ['isn’t sent again where it was refused', Object.assign(new Error(), { status: 507 }), 'Звезда'],
])('what was last edited without the server, and still lies open, %s', async (_, failure, inCloud) => {
  const { studio, server, clock, edit, stored } = await deviceAway();
  await studio.cards.open(star);
  server.failNext('uploadCloudProject', failure);
  await expect(studio.editor.onSave(edit('Моя'))).rejects.toMatchObject({ localSaved: true });
  // Opening the project has asked for versions already. Counting from here makes sure that the
  // wait below sees the question of the renewal and not an earlier one.
  const asked = server.calls.length;
  clock.pass(25_000);
  await vi.waitFor(() => expect(server.calls.slice(asked)).toContain('listCloudProjects'));
  await new Promise((resolve) => setTimeout(resolve, 20)); // what isn't to be sent would be by then
  // The record stays dirty exactly where the cloud still has the old title, which is the case of
  // the refused upload.
  await vi.waitFor(async () => expect((await stored())?.dirty).toBe(inCloud === 'Звезда'));
  expect(server.projects.anna).toMatchObject([{ project: { title: inCloud } }]);
});

test('who edited without the server hears as soon as it is back that it has another version, also without a further edit', async () => {
  const { studio, server, clock, events, edit, saveElsewhere } = await deviceAway();
  await studio.cards.open(star);
  server.failNext('uploadCloudProject', new TypeError('Failed to fetch'));
  await expect(studio.editor.onSave(edit('Моя'))).rejects.toMatchObject({ localSaved: true });
  await saveElsewhere('Новая');
  const told = vi.fn();
  events.addEventListener('frestovane-upload-failed', told);
  clock.pass(25_000);
  // No save is running whose promise could reject, so the editor can hear of the conflict only
  // through this event.
  await vi.waitFor(() => expect(told.mock.lastCall?.[0].detail.failure).toMatchObject({ isConflict: true }));
  expect(studio.state.conflictIds).toEqual(new Set([star.id]));
});

test.each([
  ['its last version', 1],
  ['all of it', 0],
])('what lies open goes up again when a backup came back without %s', async (_, left) => {
  const { studio, server, clock, edit } = await deviceAway();
  // Taken before the save, so it holds the star at version 1 when `left` is 1, and nothing when it
  // is 0.
  const backup = server.projects.anna.slice(0, left);
  await studio.cards.open(star);
  await studio.editor.onSave(edit('Моя'));
  server.projects.anna = backup;
  // In both cases the server has lost the last upload, though the device's record counts it as
  // sent. Naming every state as unknown is how the server tells that.
  server.findMissingProjects = async (states) => ({ unknown: Object.keys(states), present: [] });
  const { listCloudProjects } = server;
  server.listCloudProjects = async (userId, known = {}, ...asked) => ({
    ...Object(await listCloudProjects(userId, known, ...asked)),
    unknown: Object.keys(known).slice(left),
  });
  clock.pass(25_000);
  await vi.waitFor(() => expect(server.projects.anna).toMatchObject([{ project: { title: 'Моя' } }]));
});

test.each<[string, (away: Awaited<ReturnType<typeof deviceAway>>) => unknown]>([
  ['with the next edit', ({ studio, edit }) => studio.editor.onSave(edit('Моя')).catch(() => {})],
  ['without an edit', ({ clock }) => clock.pass(25_000)],
])(
  'whoever has a project open when the server no longer knows their session is asked to sign in %s',
  async (_, goOn) => {
    const away = await deviceAway();
    const { studio, server, clock } = away;
    await studio.cards.open(star);
    clock.pass(2000);
    // Nothing tells the studio of this. It has to learn it from the next request that is refused,
    // be it the upload of an edit or the question of the renewal.
    server.user = null;
    goOn(away);
    await vi.waitFor(() => expect(studio.state.overlays.welcome).toBeTruthy());
    expect(studio.state.signIn.error).toMatch(/Войдите снова/);
  },
);

test('what the user has in the hand is saved before a newer version counts, and is then a conflict', async () => {
  const away = await deviceAway();
  const { studio, events, clock } = away;
  await studio.cards.open(star);
  await away.saveElsewhere('Новая');
  let isHeld = true;
  // Preventing the event puts the takeover off for as long as the user holds something. The edit
  // made in that time must end up in the record, and version 2 then conflicts with it instead of
  // replacing it.
  const asked = vi.fn((event: Event) => isHeld && event.preventDefault());
  events.addEventListener('frestovane-takeover', asked);
  clock.pass(25_000);
  await vi.waitFor(() => expect(asked).toHaveBeenCalled());
  away.edit('Моя');
  isHeld = false;
  await vi.waitFor(async () =>
    expect(await away.stored()).toMatchObject({ project: { title: 'Моя' }, conflict: true }),
  );
  expect(studio.editor.snapshotRef.current?.title).toBe('Моя');
});

test.each([
  ['before they began to edit here goes on with both', 8, { title: 'Моя', width: 99 }, false],
  ['only since they began to edit here has two versions', 2, { title: 'Моя', width: star.width }, true],
])('who saved something at another device %s', async (_, seconds, project, conflict) => {
  const away = await deviceAway();
  const { studio, server } = away;
  await studio.cards.open(star);
  server.failNext('uploadCloudProject', new TypeError('Failed to fetch'));
  await expect(studio.editor.onSave(away.edit('Моя'))).rejects.toMatchObject({ localSaved: true });
  // Seen from this frozen time, the edit is about 5 seconds old. A version that has been in the
  // cloud for 8 seconds was there before the edit, so the two are merged; one of 2 seconds came
  // after it, which makes a conflict.
  const now = Date.now() + 5000;
  vi.spyOn(Date, 'now').mockImplementation(() => now);
  onTestFinished(() => void vi.restoreAllMocks());
  await server.uploadCloudProject({ ...star, width: 99, updatedAt: '2031-01-01T00:00:00.000Z' }, 1, anna.id);
  server.secondsInCloud = async () => seconds;
  await studio.library.queueCloudUpload(star.id, studio.state.account).catch(() => {}); // as it may be a conflict
  // Merged edits are uploaded at once and leave the record clean, whereas a conflict keeps them
  // unsent.
  expect(await away.stored()).toMatchObject({ project, conflict, dirty: conflict });
  await vi.waitFor(() => expect(studio.editor.snapshotRef.current).toMatchObject(project));
  expect(server.projects.anna).toMatchObject([{ project: conflict ? { width: 99 } : project }]);
});

test('what somebody does while a newer version is taken under their last edit goes on top, too', async () => {
  const away = await deviceAway();
  const { studio, server } = away;
  server.secondsInCloud = async () => 60;
  await studio.cards.open(star);
  await server.uploadCloudProject({ ...star, width: 99, updatedAt: '2031-01-01T00:00:00.000Z' }, 1, anna.id);
  const download = server.hold('getCloudProject');
  const saving = studio.editor.onSave(away.edit('Моя'));
  await download.reached;
  // The download is still held, so the merge begins with the first edit and has to take in this
  // one as well. The title and the height come from here, the width of 99 from the cloud.
  studio.editor.snapshotRef.current = { ...away.edit('Моя снова'), height: 77 };
  download.release();
  await saving;
  const both = { title: 'Моя снова', width: 99, height: 77 };
  await vi.waitFor(() => expect(studio.state.openWork?.project).toMatchObject(both));
  expect(studio.state.notice).toBe('');
  expect((await away.stored())?.project).toMatchObject(both);
});

test('an upload from here that the device hasn’t heard of yet is nobody else’s version', async () => {
  const away = await deviceAway();
  const { studio, server } = away;
  await studio.cards.open(star);
  const upload = server.hold('uploadCloudProject');
  const saving = studio.editor.onSave(away.edit('Моя'));
  await upload.reached;
  studio.editor.onClose();
  // The server may have version 2 while the record still names version 1 as its base. The opening
  // has to wait for the upload to settle, or its own version would look like one from another
  // device.
  const opening = studio.cards.open(star);
  upload.release();
  await Promise.all([saving, opening]);
  expect(await away.stored()).toMatchObject({
    project: { title: 'Моя' },
    dirty: false,
    baseVersion: 2,
    conflict: false,
  });
});

test('a project that was deleted elsewhere doesn’t open, and one that is open stays until it is closed', async () => {
  const away = await deviceAway();
  const { studio, server, clock } = away;
  await studio.cards.open(star);
  await server.deleteCloudProject(star.id, 1, anna.id, star.title);
  const asked = server.calls.length;
  clock.pass(25_000);
  await vi.waitFor(() => expect(server.calls.slice(asked)).toContain('listCloudProjects'));
  // That nothing happens can't be waited for, so a mistaken closing gets 20 milliseconds of real
  // time to show itself.
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(away.title()).toBe('Звезда');
  studio.editor.onClose();
  await studio.cards.open(star);
  expect(studio.state).toMatchObject({ notice: 'Проект удалён', openWork: null, projects: [] });
});

test.each([
  ['takes the cloud’s version', 'Чужая', 'другая версия'],
  ['goes where the cloud has none', undefined, 'удалён на другом устройстве'],
])('a conflict ends with the copy that it asks for: the project itself %s', async (_, title, reason) => {
  const away = await deviceAway();
  const { studio, server } = away;
  await studio.cards.open(star);
  if (title) await away.saveElsewhere(title);
  else await server.deleteCloudProject(star.id, 1, anna.id, star.title);
  await expect(studio.editor.onSave(away.edit('Моя'))).rejects.toThrow(reason);
  await studio.editor.onLocalCopy(star);
  expect(away.title()).toBe('Моя · копия');
  // The record is looked up by the star's id, and the copy has one of its own. Where the cloud has
  // no version the record must be gone, and `?.` then gives the same undefined as `title`.
  await vi.waitFor(async () => expect((await away.stored())?.project.title).toBe(title));
  expect(studio.state.conflictIds.size).toBe(0);
  // The snapshot is the copy by now, so this edit goes up as a project of its own next to the
  // other version, if there is one.
  await studio.editor.onSave(away.edit('Моя копия'));
  const inCloud = server.projects.anna.map(({ project }) => project.title).sort();
  expect(inCloud).toEqual(['Моя копия', ...(title ? [title] : [])].sort());
});

test('edits that can’t go on top of what only a newer page understands wait for that page, and are no conflict', async () => {
  const { studio, server, page, clock, edit, stored } = await deviceAway();
  await studio.cards.open(star);
  server.failNext('uploadCloudProject', new TypeError('Failed to fetch'));
  await expect(studio.editor.onSave(edit('Моя'))).rejects.toMatchObject({ localSaved: true });
  // The added property is one that this page doesn't know, as a later release might write it.
  const layer = { ...createLayer('star', star), laterProperty: 1 };
  const newer = { ...star, layers: [layer], updatedAt: '2031-01-01T00:00:01.000Z' };
  await server.uploadCloudProject(newer, 1, anna.id);
  page.isOutdated = true;
  clock.pass(25_000);
  await vi.waitFor(() => expect(studio.state.notice).toContain('Студия обновилась'));
  // The base stays at 1 and the edit stays dirty, so that the next page can still merge the two. A
  // conflict mark would ask the user to choose between versions that aren't at odds.
  expect(await stored()).toMatchObject({ project: { title: 'Моя' }, dirty: true, baseVersion: 1 });
  expect((await stored())?.conflict).toBeFalsy();
  clock.pass(2500);
  await vi.waitFor(() => expect(page.reloads).toBe(1));
  expect((await stored())?.conflict).toBeFalsy();
});

test('an edit of what a newer page has saved on this device becomes no copy, and is left to the next page', async () => {
  const { studio, device, page, clock, edit, stored } = await deviceAway();
  await studio.cards.open(star);
  const { scope } = studio.state.account;
  const newer = {
    ...star,
    layers: [{ ...createLayer('star', star), laterProperty: 1 }],
    updatedAt: '2031-01-01T00:00:01.000Z',
  };
  // Written past the studio, as another window would do it, so the record changes beneath the
  // project that lies open.
  await device.saveLocalProject(newer, scope);
  page.isOutdated = true;
  const left = vi.spyOn(studio.services.device, 'keepUnsavedProject');
  await studio.editor.onSave(edit('Моя'));
  await vi.waitFor(() => expect(studio.state.notice).toContain('Студия обновилась'));
  clock.pass(2500);
  await vi.waitFor(() => expect(page.reloads).toBe(1));
  studio.projects.keepUnsavedWork();
  expect(left.mock.lastCall?.[0]).toMatchObject({ title: 'Моя' });
  expect(await device.listLocalProjects(scope)).toHaveLength(1);
  // The edit must not overwrite what this page can't fully read, nor become a second record. It
  // lives on only in what keepUnsavedWork has handed to the device.
  expect((await stored())?.project).toEqual(newer);
});
