/*
 * Drives a whole test studio through page switches, notices, the host's back key, its flush
 * requests and links in the address, and reads the outcome from `studio.state` or from events.
 * Saving, time and the server's answers are held in the test's hands, so each test can place a
 * second action exactly between the start and the end of a first one.
 */
import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import { anna, boris, createTestStudio } from '../testing/createTestStudio';

/** A studio whose open design takes its time to be saved. */
async function savingDesign() {
  const test = createTestStudio(anna);
  const { studio } = test;
  await studio.account.refreshAccount();
  // Does nothing until a flush begins. Each flush then puts its own ending here, so the latest one
  // is what gets settled.
  let end = (_failure?: Error) => {};
  const { registerFlush } = studio.design.libraryCallbacks(studio.state.account);
  registerFlush(
    () =>
      new Promise((resolve, reject) => {
        end = (failure) => (failure ? reject(failure) : resolve());
      }),
  );
  // Looks `end` up at the time of the call. Handing out `end` itself would give the tests the
  // empty function from before the first flush.
  return { ...test, endSaving: (failure?: Error) => end(failure) };
}

test('of two pages that wait for the open design only the newer one shows', async () => {
  const { studio, endSaving } = await savingDesign();
  const shown: string[] = [];
  studio.store.subscribe(({ page }) => shown.push(page));
  const first = studio.pages.showPage('community');
  const endFirst = endSaving;
  endFirst();
  // Nothing is awaited since the first call, so the first switch can't go on before this newer one
  // is asked for, though its saving has already ended.
  const second = studio.pages.showPage('settings');
  endSaving();
  await Promise.all([first, second]);
  expect(studio.state.page).toBe('settings');
  expect(shown).not.toContain('community');
});

test('a page switch ends with the account that it began in', async () => {
  const { studio, server, endSaving } = await savingDesign();
  const showing = studio.pages.showPage('community');
  server.user = boris;
  const refreshing = studio.account.refreshAccount();
  studio.store.setState({ designFlush: null });
  await refreshing;
  // The account has changed to `boris` by now, and only here does the switch begun under `anna`
  // get its saving done. It has to notice the change and leave the page at home.
  endSaving();
  await showing;
  expect(studio.state.page).toBe('home');
});

test('a design that can’t be saved keeps its page and says why', async () => {
  const { studio, endSaving } = await savingDesign();
  const showing = studio.pages.showPage('settings');
  endSaving(new Error('На устройстве закончилось место.'));
  await showing;
  expect(studio.state).toMatchObject({ page: 'home', notice: 'На устройстве закончилось место.' });
});

test('what was searched in the community doesn’t hide the projects at home', async () => {
  const { studio } = createTestStudio();
  await studio.pages.showPage('community');
  studio.pages.setSearchText('кот');
  await studio.pages.showPage('home');
  expect(studio.state.searchText).toBe('');
});

test('a notice hides by itself, counted from its last change', () => {
  const { studio, clock } = createTestStudio();
  const end = studio.start();
  studio.pages.notify('Первое');
  clock.pass(6000);
  studio.pages.notify('Второе');
  // At 6000 + 6499 = 12499 ms the first notice's time is long over, but the second has 1 ms left
  // of its 6500.
  clock.pass(6499);
  expect(studio.state.notice).toBe('Второе');
  // The same text again counts as a change too: the notice lasts another 6499 + 1 ms from here.
  studio.pages.notify('Второе');
  clock.pass(6499);
  expect(studio.state.notice).toBe('Второе');
  clock.pass(1);
  expect(studio.state.notice).toBe('');
  end();
});

