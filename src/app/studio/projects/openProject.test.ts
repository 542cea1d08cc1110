import 'fake-indexeddb/auto';
import { expect, onTestFinished, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import type { CollaborationRoom, CollaborationSession, CollaborationSessionDependencies } from '#collaboration/session';
import { anna, boris, createTestStudio } from '../testing/createTestStudio';

/**
 * The tests share these two objects. Edits replace the snapshot with a changed copy, so the
 * constants keep their titles.
 */
const star = createProject('Звезда');
const moon = createProject('Луна');

async function signedIn(changes?: Parameters<typeof createTestStudio>[1]) {
  const test = createTestStudio(anna, changes);
  // The scope is read after the refresh, because it belongs to the account that the refresh brings
  // in. It is read once, so titles() goes on listing Anna's projects if the account changes later.
  await test.studio.account.refreshAccount();
  const { scope } = test.studio.state.account;
  return {
    ...test,
    /** What the device holds for Anna. */
    titles: async () => (await test.device.listLocalProjects(scope)).map(({ project }) => project.title).sort(),
    edit(title: string) {
      // Does nothing when no project is open, and saves nothing: whether the title reaches the
      // device is up to the code under test.
      const { snapshotRef } = test.studio.editor;
      if (snapshotRef.current) snapshotRef.current = { ...snapshotRef.current, title };
    },
  };
}

test.each(['saveEditedProject', 'readLocalProject'] as const)(
  'an edit made while another project opens is kept, whatever %s does',
  async (step) => {
    const { studio, device, titles, edit } = await signedIn();
    await studio.projects.openProject(moon);
    await studio.projects.openProject(star);
    edit('Звезда 1');
    // hold stops the named call: reached resolves once the studio has got there, and release lets
    // it go on. The edit between the two falls exactly into that step.
    const wait = device.hold(step);
    const opening = studio.projects.openProject(moon, { fromStore: true });
    await wait.reached;
    // By now the first edit may already be on its way to the device. The result must be Звезда 2,
    // so the snapshot has to be looked at again before the other project takes its place.
    edit('Звезда 2');
    wait.release();
    await opening;
    expect(studio.state.openWork?.project.title).toBe('Луна');
    expect(await titles()).toEqual(['Звезда 2', 'Луна']);
  },
);

test('an edit that the user begins while the project is being closed is kept', async () => {
  const { studio, device, events, titles, edit } = await signedIn();
  await studio.projects.openProject(star);
  edit('Звезда 1');
  const save = device.hold('saveEditedProject');
  const closing = studio.projects.closeProject();
  await save.reached;
  // Added while the first save is held, so it answers a flush request that comes after that save
  // began. Closing has to ask again and save again, or Звезда 1 would remain.
  events.addEventListener('brindlarc-flush-request', () => edit('Звезда в руке'), { once: true });
  save.release();
  await closing;
  expect(await titles()).toEqual(['Звезда в руке']);
});

test.each<[string, (test: Awaited<ReturnType<typeof signedIn>>) => unknown]>([
  ['another project that opens', ({ studio }) => studio.projects.openProject(moon)],
  ['the way back to the pages', ({ studio }) => studio.projects.closeProject()],
  ['the browser’s Back', ({ history }) => history.go(-1)],
])('%s keeps what the editor finishes only when it is left', async (_, leave) => {
  const test = await signedIn();
  const { studio, events, titles, edit } = test;
  // start() returns the function that ends what it began, and onTestFinished calls it even when an
  // expectation fails.
  onTestFinished(studio.start());
  // The start has to be complete before the project opens, so that it can't interfere with what is
  // on the screen.
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  await studio.projects.openProject(star);
  // With everything saved beforehand, the edit made in answer to the leave event is the one thing
  // left to lose.
  await studio.projects.flushOpenWork();
  events.addEventListener('frestovane-leave', () => edit('Звезда с линией'), { once: true });
  await leave(test);
  // history.go resolves nothing that could be awaited, so the test waits until the star is no
  // longer open.
  await vi.waitFor(() => expect(studio.state.openWork?.project.id).not.toBe(star.id));
  expect(await titles()).toContain('Звезда с линией');
});

test('two projects that open at once lose no edit of the one that comes first', async () => {
  const { studio, device, titles, edit } = await signedIn();
  // The star's opening stops at its save while the moon's runs through. The moon is therefore on
  // the screen first and gets an edit, and the star then takes its place.
  const wait = device.hold('saveLocalProject');
  const openings = [studio.projects.openProject(star), studio.projects.openProject(moon)];
  await openings[1];
  edit('Луна 1');
  wait.release();
  await openings[0];
  expect(studio.state.openWork?.project.title).toBe('Звезда');
  expect(await titles()).toEqual(['Звезда', 'Луна 1']);
});

test('a project that opens twice at once loses no edit made after the first time', async () => {
  const { studio, device, titles, edit } = await signedIn();
  // The project is opened by its id alone below, so it has to be on the device.
  await device.saveLocalProject(star, studio.state.account.scope);
  const slow = device.hold('readLocalProject');
  const opening = studio.projects.openProject({ id: star.id });
  await slow.reached;
  await studio.projects.openProject({ id: star.id });
  edit('Звезда 1');
  // The held read still has to deliver the project without this edit. When it does, the same
  // project is already open, and its snapshot must win over what was read.
  slow.release();
  await opening;
  expect(studio.editor.snapshotRef.current?.title).toBe('Звезда 1');
  expect(await titles()).toEqual(['Звезда 1']);
});

test('the project that is open stays as it is when a screen opens an older copy of it', async () => {
  const { studio, titles, edit } = await signedIn();
  await studio.projects.openProject(star);
  edit('Звезда 1');
  // The constant still has the title Звезда, so it plays the older copy; as its id is that of the
  // open project, the snapshot stays.
  await studio.projects.openProject(star);
  expect(studio.editor.snapshotRef.current?.title).toBe('Звезда 1');
  expect(await titles()).toEqual(['Звезда 1']);
});

test.each([
  ['a project', 'saveLocalProject', {}],
  ['a stored project', 'readLocalProject', { fromStore: true }],
  ['a copy', 'saveLocalProject', { asCopy: true }],
] as const)('%s does not open in another account', async (_, step, options) => {
  const { studio, server, device } = await signedIn();
  // The case that reads from the store needs a record to find; the other two stop at a save.
  await device.saveLocalProject(star, studio.state.account.scope);
  const wait = device.hold(step);
  const opening = studio.projects.openProject(star, options);
  await wait.reached;
  // The account changes while the opening waits, so a check made only at the beginning would miss
  // it.
  server.user = boris;
  await studio.account.refreshAccount();
  wait.release();
  await expect(opening).rejects.toThrow('Аккаунт изменился. Откройте проект ещё раз.');
  // Boris's list is empty as well: what was meant for Anna's account must not appear in his.
  expect(studio.state).toMatchObject({ openWork: null, projects: [], account: { user: boris } });
});

test('copies of a shared project can be told apart by their names', async () => {
  const { studio, titles } = await signedIn();
  // The first copy finds no project of that name and keeps the title; the second gets the suffix,
  // and the third the suffix with a 2.
  for (let copies = 0; copies < 3; copies++) await studio.projects.openProject(star, { asCopy: true });
  expect((await titles()).sort()).toEqual(['Звезда', 'Звезда · копия', 'Звезда · копия 2']);
});

test('a project that another window deleted does not open', async () => {
  const { studio } = await signedIn();
  // Nothing was stored for the star here, as if its card were still on the screen after the
  // deletion. The card turns the failure into a notice, so the call doesn't reject.
  await studio.cards.open(star);
  expect(studio.state).toMatchObject({ notice: 'Проект удалён', openWork: null });
});

/**
 * Passes the project on as the same object, which lets a test compare the open project with toBe.
 */
const roomOf = (project: typeof star): CollaborationRoom => ({
  id: project.id,
  revision: 0,
  role: 'editor',
  archived: false,
  members: [],
  project,
  updatedAt: project.updatedAt,
});

type SessionServices = Pick<CollaborationSessionDependencies, 'request'>;

/** Shared projects whose sessions write down what happens to them. */
function createCollaboration() {
  const log: string[] = [];
  const services: SessionServices[] = [];
  // Hands the room back unchanged. Tests replace single calls to fail or to do something while a
  // shared project is on its way.
  const downloadSharedMedia = vi.fn(async (room: CollaborationRoom) => room);
  class Session implements Pick<CollaborationSession, 'flush' | 'close'> {
    #room: CollaborationRoom;
    constructor(room: CollaborationRoom, _user: string, _origin: string, given: SessionServices) {
      this.#room = room;
      // Keeps what the studio gives a session, so a test can make requests as the session would.
      services.push(given);
      log.push(`open ${room.project.title}`);
    }
    getSnapshot = () => ({ room: this.#room });
    flush = async () => {};
    close = async () => void log.push(`close ${this.#room.project.title}`);
  }
  const clear = async () => {};
  const room = {
    // The pages use no more of a session.
    CollaborationSession: Session as never,
    downloadSharedMedia: downloadSharedMedia as never,
    shareProject: async (project: typeof star) => roomOf(project),
    // A TypeError is what fetch rejects with when the network fails, so this tells a lost
    // connection from a refusal by the server.
    isRetryableError: (failure: unknown) => failure instanceof TypeError,
    // The title differs from the server's, which shows where an opened room came from.
    readCachedRoom: async () => roomOf({ ...star, title: 'С устройства' }),
    clearCollaborationCache: clear,
    clearSharedMediaScope: clear,
    listUnsentRooms: async () => [],
    moveCollaborationCache: async () => false,
  };
  // Each call resolves to the same object, so a spy that a test puts on it also sees the studio's
  // calls.
  return { log, services, downloadSharedMedia, rooms: { collaboration: async () => room } };
}

test('an invitation that fails leaves the shared project open and alive', async () => {
  const { log, downloadSharedMedia, rooms } = createCollaboration();
  const { studio } = await signedIn({ rooms });
  await studio.projects.openRoom(roomOf(star));
  // The download fails before the moon's session exists. The log must then still lack a close, so
  // the open session may end only when the next project is ready.
  downloadSharedMedia.mockRejectedValueOnce(new Error('Нет сети'));
  await expect(studio.projects.openRoom(roomOf(moon))).rejects.toThrow('Нет сети');
  expect(studio.state.openWork?.project).toBe(star);
  expect(log).toEqual(['open Звезда']);
  await studio.projects.openRoom(roomOf(moon));
  expect(log).toEqual(['open Звезда', 'close Звезда', 'open Луна']);
});

test('whoever opens something else while a shared project is on its way stays there', async () => {
  const { log, downloadSharedMedia, rooms } = createCollaboration();
  const { studio } = await signedIn({ rooms });
  // The moon opens in the middle of the star's download. The empty log below shows that no session
  // was even created for the star.
  downloadSharedMedia.mockImplementationOnce(async (room) => {
    await studio.projects.openProject(moon);
    return room;
  });
  await studio.projects.openRoom(roomOf(star));
  expect([studio.state.openWork?.project.title, log]).toEqual(['Луна', []]);
});

test('“make shared”, pressed again while it takes long, makes one project, and opens it over nothing else', async () => {
  const { log, rooms } = createCollaboration();
  const { studio, clock, device } = await signedIn({ rooms });
  await device.saveLocalProject(star, studio.state.account.scope);
  const answers = await rooms.collaboration();
  const shareProject = vi.spyOn(answers, 'shareProject');
  // Makes the next shareProject call wait. The resolver exists only once that call has begun, so
  // the result is a function that looks up arrive when it is called, and not arrive itself.
  const slow = () => {
    let arrive = () => {};
    shareProject.mockImplementationOnce(async (project) => {
      await new Promise<void>((resolve) => {
        arrive = resolve;
      });
      return roomOf(project);
    });
    return () => arrive();
  };
  for (const turnsAway of [false, true]) {
    const arrive = slow();
    const pressed = [studio.cards.makeCollaborative(star), studio.cards.makeCollaborative(star)];
    await vi.waitFor(() => expect(shareProject).toHaveBeenCalled());
    // The test clock moves on by a second, after which a user who is still waiting must see that
    // work goes on.
    clock.pass(1000);
    expect(studio.state.notice).toBe('Выполняется…');
    // In the second round the user goes to another page before the answer comes. The project is
    // still made, but a notice says where it waits and nothing opens.
    if (turnsAway) await studio.pages.showPage('community');
    arrive();
    await Promise.all(pressed);
    expect(shareProject).toHaveBeenCalledOnce();
    expect(studio.state.openWork === null).toBe(turnsAway);
    expect(studio.state.notice).toMatch(turnsAway ? /ждёт на главной/ : /^Это новый/);
    // The count starts again, so that one call per round is checked and not one for both.
    shareProject.mockClear();
    await studio.projects.closeProject();
  }
  // Only the first round opened a session; the second leaves no trace in the log.
  expect(log).toEqual(['open Звезда', 'close Звезда']);
});

test('“make shared”, pressed again in the editor while it takes long, makes one project', async () => {
  const { rooms } = createCollaboration();
  const { studio } = await signedIn({ rooms });
  await studio.projects.openProject(star);
  const shareProject = vi.spyOn(await rooms.collaboration(), 'shareProject');
  await Promise.all([studio.editor.onMakeCollaborative(star), studio.editor.onMakeCollaborative(star)]);
  // Both presses begin before either is awaited, so the second must notice that the first is still
  // under way.
  expect(shareProject).toHaveBeenCalledOnce();
  expect(studio.state.openWork?.roomId).toBeDefined();
});

test.each([
  ['the last of two', [moon]],
  ['the first again', [moon, star]],
])('of cards that are slow to open, the one pressed last opens: %s', async (_, next) => {
  const { studio, device } = await signedIn();
  for (const project of [star, moon]) await device.saveLocalProject(project, studio.state.account.scope);
  // The first card's read is held while the others are pressed. In the second case the star is
  // pressed first and last, so its early press must not be taken for outdated work that blocks the
  // later one.
  const first = device.hold('readLocalProject');
  const openings = [studio.cards.open(star)];
  await first.reached;
  for (const project of next) openings.push(studio.cards.open(project));
  first.release();
  await Promise.all(openings);
  expect(studio.state.openWork?.project.title).toBe(next.at(-1)?.title);
});

test.each([
  ['doesn’t fit a shared project', { status: 'conflict' }, []],
  ['was done after they had lost access', { status: 'offline', isLockedOut: true }, ['forget']],
])('whoever saves a copy of what %s isn’t asked for another one', async (_, snapshot, afterwards) => {
  const { log, rooms } = createCollaboration();
  const { studio, titles } = await signedIn({ rooms });
  await studio.projects.openRoom(roomOf(star));
  // The open session gets the state of the case and methods that write to the log. acceptServer
  // also records what is on the device at that moment, which proves that the copy was saved before
  // the server's version was accepted.
  Object.assign(studio.state.openWork?.session ?? {}, {
    getSnapshot: () => snapshot,
    forget: async () => log.push('forget'),
    acceptServer: async () => log.push(`accept the server’s, with ${await titles()} on the device`),
  });
  await studio.editor.onLocalCopy({ ...star, title: 'Моя звезда' });
  const accepted = 'accept the server’s, with Моя звезда on the device';
  // The session closes after the server's version is accepted. Whoever was locked out also has the
  // session's data forgotten, and that comes after the close.
  expect(log).toEqual(['open Звезда', accepted, 'close Звезда', ...afterwards]);
});

test('the card of a project that was shared leads to the shared one, and its own copy says that it is one', async () => {
  const { log, rooms } = createCollaboration();
  const { studio, server, device } = await signedIn({ rooms });
  await device.saveLocalProject(star, studio.state.account.scope);
  const shared = { id: 'room', title: 'Звезда', projectId: star.id };
  // The projectId ties the shared project to the star on the device; through it the star's own
  // card can say that it is a personal copy.
  server.sharedProjects = [shared];
  onTestFinished(studio.start());
  await vi.waitFor(() => expect(studio.state.sharedProjects).toEqual([shared]));
  await studio.cards.open(star);
  expect(studio.state.notice).toMatch(/^Это ваша личная копия/);

  const { fetchApi } = server;
  // Answers for this one room and leaves other paths to the server's own function, which is kept
  // for the last part of the test.
  server.fetchApi = async (path) =>
    path === '/api/collaboration/projects/room' ? { room: roomOf({ ...star, title: 'Общая' }) } : fetchApi(path);
  await studio.cards.openShared(shared);
  expect(log).toEqual(['open Общая']);
  expect(studio.state).toMatchObject({ notice: '', isCloudListed: false });
  await studio.projects.closeProject();
  // A network failure counts as retryable here, so the room kept on the device opens instead.
  server.fetchApi = async () => {
    throw new TypeError('Failed to fetch');
  };
  await studio.cards.openShared(shared);
  expect(studio.state.openWork?.project.title).toBe('С устройства');
  // With the server's own function back, the room isn't opened from the device: the user gets the
  // room library and a notice.
  server.fetchApi = fetchApi;
  await studio.projects.closeProject();
  await studio.cards.openShared(shared);
  expect(studio.state).toMatchObject({ openWork: null, overlays: { roomLibrary: {} }, notice: 'Сервер недоступен' });
});

test('a refresh of the same account does not stop a shared project from opening', async () => {
  const { downloadSharedMedia, rooms } = createCollaboration();
  const { studio } = await signedIn({ rooms });
  // The account is refreshed in the middle of the download, but it is still Anna's. Only a change
  // to another account may stop an opening, not the refresh itself.
  downloadSharedMedia.mockImplementationOnce(async (room) => {
    await studio.account.refreshAccount();
    return room;
  });
  await studio.projects.openRoom(roomOf(star));
  expect(studio.state.openWork).toMatchObject({ project: star, session: expect.anything() });
});

test('a shared project connects although the page began without the server, which then knows nothing of its session', async () => {
  const { services, rooms } = createCollaboration();
  const { studio, server } = await signedIn({ rooms });
  await studio.projects.openRoom(roomOf(star));
  // The network is back, and the regular check has just begun.
  const check = server.hold('loadSessionUser');
  const checking = studio.account.checkAccountActivity();
  await check.reached;
  // Remembers how many calls there were, so the check below finds a loadSessionUser made after the
  // held one and doesn't count the old one.
  const asked = server.calls.length;
  server.failNext('fetchApi', Object.assign(new Error('Вход обновился.'), { status: 403 }));
  // The request meets the 403, asks again who is signed in and then succeeds, without waiting for
  // the held check, which is released only afterwards.
  expect(await services[0].request('/api/sync', {})).toMatchObject({ userId: anna.id });
  expect(server.calls.slice(asked)).toContain('loadSessionUser');
  check.release();
  await checking;
});

test('a guest who comes back from the sign-in page without signing in finds their project open', async () => {
  const { studio } = createTestStudio();
  await studio.projects.openProject(star);
  await studio.editor.onMakeCollaborative(star);
  studio.account.onLogin('email');
  await vi.waitFor(() => expect(studio.state.openWork).toBeNull());
  // A second studio with the same window storage stands for the page that loads after the sign-in
  // page. Nobody is signed in there, so the guest's project has to open again.
  const next = createTestStudio(null, { windowStorage: studio.services.windowStorage });
  next.studio.start();
  await vi.waitFor(() => expect(next.studio.state.openWork?.project).toEqual(star));
  await next.studio.projects.closeProject();
});

test('a guest who shares a project signs in and finds it shared, and their own in the account', async () => {
  const { log, rooms } = createCollaboration();
  const { studio, device } = createTestStudio(null, { rooms });
  await device.saveLocalProject(star, 'guest');
  await studio.cards.makeCollaborative(star);
  expect(studio.state.overlays).toEqual({ welcome: true });
  // The page left for the sign-in and came back as a new one.
  const { windowStorage } = studio.services;
  // The new page gets the old one's window storage but an account, so the wish to share survives
  // the sign-in and shows up as the purpose of the guest work dialog.
  const next = createTestStudio(anna, { rooms, windowStorage });
  next.studio.start();
  await vi.waitFor(() => expect(next.studio.state.overlays.guestWork).toMatchObject({ purpose: 'share' }));
  await next.studio.library.takeGuestWork(new Set([star.id]));
  expect(log).toEqual(['open Звезда']);
  await vi.waitFor(() => expect(next.studio.state.notice).toMatch(/^Это новый совместный проект/));
  // Two projects are expected from one: the shared one is open, and the guest's own is now in
  // Anna's list.
  expect(next.studio.state).toMatchObject({
    openWork: { project: { title: 'Звезда' } },
    projects: [{ title: 'Звезда' }],
  });
  // The project was moved and not copied, so the guest's store is empty.
  expect(await device.listLocalProjects('guest')).toEqual([]);
});
