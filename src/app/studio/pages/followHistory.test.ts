/*
 * Checks that the browser's Back and Forward follow the studio's pages, projects and designs, and
 * that a reload finds the open work again. openStudio starts a studio whose back and forward step
 * through the history and wait for the expected screen, while history.around() tells how many
 * entries lie behind and ahead. Position 0 is the way out of the studio and 1 the first home page,
 * so the pairs can be counted from there. reload ends one studio and starts the next with the same
 * surroundings and storages; its result can be reloaded again.
 */
import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import type { OtherRooms } from '../otherRooms';
import type { Studio } from '../Studio';
import { anna, createTestStudio } from '../testing/createTestStudio';

/** A studio in a browser with Back and Forward, and what it shows. */
async function openStudio() {
  const opened = createTestStudio(anna);
  const { studio, history } = opened;
  const end = studio.start();
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  // An open project hides the design and the page, so its title comes first, then the design's id.
  const shown = () => studio.state.openWork?.project.title ?? studio.state.activeDesignId ?? studio.state.page;
  const press = (steps: number) => async (expected: string) => {
    history.go(steps);
    await vi.waitFor(() => expect(shown()).toBe(expected));
    // An answer that comes late would lead elsewhere.
    await new Promise((resolve) => setTimeout(resolve, 20));
    expect(shown()).toBe(expected);
  };
  return { ...opened, end, shown, back: press(-1), forward: press(1) };
}

test('Back and Forward lead through the pages as they were shown', async () => {
  const { studio, history, back, forward } = await openStudio();
  for (const page of ['community', 'settings', 'settings', 'home'] as const) await studio.pages.showPage(page);
  // The second 'settings' adds no entry: community, settings and home take positions 2 to 4.
  await vi.waitFor(() => expect(history.around()).toEqual([4, 0]));
  for (const page of ['settings', 'community', 'home']) await back(page);
  await forward('community');
  await studio.pages.showPage('feed');
  // Forward had led to position 2, so the feed takes 3 and drops the entries that were ahead.
  await vi.waitFor(() => expect(history.around()).toEqual([3, 0]));
});

test('Back saves and closes a project, and Forward opens it again as it was left', async () => {
  const { studio, history, back, forward } = await openStudio();
  await studio.pages.showPage('community');
  const star = createProject('Звезда');
  await studio.projects.openProject(star);
  // This title is nowhere but in the snapshot, so Forward can show it only if Back has saved it.
  studio.projects.snapshotRef.current = { ...star, title: 'Комета' };
  await back('community');
  await forward('Комета');
  studio.editor.onClose();
  await back('home');
  // Closing the editor stepped back to the community at 2 instead of adding an entry. One more
  // Back reaches 1, with the community and the project still ahead.
  await vi.waitFor(() => expect(history.around()).toEqual([1, 2]));
});

test('a project that opens as soon as another is closed stays open, and Back leads to where both were opened', async () => {
  const { studio, shown, back } = await openStudio();
  await studio.projects.openProject(createProject('Звезда'));
  const context = studio.state.account;
  // Both changes happen in one turn, so a step back that the closing sets off would arrive when
  // the next project is already open.
  studio.store.setState({ openWork: null });
  studio.store.setState({ openWork: { project: createProject('Комета'), context, session: null } });
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(shown()).toBe('Комета');
  await back('home');
});

test('Back leads from a shared project to the one that it was made of', async () => {
  const { studio, history } = await openStudio();
  const star = createProject('Звезда');
  await studio.projects.openProject(star);
  const context = studio.state.account;
  studio.store.setState({ openWork: { project: star, context, session: null, roomId: 'shared' } });
  await vi.waitFor(() => expect(history.around()).toEqual([3, 0]));
  // Both entries show the same title, so the helper back couldn't tell them apart; the room's id
  // can.
  history.go(-1);
  await vi.waitFor(() => expect(studio.state.openWork?.roomId).toBeUndefined());
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect([studio.state.openWork?.project.title, ...history.around()]).toEqual(['Звезда', 2, 1]);
});