test('the host’s back key leaves the dialog, then what lies over the editor, then the editor, then the page', async () => {
  const { studio, events, page } = createTestStudio(anna);
  const end = studio.start();
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  const editor = vi.fn();
  events.addEventListener('brindlarc-editor-back', editor);
  // `dispatchEvent` returns false once a listener has called `preventDefault`, so the negated
  // result is true when the studio took the key. Without `cancelable` that call would have no
  // effect.
  const isTaken = () => !events.dispatchEvent(new Event('brindlarc-back', { cancelable: true }));
  await studio.pages.showPage('settings');
  await studio.projects.openProject(createProject());
  page.hasDialog = true;
  expect([isTaken(), editor.mock.calls.length]).toEqual([true, 0]);
  page.hasDialog = false;
  // Plays something that lies over the editor and takes one step back. With `once`, the next press
  // gets past it to the editor.
  events.addEventListener('frestovane-step-back', (event) => event.preventDefault(), { once: true });
  expect([isTaken(), editor.mock.calls.length]).toEqual([true, 0]);
  expect([isTaken(), editor.mock.calls.length]).toEqual([true, 1]);
  // The editor is only a mock that counts its events, so the test closes the project itself. The
  // next press leads from the settings to home, and there the key is left to the host.
  studio.editor.onClose();
  expect([isTaken(), studio.state.page]).toEqual([true, 'home']);
  expect(isTaken()).toBe(false);
  end();
});

test('the host learns whether everything was saved', async () => {
  const { studio, device, events } = createTestStudio(anna);
  await studio.account.refreshAccount();
  studio.start();
  await studio.projects.openProject(createProject());
  const answers: unknown[] = [];
  events.addEventListener('brindlarc-flush-result', (event) => answers.push((event as CustomEvent).detail));
  const ask = (id: string) => events.dispatchEvent(new CustomEvent('brindlarc-flush-request', { detail: { id } }));
  ask('1');
  await vi.waitFor(() => expect(answers).toHaveLength(1));
  studio.editor.snapshotRef.current = createProject('Новое имя');
  // Set only after the first answer has come, so that it hits the second request. The error has no
  // message, and the answer carries the general text.
  device.failNext('saveEditedProject', new Error());
  ask('2');
  await vi.waitFor(() => expect(answers).toHaveLength(2));
  expect(answers).toEqual([
    { id: '1', ok: true },
    { id: '2', ok: false, error: 'Не удалось сохранить проект.' },
  ]);
});

/**
 * 8 × 5 + 3 = 43 characters, the exact length that an invitation must have. Cut by one, it matches
 * nothing and stays in the address.
 */
const token = `${'aB3_-'.repeat(8)}xyz`;

test.each([
  [`#vux-collab=${token}`, { roomLibrary: { invitation: token } }, ''],
  [`#vux-collab=${token}),`, { roomLibrary: { invitation: token } }, ''],
  [`#vux-collab=${token.slice(1)}`, {}, `#vux-collab=${token.slice(1)}`],
])('the address %s opens its invitation only when it is whole', (fragment, overlays, left) => {
  const { studio, page } = createTestStudio(null, { rooms: { collaborationScreens: async () => ({}) as never } });
  page.fragment = fragment;
  // Ends the studio as soon as it has started: the fragment is read during the start itself, not
  // on a later event.
  studio.start()();
  expect(studio.state.overlays).toEqual(overlays);
  expect(page.fragment).toBe(left);
});

test.each(['', ').'])(
  'plugin links open one after another, and only for their own server, with “%s” behind them',
  async (behind) => {
    const plugins = async () => ({ isPluginPublicationId: () => true });
    const links = 'https://links.test';
    const { studio, server, page, events } = createTestStudio(null, { rooms: { plugins }, pluginLinkOrigin: links });
    page.fragment = `#vux-plugin=first${behind}`;
    const end = studio.start();
    await vi.waitFor(() => expect(studio.state.notice).toContain('Подключите сервер'));
    // Without a connected server the link stays in the address, so that the `hashchange` below can
    // open it once there is one.
    expect(page.fragment).toBe(`#vux-plugin=first${behind}`);
    server.origin = links;
    await studio.account.refreshAccount();
    events.dispatchEvent(new Event('hashchange'));
    events.dispatchEvent(new CustomEvent('brindlarc-open-plugin', { detail: { id: 'second', origin: links } }));
    events.dispatchEvent(
      new CustomEvent('brindlarc-open-plugin', { detail: { id: 'third', origin: 'https://else.test' } }),
    );
    // The first link took request 1 and the second took 2. The third names another origin than the
    // connected server's and leaves no trace.
    await vi.waitFor(() => expect(studio.state.pluginRequest).toEqual({ id: 'second', request: 2 }));
    expect(studio.state).toMatchObject({ page: 'community', communitySection: 'plugins' });
    expect(page.fragment).toBe('');
    await studio.pages.showPage('home');
    expect(studio.state.pluginRequest).toBeNull();
    end();
  },
);
