/*
 * Checks how the studio keeps an account's projects in step with the cloud, on a simulated
 * IndexedDB, a test server and a clock that the tests move by hand. Uploads made directly on the
 * server stand for other devices. `failNext` makes a coming call fail, and `hold` stops one until
 * it is released, which lets a test act in the middle of a sync. Where the studio works in the
 * background, `vi.waitFor` retries until the result is there.
 */
import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import { DamagedDesign } from '#design/host';
import { accountScope } from '../../device/LocalProjectRecord';
import type { OtherRooms } from '../otherRooms';
import { anna, createTestStudio } from '../testing/createTestStudio';

/**
 * Tests change it through copies such as `{ ...star, title }`, which keep its id and so count as
 * versions of the same project.
 */
const star = createProject('Звезда');

/**
 * Waits for the first refresh and one sync, so that what a test uploads, fails or counts
 * afterwards isn't mixed up with the requests of the start.
 */
async function homePage() {
  const test = createTestStudio(anna);
  const { studio } = test;
  studio.start();
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  await studio.library.sync();
  return test;
}

test('what another device uploads shows within 25 seconds', async () => {
  const { studio, server, clock } = await homePage();
  await server.uploadCloudProject(star, undefined, anna.id);
  // One millisecond short of the interval; the single one below completes the 25,000.
  clock.pass(24_999);
  expect(studio.state.projects).toEqual([]);
  clock.pass(1);
  await vi.waitFor(() => expect(studio.state.projects).toMatchObject([{ title: 'Звезда' }]));
});

test('the own copy of a shared project that was archived shows as soon as that doesn’t open', async () => {
  const { studio, server } = await homePage();
  await server.uploadCloudProject(star, undefined, anna.id);
  // The clock stands still in this test, so only the failed opening can make the star show, which
  // was uploaded after the last sync.
  server.failNext('fetchApi', Object.assign(new Error('Владелец архивировал этот проект.'), { status: 403 }));
  await expect(studio.projects.openSharedProject('room')).rejects.toThrow();
  await vi.waitFor(() => expect(studio.state.projects).toMatchObject([{ title: 'Звезда' }]));
});

test('only what others changed comes from the cloud, however often a project was open', async () => {
  const { studio, server } = await homePage();
  const asked = vi.spyOn(server, 'listCloudProjects');
  // Whoever opens a project asks for versions alone.
  const lists = () => asked.mock.calls.filter(([, , , mustBeShort]) => !mustBeShort).length;
  // One round of opening, saving, closing and syncing. Only the first takes the star as given,
  // because the device hasn't stored it yet.
  const edit = async (title: string) => {
    await studio.projects.openProject(star, { fromStore: title !== 'Первая' });
    await studio.editor.onSave({ ...star, title });
    studio.editor.onClose();
    await studio.library.sync();
  };
  // Two rounds of own edits must leave the count as it is. The foreign project then raises it by
  // exactly one, though a third edit happens in the same round.
  const before = lists();
  await edit('Первая');
  await edit('Вторая');
  expect(lists()).toBe(before);
  await server.uploadCloudProject(createProject('Чужой'), undefined, anna.id);
  await edit('Третья');
  expect(lists()).toBe(before + 1);
  expect(studio.state.projects.map(({ title }) => title).sort()).toEqual(['Третья', 'Чужой']);
});

test('what was saved on the device alone is sent even when the cloud has nothing new', async () => {
  const { studio, server } = await homePage();
  // Nothing is saved or synced by hand: closing alone has to get the star to the server.
  await studio.projects.openProject(star);
  await studio.projects.closeProject();
  await vi.waitFor(() => expect(server.projects.anna).toMatchObject([{ project: { title: 'Звезда' } }]));
});

test('what a window leaves unsent when it closes is sent by another one that stays open', async () => {
  const { studio, server, clock, device } = await homePage();
  // Written past the studio, straight to the device, as another window would leave it.
  await device.saveLocalProject(star, studio.state.account.scope);
  await vi.waitFor(() => {
    // Moves on with each retry, so the upload may take more than one interval to happen.
    clock.pass(25_000);
    expect(server.projects.anna).toMatchObject([{ project: { title: 'Звезда' } }]);
  });
});

