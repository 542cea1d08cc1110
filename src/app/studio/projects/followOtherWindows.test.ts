/*
 * Runs several studios against one fake IndexedDB, as windows of one browser, and checks how an
 * open project follows what another window saves, deletes or moves into an account. An edit
 * changes a window's snapshot, a save writes it to the shared store, and the other window hears of
 * that and takes it over. Since this happens after the save has resolved, the tests poll for the
 * outcome with vi.waitFor. The store outlives a single test, so it is emptied and given one fresh
 * project before the next.
 */
import 'fake-indexeddb/auto';
import { beforeEach, expect, test, vi } from 'vitest';
import { type AnimationProject, createLayer, createProject, projectLimits } from '#animation/document';
import { DamagedRecord } from '../../device/readProjects';
import { anna, createTestStudio } from '../testing/createTestStudio';

let star: AnimationProject;
const { device } = createTestStudio();

// Leftovers would show up in the exact lists that the tests compare, so the guest's records go
// first and the new star is stored before a window opens it.
beforeEach(async () => {
  for (const { project } of await device.listLocalProjects('guest'))
    await device.deleteLocalProject(project.id, 'guest');
  star = createProject('Звезда');
  await device.saveLocalProject(star, 'guest');
});

/** A window of a browser in which nobody is signed in; all of them share its store. */
async function openWindow() {
  const test = createTestStudio();
  const { studio } = test;
  studio.start();
  await studio.projects.openProject(star, { fromStore: true });
  return {
    ...test,
    title: () => studio.projects.snapshotRef.current?.title,
    /** Changes the title as the editor does. Clocks may differ: `time` is what this window's clock shows. */
    edit(changes: Partial<AnimationProject>, time = '2030-01-01T00:00:00.000Z') {
      // Only the snapshot changes here; nothing reaches the store until save(). Without a given
      // time, edits in two windows carry the same updatedAt, so time can't decide between them.
      const project = { ...(studio.projects.snapshotRef.current ?? star), ...changes, updatedAt: time };
      studio.projects.snapshotRef.current = project;
      return project;
    },
    save: () => studio.editor.onSave(studio.projects.snapshotRef.current ?? star),
  };
}

const stored = () => device.listLocalProjectDocuments('guest');
const titles = async () => (await stored()).map(({ title }) => title).sort();

test('what one window saves shows in the other at once, whatever their clocks say, and both go on from there', async () => {
  const [first, second] = [await openWindow(), await openWindow()];
  // The clocks run backwards on purpose: the second save is dated ten minutes before the first,
  // and the third a year earlier. A comparison of updatedAt would drop both.
  for (const [here, there, title, time] of [
    [first, second, 'Первое окно', '2030-01-01T00:10:00.000Z'],
    [second, first, 'Второе окно', '2030-01-01T00:00:00.000Z'],
    [first, second, 'Снова первое', '2029-01-01T00:00:00.000Z'],
  ] as const) {
    here.edit({ title }, time);
    await here.save();
    // The next round edits in the window that has just received this title, so it has to arrive
    // first, or the round would test two simultaneous edits instead.
    await vi.waitFor(() => expect(there.title()).toBe(title));
  }
  expect([first.studio.state.notice, second.studio.state.notice]).toEqual(['', '']);
});

test('what another window saves waits until the user lets go, and is then the newest', async () => {
  const [first, second] = [await openWindow(), await openWindow()];
  let isHeld = true;
  // Cancelling the event is how a window says that something is still in the user's hand. Once
  // isHeld is false the event passes uncancelled.
  const asked = vi.fn((event: Event) => isHeld && event.preventDefault());
  second.events.addEventListener('frestovane-takeover', asked);
  for (const title of ['Сердце', 'Солнце']) {
    first.edit({ title });
    await first.save();
    // Being asked proves that the second window has heard of the save, so the unchanged title
    // below means that it waits and not that it is late. Clearing the mock makes the second round
    // wait for a new question.
    await vi.waitFor(() => expect(asked).toHaveBeenCalled());
    asked.mockClear();
    expect(second.title()).toBe('Звезда');
  }
  isHeld = false;
  // Nothing is saved after the release, so the waiting window has to try again by itself. It ends
  // at the second title and not at the one it was first asked about.
  await vi.waitFor(() => expect(second.title()).toBe('Солнце'));
  expect(await titles()).toEqual(['Солнце']);
});

test('whoever leaves a project doesn’t wait for what is in the hand', async () => {
  const [first, second] = [await openWindow(), await openWindow()];
  // This window refuses every takeover, so the first window's title can't arrive while the project
  // is open; closing has to bring the two edits together.
  second.events.addEventListener('frestovane-takeover', (event) => event.preventDefault());
  first.edit({ title: 'Сердце' });
  second.edit({ width: 99 });
  await first.save();
  await second.studio.projects.closeProject();
  expect(await stored()).toMatchObject([{ title: 'Сердце', width: 99 }]);
});

test('a page that heard nothing while it slept is in step as soon as the user comes back', async () => {
  const awake = await openWindow();
  // Watching is replaced by a function that reports nothing, which leaves the focus event as the
  // way to learn of the change. Object.assign changes this file's own device object, so its watch
  // stays silent in the tests below as well; they use it to read and write.
  const asleep = createTestStudio(null, { device: Object.assign(device, { watchLocalProjects: () => () => {} }) });
  asleep.studio.start();
  await asleep.studio.projects.openProject(star, { fromStore: true });
  awake.edit({ title: 'Новое имя' });
  await awake.save();
  asleep.events.dispatchEvent(new Event('focus'));
  await vi.waitFor(() => expect(asleep.studio.state.openWork?.project.title).toBe('Новое имя'));
});

