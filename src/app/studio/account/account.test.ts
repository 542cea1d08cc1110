/*
 * Drives the studio's account operations against a fake server, and checks what state, device and
 * cloud hold after sign-ins, sign-outs, ended sessions and deletions. Many tests begin with
 * `signedIn`, which waits for the first refresh; others build the studio themselves to hold that
 * refresh or to prepare the device before it. The server's `hold` stops a call until `release`,
 * and `failNext` makes one fail, so a test decides in which order answers arrive. A reload is
 * played by a second studio that is given the first one's storage. The IndexedDB import works by
 * its side effect and stays ahead of the modules that need a database.
 */
import 'fake-indexeddb/auto';
import { expect, onTestFinished, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import { anna, boris, createTestStudio } from '../testing/createTestStudio';

/**
 * Shared by the tests. Those that change it spread it into a copy, so the id stays the same and
 * the title here is kept.
 */
const star = createProject('Звезда');

/**
 * The counters start at 0, so a `completedGeneration` of 1 means that the first refresh has ended.
 * Before that nothing is synced, and a test would race against the start.
 */
async function signedIn() {
  const test = createTestStudio(anna);
  const { studio } = test;
  studio.start();
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  return test;
}

type Test = Awaited<ReturnType<typeof signedIn>>;

// Each row breaks off an account change at another point. Syncing rests while `refreshGeneration`
// and `completedGeneration` differ, so a change that fails must still bring them level, or the
// device would stop uploading.
test.each<[string, (test: Test) => Promise<unknown>]>([
  [
    'a sign-out that the server refuses',
    ({ studio, server }) => {
      server.failNext('signOut', new Error('Сервер недоступен'));
      return studio.account.logOut();
    },
  ],
  [
    'a refused server address',
    ({ studio }) => {
      // `connectServer` takes no argument: it works with the address that was typed before.
      studio.account.typeServerAddress('https://example.test/?a=1');
      return studio.account.connectServer();
    },
  ],
  [
    'a sign-in that the user gives up',
    async ({ studio, server }) => {
      // This promise never settles. If closing the welcome dialog didn't end the sign-in, the
      // returned `signIn` would hang and the test would time out.
      server.signIn = () => new Promise(() => {});
      const signIn = studio.account.onLogin('email');
      // The first account came with epoch 1, so 2 shows that the sign-in has really begun. Closing
      // the dialog earlier would give up nothing.
      await vi.waitFor(() => expect(studio.state.account.epoch).toBe(2));
      studio.account.closeWelcome();
      return signIn;
    },
  ],
  [
    'a sign-in that the host shell reports as failed',
    async ({ studio, events }) => {
      // With this provider `onLogin` resolves before the outcome is known; the host shell reports
      // it afterwards through the event.
      await studio.account.onLogin('google');
      events.dispatchEvent(new CustomEvent('brindlarc-auth-changed', { detail: { ok: false } }));
    },
  ],
  [
    'a deletion of the account that fails',
    ({ studio, server }) => {
      // After the failure `deleteOnServer` asks for the account, finds it still there, drops its
      // note of the deletion and throws the failure on. The rejection is expected and swallowed,
      // since the row is about what follows.
      server.failNext('deleteAccount', new Error('Сервер недоступен'));
      return studio.account.onDelete(anna.id).catch(() => {});
    },
  ],
])('projects are synced again after %s', async (_, change) => {
  const all = await signedIn();
  const { studio, server } = all;
  await change(all);
  // A row's promise may settle while a refresh is still under way, so the counters have to meet
  // before the project is opened.
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(studio.state.refreshGeneration));
  await studio.projects.openProject(star);
  // Nothing is edited or saved by hand here; opening and closing alone must bring the project to
  // the cloud.
  studio.editor.onClose();
  await vi.waitFor(() => expect(server.projects.anna).toMatchObject([{ project: { title: 'Звезда' } }]));
});

test('the newest refresh decides, whichever answer comes first', async () => {
  const { studio, server } = createTestStudio(anna);
  // The first refresh stops in `loadSessionUser`, the second runs to its end, and then the first
  // gets its late answer. Epoch 1 at the end means that the account changed once, so the late
  // answer changed nothing.
  const session = server.hold('loadSessionUser');
  const first = studio.account.refreshAccount();
  await session.reached;
  server.user = boris;
  await studio.account.refreshAccount();
  session.release();
  await first;
  expect(studio.state.account).toMatchObject({ user: boris, epoch: 1 });
});