test('nothing is asked while the page is hidden, the device offline or a project open', async () => {
  const { studio, server, clock, page } = await homePage();
  // Counts the requests that a periodic sync would make: those to the API and those for the
  // signed-in user.
  const questions = () => server.calls.filter((call) => call === 'fetchApi' || call === 'loadSessionUser').length;
  const asked = questions();
  // Each obstacle gets a full interval of its own: first hidden, then visible but offline, then
  // online with a project open. One comparison at the end covers all three.
  page.isVisible = false;
  clock.pass(25_000);
  Object.assign(page, { isVisible: true, isOffline: true });
  clock.pass(25_000);
  page.isOffline = false;
  await studio.projects.openProject(star);
  clock.pass(25_000);
  expect(questions()).toBe(asked);
});

test('a page that began without the server finds it within 25 seconds, also while a project is open', async () => {
  const { studio, server, clock } = await homePage();
  // The failed refresh puts the studio where a start without the server would: the cloud counts as
  // unreachable.
  server.failNext('loadSessionUser', new TypeError('Failed to fetch'));
  await studio.account.refreshAccount();
  await studio.projects.openProject(star);
  expect(studio.state.isCloudReachable).toBe(false);
  // Until then the editor says that only this device has the edits.
  await expect(studio.editor.onSave({ ...star, title: 'Новая' })).rejects.toMatchObject({ localSaved: true });
  // The project is still open and isn't saved again, so the upload has to come from the interval
  // that finds the server.
  clock.pass(25_000);
  await vi.waitFor(() => expect(server.projects.anna).toMatchObject([{ project: { title: 'Новая' } }]));
});

test('a session that ended elsewhere is noticed by the next sync', async () => {
  const { studio, server, clock } = await homePage();
  // The next API request is refused with 401, and whoever then asks for the signed-in user finds
  // nobody.
  server.user = null;
  server.failNext('fetchApi', Object.assign(new Error('Войдите в аккаунт'), { status: 401 }));
  clock.pass(25_000);
  await vi.waitFor(() => expect(studio.state.account.user).toBeNull());
});

test('whoever comes home after their session ended hears that, and not that the cloud can’t be reached', async () => {
  const { studio, server } = await homePage();
  await studio.projects.openProject(star);
  server.user = null;
  const refused = Object.assign(new Error('Войдите в аккаунт'), { status: 401 });
  // Closing may lead to an upload as well as a list, and either can be the first to meet the ended
  // session, so both are refused.
  for (const request of ['uploadCloudProject', 'fetchApi'] as const) server.failNext(request, refused);
  // Gathers each notice along the way, as a wrong one could be gone again by the end.
  const notices = new Set<string>();
  studio.store.subscribe(({ notice }) => notices.add(notice));
  await studio.projects.closeProject();
  await vi.waitFor(() => expect(studio.state.signIn.error).toMatch(/^(Вход в аккаунт закончился|Сервер больше)/));
  expect([...notices].join()).not.toContain('Облако недоступно');
});

test('two devices that edit apart from each other both keep their version', async () => {
  const { studio, server, device } = await homePage();
  await studio.projects.openProject(star);
  await studio.editor.onSave(star);
  // The save before this reached the cloud as version 1. This failure keeps the next edit on the
  // device alone, still based on 1.
  server.failNext('uploadCloudProject', new TypeError('Failed to fetch'));
  const mine = { ...star, title: 'Моя' };
  studio.editor.snapshotRef.current = mine;
  await expect(studio.editor.onSave(mine)).rejects.toMatchObject({ localSaved: true });
  // Replaces version 1 and becomes 2, while the device holds an unsent edit of 1. Both sides have
  // changed, so closing must report a conflict instead of choosing one.
  await server.uploadCloudProject({ ...star, title: 'Чужая' }, 1, anna.id);
  studio.editor.onClose();
  await vi.waitFor(() => expect(studio.state.conflictIds).toEqual(new Set([star.id])));
  expect(studio.state.notice).toContain('Есть разные версии проекта');
  // Saving again must not overwrite the cloud: it is refused, yet the device keeps the user's
  // version and the server keeps the other.
  await expect(studio.library.saveProject(mine)).rejects.toThrow('В облаке есть другая версия проекта.');
  expect(await device.readLocalProject(star.id, studio.state.account.scope)).toMatchObject({ project: mine });
  expect(server.projects.anna).toMatchObject([{ project: { title: 'Чужая' }, version: 2 }]);
});