test('a design closes to its list, and comes again after whatever was shown in between', async () => {
  const { studio, history, back, forward } = await openStudio();
  await studio.pages.showPage('design');
  const { onActiveId } = studio.design.libraryCallbacks(studio.state.account);
  onActiveId('logo');
  onActiveId('poster');
  for (const shown of ['logo', 'design']) await back(shown);
  for (const shown of ['logo', 'poster']) await forward(shown);
  await studio.pages.showPage('settings');
  await back('poster');
  // Where it was opened, another design was open.
  onActiveId(null);
  // The entry before this one is the logo and not the list, so closing doesn't step back: the
  // position stays 4, with the settings ahead.
  await vi.waitFor(() => expect(history.around()).toEqual([4, 1]));
  await back('logo');
});

test('what can’t be saved stays open, and in its place', async () => {
  const { studio, history, device, back } = await openStudio();
  const star = createProject('Звезда');
  await studio.projects.openProject(star);
  studio.projects.snapshotRef.current = { ...star, title: 'Комета' };
  // Only the next save fails, so the first Back must return to the project at position 2 and the
  // second one gets through.
  device.failNext('saveEditedProject', new Error('На устройстве закончилось место.'));
  await back('Звезда');
  await vi.waitFor(() =>
    expect([studio.state.notice, ...history.around()]).toEqual(['На устройстве закончилось место.', 2, 0]),
  );
  await back('home');
});

test('Back closes what lies over a screen, and only then leads on, and out of the studio at last', async () => {
  const { studio, events, history, page, clock, back } = await openStudio();
  page.hasDialog = true;
  await back('home');
  await vi.waitFor(() => expect([page.hasDialog, ...history.around()]).toEqual([false, 1, 0]));
  await studio.pages.showPage('settings');
  page.isOnPhone = true;
  // Stands for a panel that takes the step. It listens once, so the Back after it leads on to the
  // home page.
  events.addEventListener('frestovane-step-back', (event) => event.preventDefault(), { once: true });
  await back('settings');
  await back('home');
  await back('home');
  // Position 0 has been reached with home and settings ahead, while the state still shows the home
  // page.
  await vi.waitFor(() => expect(history.around()).toEqual([0, 2]));
  // There was no other page to leave for.
  clock.pass(1000);
  page.hasDialog = true;
  await back('home');
  // The studio is on its home entry again by now, so Back finds the dialog to close and the
  // settings are still ahead.
  await vi.waitFor(() => expect([page.hasDialog, ...history.around()]).toEqual([false, 1, 1]));
});

test('what is gone is passed by', async () => {
  const { studio, history, device, back, forward } = await openStudio();
  const [star, moon] = [createProject('Звезда'), createProject('Луна')];
  await studio.projects.openProject(star);
  await studio.projects.openProject(moon);
  await device.deleteLocalProject(star.id, studio.state.account.scope);
  // The deleted project lies at position 2 between the two, and Back passes over it from 3 to 1.
  await back('home');
  await forward('home');
  // Forward meets the deleted project, tells so and ends at home again, with both entries still
  // ahead.
  await vi.waitFor(() => expect([studio.state.notice, ...history.around()]).toEqual(['Проект удалён', 1, 2]));
});

/** The page is loaded anew in the same window. Without a word it ends when the browser kills it. */
async function reload(
  { studio, events, end }: Pick<Awaited<ReturnType<typeof openStudio>>, 'studio' | 'events' | 'end'>,
  { isKilled = false, meanwhile }: { isKilled?: boolean; meanwhile?(studio: Studio): Promise<void> } = {},
) {
  // Has to come before end(), which stops the old studio from listening.
  if (!isKilled) events.dispatchEvent(new Event('pagehide'));
  end();
  const { surroundings, storage, windowStorage } = studio.services;
  const rooms = { designScreens: async () => ({}) as OtherRooms['designScreens'] };
  const next = createTestStudio(anna, { surroundings, storage, windowStorage, rooms });
  // Holds the start before the account is known, so that meanwhile can act in that gap.
  const session = next.server.hold('loadSessionUser');
  const endNext = next.studio.start();
  await session.reached;
  await meanwhile?.(next.studio);
  session.release();
  // A finished start isn't enough, as the work may still be opening; isReopening tells when that
  // is over too.
  await vi.waitFor(() => expect(next.studio.state).toMatchObject({ completedGeneration: 1, isReopening: false }));
  const { openWork, activeDesignId } = next.studio.state;
  return { studio: next.studio, events, end: endNext, shown: openWork?.project.title ?? activeDesignId };
}