test('without an answer the studio keeps the account that it knows', async () => {
  const { studio, server } = createTestStudio(anna);
  await studio.account.refreshAccount();
  const { scope, epoch } = studio.state.account;
  // A failed request says nothing about the session, unlike an answer that nobody is signed in.
  // Scope and epoch must therefore stay as they were, and only the two connection flags fall.
  server.failNext('loadSessionUser', new TypeError('Failed to fetch'));
  await studio.account.refreshAccount();
  expect(studio.state).toMatchObject({
    account: { user: anna, scope, epoch },
    isOnline: false,
    isCloudReachable: false,
  });
});

test.each<[string, (test: Test) => Promise<unknown>]>([
  ['signs out just as the network returns', ({ studio }) => studio.account.logOut()],
  ['comes back to the window', ({ events }) => Promise.resolve(events.dispatchEvent(new Event('focus')))],
])('whoever %s learns how to sign in, though the server didn’t say it before', async (_, act) => {
  const all = await signedIn();
  const { studio, server, clock } = all;
  // `isOnline` takes both the session and the configuration, so failing the configuration alone
  // turns it off while the user stays known.
  server.failNext('loadServerConfig', new Error('Сервер недоступен'));
  await studio.account.refreshAccount();
  expect(studio.state.isOnline).toBe(false);
  clock.pass(5000);
  await act(all);
  await vi.waitFor(() => expect(studio.state.isOnline).toBe(true));
});

test('who signs out in one window leaves nothing open in another', async () => {
  const { studio, server, events, stored } = await signedIn();
  await studio.projects.openProject(star);
  const { account } = studio.state;
  // Plays the other window's sign-out: the session ends on the server, the stored profile goes,
  // and then comes the `storage` event, which browsers send to the other windows of an origin.
  server.user = null;
  stored.delete(`vux-profile:${account.origin}`);
  events.dispatchEvent(new Event('storage'));
  await vi.waitFor(() => expect(studio.state).toMatchObject({ openWork: null, projects: [], account: { user: null } }));
});

test('a sign-in in another window shows at the next focus', async () => {
  const { studio, server, clock, events } = await signedIn();
  await studio.projects.openProject(star);
  server.user = boris;
  clock.pass(1200);
  events.dispatchEvent(new Event('focus'));
  await vi.waitFor(() => expect(studio.state.notice).toBe('Вход выполнен'));
  // The open project belonged to the previous account, so it is closed and not carried over to the
  // new one.
  expect(studio.state).toMatchObject({ page: 'settings', openWork: null, projects: [], account: { user: boris } });
});

test.each([
  ['the same user', anna, star.id],
  ['somebody else', boris, undefined],
])('after a session that ended by itself, %s signs in and finds only their own work', async (_, user, openId) => {
  const { studio, server } = await signedIn();
  await studio.projects.openProject(star);
  // This edit stands only in the editor's snapshot; `onSave` is never called. The new title can
  // appear after the next sign-in only if the ending session saves it first.
  studio.editor.snapshotRef.current = { ...star, title: 'Звезда в руке' };
  server.user = null;
  await studio.account.refreshAccount();
  await vi.waitFor(() => expect(studio.state.signIn.error).toMatch(/^Вход в аккаунт закончился/));
  expect(studio.state).toMatchObject({ openWork: null, projects: [], overlays: { welcome: true } });
  // The page leaves for the sign-in and comes back as a new one.
  const { windowStorage, surroundings } = studio.services;
  const next = createTestStudio(user, { windowStorage, surroundings });
  next.studio.start();
  await vi.waitFor(() => expect(next.studio.state.completedGeneration).toBe(1));
  // For somebody else the test waits until the remembered place is used up. Otherwise the check
  // below would pass merely because nothing had been opened yet.
  if (openId) await vi.waitFor(() => expect(next.studio.state.openWork?.project.title).toBe('Звезда в руке'));
  else await vi.waitFor(() => expect(windowStorage.getItem('vux-sign-in-place:v1')).toBeNull());
  expect(next.studio.state.openWork?.project.id).toBe(openId);
});

