/*
 * Drives the community part of a studio through its public operations and checks what ends up in
 * `studio.state`. Tests hold, fail or replace single requests of the test server to fix the order
 * in which answers arrive. Searches wait for the test clock, so `clock.pass(200)` has to follow
 * typing before a request goes out, and `vi.waitFor` then bridges the asynchronous rest. A sign-in
 * that leaves the page is played by a second studio that gets the first one's `windowStorage`.
 */
import type { CommunityWork } from '#cloud';
import 'fake-indexeddb/auto';
import { describe, expect, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import type { CollaborationSession } from '#collaboration/session';
import { builtInAddonPacks } from '#extensions/addons';
import type { Studio } from '../Studio';
import { anna, boris, createTestStudio } from '../testing/createTestStudio';

const project = createProject('Волна');
const wave: CommunityWork = {
  id: 'wave',
  title: 'Волна',
  description: '',
  author: boris,
  project,
  saved: false,
  saves: 0,
};
/**
 * Saved already, yet with `saves: 0`: taking the save back would lead to -1 if nothing stopped the
 * count at zero.
 */
const cat: CommunityWork = { ...wave, id: 'cat', title: 'Кот', saved: true };

/**
 * Gives a signed-in studio whose community page has finished loading. By then one
 * `searchCommunity` and one `listSavedWorks` have been sent, which tests that count calls must
 * include.
 */
async function communityPage() {
  const test = createTestStudio(anna);
  const { studio, server, clock } = test;
  server.works = [wave, cat];
  studio.start();
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  await studio.pages.showPage('community');
  clock.pass(200);
  await vi.waitFor(() => expect(studio.state.works).toHaveLength(2));
  return test;
}

test('quick typing sends one search, and its answer is the last that counts', async () => {
  const { studio, server, clock } = await communityPage();
  // The held answer belongs to the older search. `reached` makes sure that it is really under way
  // before the next letters come.
  const slow = server.hold('searchCommunity');
  studio.pages.setSearchText('Вол');
  clock.pass(200);
  await slow.reached;
  for (const text of ['К', 'Ко', 'Кот']) studio.pages.setSearchText(text);
  clock.pass(200);
  await vi.waitFor(() => expect(studio.state.works).toEqual([cat]));
  slow.release();
  // A timer runs after the promises that are already settled, so the late answer has had its
  // chance to overwrite the list.
  await new Promise((resolve) => setTimeout(resolve));
  expect(studio.state).toMatchObject({ works: [cat], isLoadingWorks: false });
  // The three are the page's first search, the held one and «Кот». «К» and «Ко» were replaced
  // before the clock moved on.
  expect(server.calls.filter((call) => call === 'searchCommunity')).toHaveLength(3);
});

test('with the next letter the last search ends, and the saved works, which no search changes, aren’t asked for again', async () => {
  const { studio, server, clock } = await communityPage();
  const searches: [string, AbortSignal | undefined][] = [];
  // Taken out before the replacement, which would otherwise call itself.
  const { searchCommunity } = server;
  server.searchCommunity = (text, _, giveUp) => {
    searches.push([text, giveUp]);
    // The other searches never answer, so only their signal can show that they were given up.
    return text === 'Кот' ? searchCommunity(text) : new Promise(() => {});
  };
  // Here the clock moves after each letter, so all three searches are sent, unlike in the test
  // before.
  for (const text of ['К', 'Ко', 'Кот']) {
    studio.pages.setSearchText(text);
    clock.pass(200);
  }
  await vi.waitFor(() => expect(studio.state).toMatchObject({ works: [cat], isLoadingWorks: false }));
  expect(searches.map(([text, giveUp]) => [text, giveUp?.aborted])).toEqual([
    ['К', true],
    ['Ко', true],
    ['Кот', false],
  ]);
  // This one call comes from opening the page; the three searches add none.
  expect(server.calls.filter((call) => call === 'listSavedWorks')).toHaveLength(1);
});

test('what follows in a list stays out of the next search', async () => {
  const { studio, server, clock } = await communityPage();
  // A following part carries the search text as its id, which shows later which search a work came
  // from.
  server.searchCommunity = async (text, cursor) =>
    cursor ? { works: [{ ...wave, id: text }] } : { works: [wave], nextCursor: 'next' };
  studio.pages.setSearchText('а');
  clock.pass(200);
  await vi.waitFor(() => expect(studio.state.nextWorks.templates).toBe('next'));
  const part = server.hold('searchCommunity');
  const loading = studio.community.loadMoreWorks('templates');
  await part.reached;
  // The text changes while the next part for «а» is still held, and the clock stands still, so the
  // search for «б» hasn't been sent when that part arrives.
  studio.pages.setSearchText('б');
  part.release();
  await loading;
  // The old list stays visible, but its cursor is gone at once: with it, more of «а» could be
  // loaded under the text «б».
  expect(studio.state).toMatchObject({ works: [wave], nextWorks: { templates: null } });
  clock.pass(200);
  await vi.waitFor(() => expect(studio.state.nextWorks.templates).toBe('next'));
  await studio.community.loadMoreWorks('templates');
  // Had the late part been kept, a work with the id «а» would stand here too.
  expect(studio.state).toMatchObject({ works: [wave, { id: 'б' }], nextWorks: { templates: null } });
});

test('a search that the user leaves keeps no page busy', async () => {
  const { studio, clock } = await communityPage();
  studio.pages.setSearchText('Кот');
  // The page counts as busy from the first letter, before any request. Leaving it must therefore
  // end that state, since the search that would do so is never sent.
  expect(studio.state.isLoadingWorks).toBe(true);
  await studio.pages.showPage('settings');
  clock.pass(200);
  expect(studio.state).toMatchObject({ isLoadingWorks: false, works: [wave, cat] });
});

test('saving a work shows in every list, and nobody has saved it less than never', async () => {
  const { studio } = await communityPage();
  // Opening the work puts a third copy of it into the state, beside the two lists, and all three
  // have to change together.
  studio.community.openWork(wave);
  await studio.community.toggleWorkSaved(wave);
  const saved = { ...wave, saved: true, saves: 1 };
  expect(studio.state).toMatchObject({
    works: [saved, cat],
    savedWorks: [saved, cat],
    overlays: { workDetail: saved },
  });
  // This takes a save back: the count stays at 0, and the work leaves the saved list but not the
  // feed.
  await studio.community.toggleWorkSaved(cat);
  expect(studio.state.works[1]).toMatchObject({ saved: false, saves: 0 });
  expect(studio.state.savedWorks).toEqual([saved]);
});

test('an own version of a work opens as a project that the cloud already has', async () => {
  const { studio, device } = await communityPage();
  studio.community.openWork(wave);
  await studio.community.forkWork(wave);
  expect(studio.state).toMatchObject({
    openWork: { project: { title: 'Волна' } },
    overlays: {},
    isForking: false,
  });
  const id = studio.state.openWork?.project.id ?? '';
  const record = await device.readLocalProject(id, studio.state.account.scope);
  // The copy has nothing to upload, and version 1 in the cloud doesn't count as newer than it.
  expect(record).toMatchObject({ dirty: false, baseVersion: 1 });
});

test.each([
  ['copies', 'forkCommunityWork', 'forkWork'],
  ['saves', 'toggleSavedWork', 'toggleWorkSaved'],
] as const)('a work that was taken back is gone for whoever %s it', async (_, request, act) => {
  // Both operations run into the same 404. The work has to leave the list and its window has to
  // close, while the other work stays and the server's own words become the notice.
  const { studio, server } = await communityPage();
  studio.community.openWork(wave);
  server.failNext(request, Object.assign(new Error('Публикация не найдена.'), { status: 404 }));
  await studio.community[act](wave);
  expect(studio.state).toMatchObject({ works: [cat], overlays: {}, notice: 'Публикация не найдена.' });
});

test('a copy that comes late joins the projects, and leaves the user where they have gone', async () => {
  const { studio, server } = await communityPage();
  const copy = server.hold('forkCommunityWork');
  const forking = studio.community.forkWork(wave);
  await copy.reached;
  const drawn = createProject('Рисунок');
  // Another project is opened while the copy is still on its way, so the answer finds the user
  // elsewhere.
  await studio.projects.openProject(drawn);
  copy.release();
  await forking;
  expect(studio.state.openWork?.project.id).toBe(drawn.id);
  // Sorted, because the order of the projects is not what is tested.
  expect(studio.state.projects.map(({ title }) => title).sort()).toEqual(['Волна', 'Рисунок']);
  expect(studio.state.notice).toBe('Редактируемая копия добавлена в ваши проекты');
});

test('a copy whose answer got lost is asked for again under the same id', async () => {
  const { studio, server } = await communityPage();
  const ids: string[] = [];
  const { forkCommunityWork } = server;
  server.forkCommunityWork = async (id, copyId) => {
    ids.push(copyId);
    // The request fails as `fetch` does without a connection, which leaves open whether the server
    // has made the copy. `forkWork` shows the failure and doesn't reject, so the loop goes on.
    if (ids.length === 1) throw new TypeError('Failed to fetch');
    return forkCommunityWork(id, copyId);
  };
  for (let press = 0; press < 3; press++) await studio.community.forkWork(wave);
  // The second press repeats the first id, so that a copy made unnoticed isn't made twice. After
  // the success the third press is a new wish and gets an id of its own.
  expect([ids[0] === ids[1], ids[1] === ids[2]]).toEqual([true, false]);
});

test('the user’s own works go on in parts', async () => {
  const { studio, server, clock } = await communityPage();
  const own = ['a', 'b', 'c'].map((id) => ({ ...wave, id, author: anna }));
  // The parts overlap: the first has a and b, the second b and c. The list must still hold b once.
  server.listOwnWorks = async (_, __, cursor) =>
    cursor ? { works: own.slice(1) } : { works: own.slice(0, 2), nextCursor: 'b' };
  await studio.account.refreshAccount();
  clock.pass(200);
  await vi.waitFor(() => expect(studio.state.ownWorks).toHaveLength(2));
  // Two presses at the same time must not append the part twice.
  await Promise.all([studio.community.loadMoreWorks('yours'), studio.community.loadMoreWorks('yours')]);
  expect(studio.state).toMatchObject({ ownWorks: own, nextWorks: { yours: null } });
});

test('signed out, a work’s copy leads to the sign-in and asks the server nothing', async () => {
  const { studio, server } = createTestStudio();
  await studio.community.forkWork(wave);
  expect(studio.state.overlays).toEqual({ welcome: true });
  expect(server.calls).not.toContain('forkCommunityWork');
});

test('a guest who signs in at a work is back at it, wherever the sign-in took place', async () => {
  const { studio, server, events } = createTestStudio();
  server.works = [wave];
  // Leaves a guest with the sign-in above an open work, the state that both halves of the test
  // begin with.
  const askAtWork = async () => {
    await studio.pages.showPage('community');
    studio.community.openWork(wave);
    studio.account.requireLogin();
    expect(studio.state.overlays).toEqual({ workDetail: wave, welcome: true });
  };
  await askAtWork();
  // The page left for the sign-in and came back as a new one.
  const next = createTestStudio(anna, { windowStorage: studio.services.windowStorage });
  next.server.works = [wave];
  next.studio.start();
  await vi.waitFor(() => expect(next.studio.state.overlays).toEqual({ workDetail: wave }));
  expect(next.studio.state).toMatchObject({ page: 'community', account: { user: anna } });

  // The second half stays in the same studio, as when the sign-in takes place in another window.
  studio.start();
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  await askAtWork();
  // The account has to be there before the events, since they are what makes the studio notice it.
  server.user = anna;
  for (const type of ['focus', 'brindlarc-auth-changed'])
    events.dispatchEvent(new CustomEvent(type, { detail: { ok: true } }));
  await vi.waitFor(() => expect(studio.state.overlays).toEqual({ workDetail: wave }));
  expect(studio.state).toMatchObject({ page: 'community', account: { user: anna } });
});

describe.each([['another page'], ['a window above the page']])('after a sign-in on %s', (place) => {
  // Lets a guest express a wish that needs an account, then signs them in by either way. `work` is
  // what the server has for the account afterwards, which may differ from what the guest saw.
  async function signInFor(wish: (studio: Studio) => unknown, work = wave) {
    const first = createTestStudio();
    first.studio.start();
    await vi.waitFor(() => expect(first.studio.state.completedGeneration).toBe(1));
    await first.studio.pages.showPage('community');
    await wish(first.studio);
    expect(first.studio.state.overlays.welcome).toBe(true);
    const isAnew = place === 'another page';
    // Only the window storage goes over to the new page, so the wish has to be found there.
    const test = isAnew ? createTestStudio(anna, { windowStorage: first.studio.services.windowStorage }) : first;
    test.server.works = [work];
    test.server.user = anna;
    if (isAnew) test.studio.start();
    else
      for (const type of ['focus', 'brindlarc-auth-changed'])
        test.events.dispatchEvent(new CustomEvent(type, { detail: { ok: true } }));
    return test;
  }

  test('a guest has the own version open that they asked for', async () => {
    const { studio } = await signInFor(({ community }) => {
      community.openWork(wave);
      return community.forkWork(wave);
    });
    await vi.waitFor(() => expect(studio.state.notice).toBe('Редактируемая копия добавлена в ваши проекты'));
    expect(studio.state).toMatchObject({ openWork: { project: { title: project.title } }, overlays: {} });
    // One project and not two: the wish is fulfilled once, although the sign-in may announce
    // itself by more than one event.
    expect(studio.state.projects).toHaveLength(1);
  });

  test('a guest has saved the work that they liked, also when the account had it already', async () => {
    const { studio } = await signInFor(({ community }) => community.toggleWorkSaved(wave));
    await vi.waitFor(() => expect(studio.state.savedWorks).toMatchObject([{ id: 'wave', saved: true }]));
    // The guest saw the work unsaved, but the account has it saved. A blind toggle would remove
    // it, so the work is asked for first and no toggle may follow.
    const other = await signInFor(({ community }) => community.toggleWorkSaved(wave), { ...wave, saved: true });
    await vi.waitFor(() => expect(other.server.calls).toContain('getCommunityWork'));
    await vi.waitFor(() => expect(other.studio.state.overlays).toEqual({}));
    expect(other.server.calls).not.toContain('toggleSavedWork');
  });

  test('a guest has saved the plugin that they liked', async () => {
    const { studio, server } = await signInFor(({ account }) => account.requireLoginFor({ savedPackageId: 'p' }));
    await vi.waitFor(() => expect(studio.state.packageRevision).toBe(1));
    expect(server.calls).toContain('togglePackageSaved');
  });
});

test('a guest who signs in to publish a pack finds the form for it', async () => {
  const { studio } = createTestStudio();
  const about = { kind: 'addon', value: builtInAddonPacks[0] } as const;
  await studio.pages.showPage('community');
  studio.community.publishPackage(about.kind, about.value);
  const next = createTestStudio(anna, { windowStorage: studio.services.windowStorage });
  next.studio.start();
  await vi.waitFor(() => expect(next.studio.state.overlays).toEqual({ packagePublish: about }));
});

test('an invitation outlasts the sign-in of a first visit, whose welcome opened by itself', async () => {
  const { studio } = createTestStudio();
  // This welcome belongs to no wish. The invitation opened after it is what the sign-in has to
  // remember.
  studio.pages.openOverlay('welcome');
  studio.pages.openOverlay('roomLibrary', { invitation: 'token' });
  studio.account.onLogin('email');
  const next = createTestStudio(anna, { windowStorage: studio.services.windowStorage });
  next.studio.start();
  await vi.waitFor(() => expect(next.studio.state.overlays).toEqual({ roomLibrary: { invitation: 'token' } }));
});

test('a template is published as it was edited last', async () => {
  const { studio, server } = await communityPage();
  await studio.projects.openProject(project);
  studio.editor.onPublish(project);
  studio.community.keepDraft(project, { title: 'Черновик', description: '' });
  // The form was opened with the older project, and the edit exists only in the editor's snapshot.
  // The server must get the snapshot, while the published work takes its title from the form.
  studio.editor.snapshotRef.current = { ...project, title: 'Новая волна' };
  await studio.community.onPublish('Волна', 'Море');
  expect(server.projects.anna).toMatchObject([{ project: { title: 'Новая волна' } }]);
  expect(studio.state.works[0]).toMatchObject({ title: 'Волна', description: 'Море', author: anna });
  expect(studio.community.draftFor(project)).toBeUndefined();
});

test('a shared project is published as the server has it, as soon as that has the last edit, and leaves nothing among the own projects', async () => {
  const { studio, server } = await communityPage();
  await studio.projects.openProject(project);
  await studio.library.saveProject(project);
  const together = { ...project, title: 'Общая волна' };
  // One object that `change` alters in place, so `getSnapshot` gives the new state by the time the
  // listeners run.
  const snapshot = { room: { id: 'room' }, pending: 1, status: 'syncing' };
  const listeners = new Set<() => void>();
  const session = {
    flush: async () => {},
    getSnapshot: () => snapshot,
    subscribe: (listener: () => void) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  } as unknown as CollaborationSession;
  const published: string[] = [];
  server.publishCommunityWork = async (projectId) => {
    published.push(projectId);
    return { work: wave };
  };
  studio.editor.snapshotRef.current = together;
  studio.store.setState({ openWork: { project: together, context: studio.state.account, session, roomId: 'room' } });
  studio.editor.onPublish(together);
  const change = (state: object) => {
    Object.assign(snapshot, state);
    for (const listener of listeners) listener();
  };
  const publishing = studio.community.onPublish('Волна', '');
  // Publishing has to be waiting for the session before the change comes. Nothing may be published
  // until then, as one edit is still pending.
  await vi.waitFor(() => expect(listeners.size).toBe(1));
  expect(published).toEqual([]);
  change({ pending: 0, status: 'synced' });
  await publishing;
  // The room's id is published, not the project's own, which names what it was before it was
  // shared.
  expect(published).toEqual(['room']);
  // The own project keeps its old title: the shared state was not saved over it.
  expect(studio.state.projects).toMatchObject([{ id: project.id, title: project.title }]);

  // No change follows this one, so the refusal has to come from the state found at the start;
  // waiting for a further event would never end.
  change({ pending: 1, status: 'offline' });
  await expect(studio.community.onPublish('Волна', '')).rejects.toThrow('Не удалось подключиться к серверу.');
  change({ status: 'conflict', error: 'Элемент изменён другим участником.' });
  await expect(studio.community.onPublish('Волна', '')).rejects.toThrow('Элемент изменён другим участником.');
  // Each wait has ended its subscription, the refused ones too.
  expect(listeners.size).toBe(0);
});

test('without the cloud a template stays on the device with its draft', async () => {
  const { studio, server, device } = await communityPage();
  studio.projects.publishTemplate(project);
  studio.community.keepDraft(project, { title: 'Черновик', description: '' });
  studio.store.setState({ isCloudReachable: false });
  // Publishing looks for the cloud again before it sends anything, and this makes that attempt
  // fail.
  server.failNext('loadSessionUser', new TypeError('Failed to fetch'));
  await expect(studio.community.onPublish('Волна', '')).rejects.toThrow('Не удалось подключиться к серверу.');
  expect(await device.readLocalProject(project.id, studio.state.account.scope)).toMatchObject({ dirty: true });
  // The draft is forgotten only after the server has accepted the work, so a failure leaves the
  // typed text for the next try.
  expect(studio.community.draftFor(project)).toMatchObject({ title: 'Черновик' });
});