/** Projects that Anna made elsewhere, each larger than the one before. */
async function uploadElsewhere({ server }: Awaited<ReturnType<typeof homePage>>, count: number) {
  // The title repeats its number, so three uploads give '1', '22' and '333', and the titles tell
  // which have arrived.
  for (let k = 1; k <= count; k++) await server.uploadCloudProject(createProject(`${k}`.repeat(k)), undefined, anna.id);
}

/**
 * Sorted, so that the order of arrival doesn't matter to the comparisons.
 */
const titles = ({ studio }: Awaited<ReturnType<typeof homePage>>) =>
  studio.state.projects.map(({ title }) => title).sort();

test('each project of a large account shows as soon as it is there, and an interruption only puts off the rest', async () => {
  const home = await homePage();
  const { studio, server } = home;
  const { library } = studio;
  await uploadElsewhere(home, 3);
  const second = server.hold('getCloudProject');
  const syncing = library.sync();
  await second.reached;
  expect(studio.state.awaitedProjects).toBe(3);
  second.release();
  // Hits the download after the held one, that of '22'. The sync still fetches the last project
  // before it rejects, so one failure leaves a gap and no early end.
  server.failNext('getCloudProject', new TypeError('Failed to fetch'));
  await expect(syncing).rejects.toThrow('Failed to fetch');
  expect(titles(home)).toEqual(['1', '333']);
  // The clock isn't moved: closing the editor is what brings the missing '22'.
  await studio.projects.openProject({ id: studio.state.projects[0].id });
  studio.editor.onClose();
  await vi.waitFor(() => expect(titles(home)).toEqual(['1', '22', '333']));
  expect(studio.state.awaitedProjects).toBe(0);
});

test('a large account is listed in few steps, and what has come by then shows when something gets opened', async () => {
  const home = await homePage();
  const { studio, device } = home;
  await uploadElsewhere(home, 70);
  let steps = 0;
  let opening: Promise<void> | undefined;
  studio.store.subscribe(({ projects, awaitedProjects }, before) => {
    if (projects !== before.projects) steps += 1;
    // `??=` opens the star only once, even if the store changes several times while 20 are
    // awaited.
    if (awaitedProjects === 20) opening ??= studio.projects.openProject(star);
  });
  await studio.library.sync();
  await opening;
  const kept = await device.listProjectSummaries(studio.state.account.scope);
  // With 20 of 70 still awaited, 50 have come, and the star makes 51. A count below 60 shows that
  // the opening put off the rest.
  expect(kept.length).toBeLessThan(60);
  expect(titles(home)).toEqual(kept.map(({ title }) => title).sort());
  studio.editor.onClose();
  await vi.waitFor(() => expect(titles(home)).toHaveLength(71));
  // Fewer changes of the list than projects: arrivals are shown in groups. After closing, the 70
  // and the star make 71.
  expect(steps).toBeLessThan(60);
});

test('a project whose newer version is still on its way opens with that, and people read what they wait for', async () => {
  const home = await homePage();
  const { studio, server, clock } = home;
  await server.uploadCloudProject(star, undefined, anna.id);
  await studio.library.sync();
  await uploadElsewhere(home, 2);
  // The device has version 1 of the star from the sync before, and the cloud now has 2.
  await server.uploadCloudProject({ ...star, title: 'Новая' }, 1, anna.id);
  const first = server.hold('getCloudProject');
  const syncing = studio.library.sync().catch(() => {});
  await first.reached;
  // Placed once the sync's own download is caught, so that it catches the one that the opening
  // asks for.
  const newest = server.hold('getCloudProject');
  const opening = studio.projects.openProject({ id: star.id });
  await newest.reached;
  // The notice is expected after a second of waiting, and has to be gone once the project is open.
  clock.pass(1000);
  expect(studio.state.notice).toBe('Загружаем последнюю версию проекта…');
  newest.release();
  await opening;
  expect(studio.state).toMatchObject({ notice: '', openWork: { project: { title: 'Новая' } } });
  // Released only now, which shows that the opening didn't have to wait for the sync's download.
  first.release();
  await syncing;
});