test.each([
  ['a moment later, while the studio asks twice who that is', 0, 'library'],
  ['long after the guest who asked for it has left', 31, undefined],
])('what a guest signs in for awaits whoever signs in %s', async (_, minutes, expected) => {
  const { studio } = createTestStudio();
  studio.pages.openOverlay('roomLibrary', { invitation: 'library' });
  studio.account.requireLogin();
  const { windowStorage } = studio.services;
  const { studio: next, server, events } = createTestStudio(anna, { windowStorage });
  // The spy still passes through to the real clock when the argument is computed, then `Date.now`
  // stands still at that value. 31 minutes give 1,860,000 ms, by which time the guest's wish has
  // lapsed; with 0 it still counts.
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + minutes * 60_000);
  onTestFinished(() => void vi.restoreAllMocks());
  const answer = server.hold('loadServerConfig');
  next.start();
  await answer.reached;
  // The first refresh is held at the configuration while the focus starts a second, which ends as
  // generation 2. The guest's wish must survive both and be carried out once the first is
  // released.
  events.dispatchEvent(new Event('focus'));
  await vi.waitFor(() => expect(next.state.completedGeneration).toBe(2));
  answer.release();
  await vi.waitFor(() => expect(next.state.notice).toBe('Вход выполнен'));
  await vi.waitFor(() => expect(next.state.page).toBe(expected ? 'home' : 'settings'));
  expect(next.state.overlays.roomLibrary?.invitation).toBe(expected);
});

test('whoever has nothing unsent signs out without waiting for a cloud that doesn’t answer', async () => {
  const { studio, server } = await signedIn();
  await vi.waitFor(() => expect(studio.state.isCloudListed).toBe(true));
  // Never released, so a sign-out that waited for the cloud would time out. The wait above makes
  // sure that the cloud's list is settled first.
  server.hold('fetchApi');
  await studio.account.logOut();
  expect(studio.state).toMatchObject({ account: { user: null }, notice: 'Вы вышли из аккаунта' });
});

test('whoever has an account that the server doesn’t know any more is told how their work comes back', async () => {
  const { studio, server } = await signedIn();
  // Called on the server directly, so the studio has noted no deletion of its own and learns of
  // the loss at the next refresh.
  await server.deleteAccount();
  await studio.account.refreshAccount();
  await vi.waitFor(() => expect(studio.state.signIn.error).toMatch(/^Сервер больше не знает этот аккаунт/));
  expect(studio.state.overlays).toEqual({ welcome: true });

  // Whoever closes that reads it above the lists, also after a reload, until they have signed in.
  studio.account.closeWelcome();
  const { storage, surroundings } = studio.services;
  const next = createTestStudio(null, { storage, surroundings });
  for (const { state } of [studio, next.studio]) expect(state.endedSession).toMatch(/^Сервер больше не знает/);
  next.server.user = anna;
  await next.studio.account.refreshAccount();
  // A third studio reads the same storage, which proves that signing in removed the stored text
  // and not just the one in `next`'s state.
  expect(createTestStudio(null, { storage, surroundings }).studio.state.endedSession).toBe('');
});