test('a reload leads back to what was open, and Back from there to where it was opened', async () => {
  const first = await openStudio();
  await first.studio.projects.openProject(createProject('Звезда'));
  const second = await reload(first);
  const third = await reload(second);
  // The project stays at position 2 after two reloads, so reopening adds no entry.
  expect([second.shown, third.shown, ...first.history.around()]).toEqual(['Звезда', 'Звезда', 2, 0]);
  third.studio.editor.onClose();
  await vi.waitFor(() => expect(first.history.around()).toEqual([1, 1]));

  third.studio.design.libraryCallbacks(third.studio.state.account).onActiveId('logo');
  await third.studio.pages.showPage('design');
  expect((await reload(third)).shown).toBe('logo');
});

test('whoever has opened something else by the time the server answers stays there', async () => {
  const first = await openStudio();
  await first.studio.projects.openProject(createProject('Звезда'));
  // The other project opens while the session is held, and the remembered one must not replace it
  // afterwards.
  const second = await reload(first, { meanwhile: ({ projects }) => projects.openProject(createProject('Луна')) });
  expect(second.shown).toBe('Луна');
});

test('Back right after a reload shows the pages although the work is still on its way', async () => {
  const first = await openStudio();
  await first.studio.projects.openProject(createProject('Звезда'));
  first.end();
  const { surroundings, storage, windowStorage } = first.studio.services;
  const { studio, device } = createTestStudio(anna, { surroundings, storage, windowStorage });
  const opening = device.hold('readLocalProject');
  studio.start();
  await opening.reached;
  expect(studio.state.isReopening).toBe(true);
  studio.pages.leaveReopening();
  await vi.waitFor(() => expect(studio.state.isReopening).toBe(false));
  // The read ends after the reopening was given up, and its late result must not open the project.
  opening.release();
  await vi.waitFor(() => expect([studio.state.openWork, ...first.history.around()]).toEqual([null, 1, 1]));
});

test.each(['before the account is known', 'while the work opens'])(
  'Back right after a reload, %s, leads to where the work was opened, also when it is pressed twice',
  async (moment) => {
    const first = await openStudio();
    await first.studio.projects.openProject(createProject('Звезда'));
    first.end();
    const { surroundings, storage, windowStorage } = first.studio.services;
    const { studio } = createTestStudio(anna, { surroundings, storage, windowStorage });
    studio.start();
    if (moment === 'while the work opens') {
      await new Promise<void>((resolve) => {
        // Resolves as soon as the start is complete, so the presses below come before the work has
        // opened.
        studio.store.subscribe(({ completedGeneration }) => completedGeneration && resolve());
      });
    }
    studio.pages.leaveReopening();
    // Were this counted as well, the history would end at position 0, outside the studio, instead
    // of 1.
    studio.pages.leaveReopening();
    const reached = () => [studio.state.completedGeneration, studio.state.openWork, ...first.history.around()];
    await vi.waitFor(() => expect(reached()).toEqual([1, null, 1, 1]));
  },
);

test('what kills the page as soon as it opens doesn’t open by itself again', async () => {
  const first = await openStudio();
  await first.studio.projects.openProject(createProject('Звезда'));
  const second = await reload(first, { isKilled: true });
  const third = await reload(second, { isKilled: true });
  // The first kill follows an opening by hand, so the project comes back. The second hits a studio
  // that had reopened it by itself and gave no sign of ending well, so nothing is opened.
  expect([second.shown, third.shown]).toEqual(['Звезда', null]);
});

test('what a phone ends while another app shows opens again, however soon that was', async () => {
  const first = await openStudio();
  await first.studio.projects.openProject(createProject('Звезда'));
  const second = await reload(first, { isKilled: true });
  const isVisible = vi.spyOn(second.studio.services.surroundings, 'isVisible').mockReturnValue(false);
  // The page counts as hidden just for this event. No pagehide follows, so this is the one sign
  // that the page didn't die of its work.
  second.events.dispatchEvent(new Event('visibilitychange'));
  isVisible.mockRestore();
  expect((await reload(second, { isKilled: true })).shown).toBe('Звезда');
});