test.each([
  ['goes on editing', false],
  ['closes its project', true],
])(
  'when two windows edit at the same time, the project has both edits, and the one that saves later %s',
  async (_, isClosing) => {
    const [first, second] = [await openWindow(), await openWindow()];
    first.edit({ title: 'Сердце', height: 77 });
    const edited = second.edit({ title: 'Солнце', width: 99 });
    // The second window saves twice without waiting, so its second save starts while its first is
    // still on the way.
    await Promise.all([first.save(), second.save(), second.save()]);
    if (isClosing) {
      // As the editor does, which knows nothing of the other edit yet.
      await second.studio.editor.onSave(edited).catch(() => {});
      second.studio.editor.onClose();
    }
    // Height comes from the first window and width from the second, as each changed only one of
    // them. Both changed the title, and there the later save wins.
    const both = { title: 'Солнце', height: 77, width: 99 };
    expect(await stored()).toMatchObject([both]);
    await vi.waitFor(() => expect(first.studio.projects.snapshotRef.current).toMatchObject(both));
    if (!isClosing) await vi.waitFor(() => expect(second.studio.projects.snapshotRef.current).toMatchObject(both));
    expect([first.studio.state.notice, second.studio.state.notice]).toEqual(['', '']);
  },
);

test('an edit that doesn’t fit what another window has made of the project goes on as a copy, with a word', async () => {
  const [first, second] = [await openWindow(), await openWindow()];
  // Each is no longer than a project may be, and both together have too many layers.
  const layers = (name: string) =>
    Array.from({ length: 0.6 * projectLimits.layers }, (_, k) => createLayer('ellipse', star, { id: `${name}${k}` }));
  // The ids begin with different letters, so no layer of one window can stand for one of the
  // other: together they make 0.6 + 0.6 = 1.2 times the limit.
  first.edit({ layers: layers('a') });
  second.edit({ title: 'Солнце', layers: layers('b') });
  vi.spyOn(console, 'warn').mockImplementationOnce(() => {}); // it tells why
  await Promise.all([first.save(), second.save()]);
  // The first window changed no title, so its record is still called Звезда. The copy takes its
  // name from the second window's edited title.
  expect(await titles()).toEqual(['Звезда', 'Солнце · копия']);
  expect(second.studio.state.notice).toBe('Проект изменён и в другом месте. Ваши правки открыты здесь как копия.');
  expect([first.title(), second.title()]).toEqual(['Звезда', 'Солнце · копия']);
});

test('a guest’s project that another window took into an account is closed with a word, and leaves no copy', async () => {
  const guest = await openWindow();
  const signedIn = createTestStudio(anna);
  await signedIn.studio.account.refreshAccount();
  // The guest's window has a server of its own, which must know Anna before the work is taken:
  // when the record disappears, that window refreshes its account to tell a sign-in from a
  // deletion.
  guest.server.user = anna;
  await signedIn.studio.library.takeGuestWork(new Set([star.id]));
  await vi.waitFor(() => expect(guest.studio.state).toMatchObject({ openWork: null, account: { user: anna } }));
  await vi.waitFor(() => expect(guest.studio.state.notice).toContain('Проект теперь в вашем аккаунте'));
  expect(await titles()).toEqual([]);
});

test('a project that another window deleted goes on as a new one', async () => {
  const window = await openWindow();
  await device.deleteLocalProject(star.id, 'guest', await device.readLocalProject(star.id, 'guest'));
  await vi.waitFor(() => expect(window.studio.state.openWork?.project.id).not.toBe(star.id));
  await vi.waitFor(() => expect(window.studio.state.notice).toContain('Проект удалён в другом окне.'));
  expect(window.title()).toBe('Звезда');
  // The work lives on under the new id, while the old id stays deleted, so the other window's
  // deletion isn't undone.
  expect(await device.readLocalProject(window.studio.state.openWork?.project.id ?? '', 'guest')).toBeDefined();
  expect(await device.readLocalProject(star.id, 'guest')).toBeUndefined();
});

test('what the device can’t read any more goes on as a copy in the window that still has it', async () => {
  const window = await openWindow();
  window.edit({ width: 99 });
  // The failure hits the next save of the edited project, so the window's snapshot is the one
  // place that has the width of 99.
  window.device.failNext('saveEditedProject', new DamagedRecord());
  await window.save();
  expect(window.studio.state.openWork?.project).toMatchObject({ title: 'Звезда', width: 99 });
  // Without a comparator, sort() compares numbers as text, which puts 512 before 99. The 512
  // belongs to the untouched record, the 99 to the copy.
  expect((await stored()).map(({ width }) => width).sort()).toEqual([512, 99]);
});

test('what came from the cloud for a project that the device had lost doesn’t replace what a window still has', async () => {
  const window = await openWindow();
  await device.deleteLocalProject(star.id, 'guest');
  // The record comes back under the same id with other content, so the id alone doesn't show that
  // the window's work is missing from it. The cloud's version keeps the id, and the window goes on
  // with a copy.
  await device.storeRemoteProject({ id: star.id, project: { ...star, title: 'Прежняя' }, version: 1 }, 'guest');
  await vi.waitFor(async () => expect(await titles()).toEqual(['Звезда · копия', 'Прежняя']));
  await vi.waitFor(() => expect(window.title()).toBe('Звезда · копия'));
});