test('work of an account that the server has lost comes back to whoever signs up again with its address, and to nobody else', async () => {
  const { studio, server, device } = createTestStudio(
    { ...anna, emailHash: 'anna’s' },
    { rooms: { designLibrary: () => import('#design/host') } },
  );
  // Spied on before the start so that no call is missed. The real function still runs.
  const moveShared = vi.spyOn(await studio.rooms.load('collaboration'), 'moveCollaborationCache');
  onTestFinished(() => moveShared.mockRestore());
  studio.start();
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  const { scope } = studio.state.account;
  await device.saveLocalProject(star, scope);
  const { designFromFile, listDesigns, saveDesign } = await import('#design/host');
  await saveDesign(designFromFile('Логотип.fig', new TextEncoder().encode('fig-kiwi….')), scope);
  await server.deleteAccount();

  // A new id gives a new scope, so only `emailHash` can tie the new account to the old works. The
  // first sign-up differs in both and must leave them; the second shares the hash and gets them.
  const signUp = async (id: string, emailHash: string) => {
    server.user = { ...anna, id, emailHash };
    await studio.account.refreshAccount();
    return studio.state.account.scope;
  };
  await signUp('boris', 'boris’s');
  expect(await device.listLocalProjects(scope)).toHaveLength(1);
  const next = await signUp('anna again', 'anna’s');
  await vi.waitFor(() => expect(studio.state.notice).toBe('Ваши прежние работы снова в аккаунте'));
  // Their other devices have the same works.
  expect(studio.state.projects).toMatchObject([{ id: star.id, title: 'Звезда' }]);
  const { origin } = studio.state.account;
  expect(moveShared.mock.calls).toMatchObject([
    [
      { origin, userId: anna.id },
      { origin, userId: 'anna again' },
    ],
  ]);
  // One design in the new scope and none in the old: the works are moved, not copied.
  expect([await listDesigns(next), await listDesigns(scope)]).toMatchObject([[{}], []]);
  await vi.waitFor(() => expect(server.projects['anna again']).toMatchObject([{ project: { title: 'Звезда' } }]));
});

test('unsent work comes along when the server gets another address', async () => {
  const user = { ...anna, emailHash: 'anna’s' };
  const before = createTestStudio(user);
  await before.studio.account.refreshAccount();
  const { scope, origin } = before.studio.state.account;
  await before.device.saveLocalProject(star, scope);
  const { storage } = before.studio.services;

  // The same storage without `earlierOrigins` brings nothing over. Only the studio that names the
  // old origin takes the project, uploads it and empties the old scope.
  const elsewhere = createTestStudio(user, { storage });
  elsewhere.studio.start();
  await vi.waitFor(() => expect(elsewhere.studio.state.completedGeneration).toBe(1));
  expect(elsewhere.studio.state.projects).toEqual([]);
  const moved = createTestStudio(user, { storage, earlierOrigins: () => [origin] });
  moved.studio.start();
  await vi.waitFor(() => expect(moved.server.projects.anna).toMatchObject([{ project: { title: 'Звезда' } }]));
  expect(await before.device.listLocalProjects(scope)).toEqual([]);
});

test('an account without projects knows of those that a guest made here', async () => {
  const { studio, device } = await signedIn();
  const drawn = createProject('Набросок');
  await device.saveLocalProject(drawn, 'guest');
  await studio.account.refreshAccount();
  // The flag speaks of guest projects beside a signed-in account. After the sign-out they are the
  // list itself, so it falls back to false.
  expect(studio.state.hasGuestProjects).toBe(true);
  await studio.account.logOut();
  expect(studio.state).toMatchObject({ hasGuestProjects: false, projects: [{ id: drawn.id }] });
});

test('signing out shows what belongs to the device, and the account keeps its projects', async () => {
  const { studio, device } = await signedIn();
  const { scope } = studio.state.account;
  await studio.projects.openProject(star);
  await studio.account.logOut();
  expect(studio.state).toMatchObject({
    notice: 'Вы вышли из аккаунта',
    openWork: null,
    account: { user: null, scope: 'guest' },
  });
  expect(studio.state.projects).not.toContainEqual(expect.objectContaining({ id: star.id }));
  expect(await device.listLocalProjects(scope)).toHaveLength(1);
});

test('whoever signs out with work that the cloud doesn’t take hears where it stays', async () => {
  const { studio, server } = await signedIn();
  await studio.projects.openProject(star);
  const refusal = Object.assign(new Error('До 12 МБ'), { status: 413 });
  // Each upload is refused, also one that the sign-out tries itself. It must go through all the
  // same, and the notice says where the work stays.
  vi.spyOn(server, 'uploadCloudProject').mockRejectedValue(refusal);
  await studio.editor.onSave({ ...star, title: 'Звезда 1' }).catch(() => {});
  await studio.account.logOut();
  expect(studio.state.notice).toContain('остаётся на этом устройстве, пока вы снова не войдёте здесь');
});