test('a device without room shows what fits, and asks for the rest only when there may be some again', async () => {
  const home = await homePage();
  const { studio, server, device, clock } = home;
  const { library } = studio;
  await uploadElsewhere(home, 3);
  const full = new DOMException('', 'QuotaExceededError');
  // Fails one attempt to store a project. The sync has to go on with the others and resolve, with
  // nothing left awaited.
  device.failNext('takeProject', full);
  const asked = () => device.calls.filter((call) => call === 'takeProject').length;
  await library.sync();
  // The last one is the largest.
  expect(titles(home)).toEqual(['1', '22']);
  expect(studio.state).toMatchObject({ isDeviceFull: true, awaitedProjects: 0 });
  const before = asked();
  // Neither a passed interval nor a sync by hand may try again, as nothing has freed any space
  // since.
  clock.pass(25_000);
  await library.sync();
  expect(asked()).toBe(before);

  // Deleting a project may make room, so '333' has to come without another call to sync. The
  // server is left with two of its three.
  const [first] = studio.state.projects;
  studio.cards.askToDelete(first);
  await studio.cards.confirmDeletion();
  await vi.waitFor(() => expect(titles(home)).toContain('333'));
  expect(studio.state.isDeviceFull).toBe(false);
  expect(server.projects.anna).toHaveLength(2);
});

test.each(['compareProjects', 'takeProject'] as const)(
  'a user’s projects come from the cloud in the place of what others can get there again, if %s finds no room',
  async (step) => {
    const home = await homePage();
    const { studio, server, device } = home;
    const boris = accountScope(studio.state.account.origin, 'boris');
    const stored = { id: star.id, project: star, version: 1, checksum: 'of the star' };
    server.projects.boris = [stored];
    // Boris has the same version on the server and on this device, so the local copy can be given
    // up without losing anything.
    await device.storeRemoteProject(stored, boris);
    await uploadElsewhere(home, 3);
    // The lack of room may show while comparing or while storing. Either way his copies must go,
    // and Anna's three projects arrive without the device being reported as full.
    device.failNext(step, new DOMException('', 'QuotaExceededError'));
    await studio.library.sync();
    expect(titles(home)).toEqual(['1', '22', '333']);
    expect(studio.state.isDeviceFull).toBe(false);
    expect(await device.hasLocalProjects(boris)).toBe(false);
  },
);

test('a project whose newer version has no room on this device can be deleted here, also in the cloud', async () => {
  const { studio, server, device } = await homePage();
  await server.uploadCloudProject(star, undefined, anna.id);
  await studio.library.sync();
  await server.uploadCloudProject({ ...star, title: 'Большая' }, 1, anna.id);
  // The device keeps showing version 1 while the cloud has 2. Deleting from that older card must
  // remove the cloud's newer version too.
  device.failNext('takeProject', new DOMException('', 'QuotaExceededError'));
  await studio.library.sync();
  studio.cards.askToDelete(studio.state.projects[0]);
  await studio.cards.confirmDeletion();
  expect(studio.state).toMatchObject({ notice: 'Проект удалён', projects: [] });
  expect(server.projects.anna).toEqual([]);
});

test('what is on its way when something is opened arrives all the same', async () => {
  const home = await homePage();
  const { studio, server } = home;
  const { library } = studio;
  await uploadElsewhere(home, 2);
  // Holds the first of two downloads while the star is opened. That one still arrives, but the
  // second isn't begun: one project stays awaited and a single download was asked for.
  const first = server.hold('getCloudProject');
  void library.sync();
  await first.reached;
  await studio.projects.openProject(star);
  first.release();
  await vi.waitFor(() => expect(titles(home)).toEqual(['22', 'Звезда']));
  expect(studio.state).toMatchObject({ awaitedProjects: 1, openWork: { project: { title: 'Звезда' } } });
  expect(server.calls.filter((call) => call === 'getCloudProject')).toHaveLength(1);
});

test('a project that the cloud refuses keeps no other from coming', async () => {
  const home = await homePage();
  const { studio, server, device } = home;
  const { library } = studio;
  await device.saveLocalProject(star, studio.state.account.scope);
  await uploadElsewhere(home, 1);
  // The star is only on this device, so the sync tries to send it and is refused. The sync reports
  // that, but '1' has to arrive nevertheless.
  server.failNext('uploadCloudProject', Object.assign(new Error('Сервер не смог прочитать запрос.'), { status: 400 }));
  await expect(library.sync()).rejects.toThrow('прочитать');
  await vi.waitFor(() => expect(titles(home)).toEqual(['1', 'Звезда']));
});

test.each([
  ['can’t be read here', new DamagedDesign(), ''],
  ['the cloud refuses', new Error('Сервер не смог прочитать запрос.'), 'прочитать'],
])('a design that %s keeps no project from coming', async (_, failure, told) => {
  // Marked as unsent, and with 12 bytes well below the limit of 50, so its size is no reason to
  // skip the upload.
  const unsent = { id: 'logo', byteLength: 12, dirty: true };
  const designs = {
    DamagedDesign,
    maxCloudDesignBytes: 50,
    mergeDesignLibrary: async () => ({ designs: [], local: [unsent] }),
    // Reading the design for its upload fails here, with the failure of the current row.
    getDesign: () => Promise.reject(failure),
  };
  const designLibrary = async () => designs as unknown as OtherRooms['designLibrary'];
  // Built without `homePage`, because the replaced design library has to be in place before the
  // studio starts.
  const test = createTestStudio(anna, { rooms: { designLibrary } });
  const { studio } = test;
  studio.start();
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  await uploadElsewhere(test, 1);
  expect(await studio.library.sync().then(() => '', String)).toContain(told);
  await vi.waitFor(() => expect(titles(test)).toEqual(['1']));
  // A single design's failure must not pass for a cloud that doesn't answer.
  expect(studio.state.isCloudSilent).toBe(false);
});

test('a project that never arrives is asked for more seldom, but again within 16 turns', async () => {
  const home = await homePage();
  const { server } = home;
  const { library } = home.studio;
  await uploadElsewhere(home, 1);
  // Replaced for good, as the download has to fail at each attempt.
  server.getCloudProject = async () => {
    throw new TypeError('Failed to fetch');
  };
  for (let turn = 0; turn < 95; turn++) await library.sync().catch(() => {});
  // Nine fits pauses that double up to 16: attempts at turns 0, 1, 3, 7, 15, 31, 47, 63 and 79.
  // The next would be at turn 95, just after the loop.
  expect(server.calls.filter((call) => call === 'getCloudProject')).toHaveLength(9);
});

test('a project that came in the end is not waited for as long when its next version breaks off once', async () => {
  const home = await homePage();
  const { studio, server } = home;
  await server.uploadCloudProject(star, undefined, anna.id);
  const sync = async (failure?: Error) => {
    if (failure) server.failNext('getCloudProject', failure);
    await studio.library.sync().catch(() => {});
  };
  const broken = new TypeError('Failed to fetch');
  // Repeated failures lengthen the pause before the next attempt; the eight undisturbed turns
  // after them are enough for it to run out.
  for (let turn = 0; turn < 4; turn++) await sync(broken);
  for (let turn = 0; turn < 8; turn++) await sync();
  expect(titles(home)).toEqual(['Звезда']);
  await server.uploadCloudProject({ ...star, title: 'Новая' }, 1, anna.id);
  await sync(broken);
  // The star's arrival must have reset the pause. Had the earlier failures still counted, this one
  // sync after a new failure would be too soon to bring the new version.
  await sync();
  expect(titles(home)).toEqual(['Новая']);
});

test('nothing comes to a device that would have no room for new work then', async () => {
  const home = await homePage();
  const { studio, server, device } = home;
  const { library } = studio;
  // Reports that the space kept for new work can't be set aside. That has to be known before
  // anything is fetched, so not even one download may start.
  device.fillSpaceReserve = async () => false;
  await uploadElsewhere(home, 2);
  await library.sync();
  expect(server.calls).not.toContain('getCloudProject');
  expect(studio.state).toMatchObject({ isDeviceFull: true, awaitedProjects: 0 });
});