test('whoever signs out right after an edit finds it on their other devices', async () => {
  const { studio, server } = await signedIn();
  await studio.projects.openProject(star);
  const upload = server.hold('uploadCloudProject');
  studio.editor.onSave({ ...star, title: 'Звезда 1' });
  await upload.reached;
  const edited = { ...star, title: 'Звезда 2' };
  studio.editor.snapshotRef.current = edited;
  studio.editor.onSave(edited);
  // Not awaited yet, because the first upload is still held and the second edit waits behind it.
  // The sign-out has to let both through before the session ends, or the cloud would keep "Звезда
  // 1".
  const signOut = studio.account.logOut();
  upload.release();
  await signOut;
  expect(studio.state.account.user).toBeNull();
  expect(server.projects.anna).toMatchObject([{ project: { title: 'Звезда 2' } }]);
});

test('a deleted account leaves nothing on the device', async () => {
  const { studio, server, device } = await signedIn();
  const { scope } = studio.state.account;
  await studio.projects.openProject(star);
  // Another window notices first that nobody is signed in any more.
  const deletion = server.hold('deleteAccount');
  const deleting = studio.account.onDelete(anna.id);
  await deletion.reached;
  // The studio's account may change while the deletion is still running, so the cleaning must go
  // by the origin and user id of the deleted account, not by the current one.
  await studio.account.refreshAccount();
  deletion.release();
  await deleting;
  expect(await device.listLocalProjects(scope)).toEqual([]);
  expect(studio.state).toMatchObject({ notice: 'Аккаунт удалён', account: { user: null } });
});

test.each([
  ['the server can be asked at once', false],
  ['the network comes back only after a reload', true],
])('a deletion whose answer got lost cleans the device when %s', async (_, isSilent) => {
  const { studio, server, device } = await signedIn();
  const { scope } = studio.state.account;
  await device.saveLocalProject(star, scope);
  const lost = new TypeError('Failed to fetch');
  const { deleteAccount } = server;
  // The account is really gone, but the caller sees a network error, as when the answer is lost on
  // its way.
  server.deleteAccount = async () => {
    await deleteAccount();
    throw lost;
  };
  if (isSilent) {
    // The follow-up question fails too, so `isAccountThere` gives undefined: the error is thrown
    // on, the projects stay, and the noted deletion is finished by the next refresh. In the other
    // case the answer is false and the device is cleaned at once.
    server.failNext('getCreator', lost);
    await expect(studio.account.onDelete(anna.id)).rejects.toBe(lost);
    expect(await device.listLocalProjects(scope)).toHaveLength(1);
    await studio.account.refreshAccount();
  } else await studio.account.onDelete(anna.id);
  expect(await device.listLocalProjects(scope)).toEqual([]);
  expect(studio.state.account.user).toBeNull();
});

test('a network that knows no address of the server deletes neither an account nor its works', async () => {
  const { studio, server, device } = await signedIn();
  const { scope } = studio.state.account;
  await device.saveLocalProject(star, scope);
  // A 404 could pass for a deleted account, but this code marks an answer that isn't the server's
  // own. It must count as "can't tell"; taken as gone, it would wipe the project from the device.
  const notFound = Object.assign(new Error('Сервер недоступен'), { status: 404, code: 'foreign-answer' });
  server.failNext('deleteAccount', notFound);
  server.failNext('getCreator', notFound);
  await expect(studio.account.onDelete(anna.id)).rejects.toBe(notFound);
  expect(await device.listLocalProjects(scope)).toHaveLength(1);
});

test('an account is deleted only for the user who asked for it', async () => {
  const { studio, server } = await signedIn();
  server.user = boris;
  await studio.account.refreshAccount();
  // `deleteAccount` on the server takes no user id and would hit whoever is signed in now. The
  // studio therefore compares the ids first and refuses before any request.
  await expect(studio.account.onDelete(anna.id)).rejects.toThrow('Аккаунт изменился. Повторите удаление.');
  expect(server.calls).not.toContain('deleteAccount');
});

test('what the device holds shows before the server has answered', async () => {
  const { studio, server, device } = createTestStudio();
  await device.saveLocalProject(star, 'guest');
  const answer = server.hold('loadSessionUser');
  studio.start();
  await vi.waitFor(() => expect(studio.state.projects).toContainEqual(expect.objectContaining({ id: star.id })));
  // Still 0, so the list came from the device and not from a finished refresh.
  expect(studio.state.completedGeneration).toBe(0);
  answer.release();
});
