/*
 * Runs the studio's client modules in Node against a listening server, to check how a sign-in, its
 * token and a sign-out carry over between windows. Each test starts with its own data folder,
 * server, cookies and storage. A window is one fresh load of the modules by `loadStudio`. Windows
 * share the globals that are stubbed at the time, so replacing `fetch` or `sessionStorage` halfway
 * through a test changes what later requests and windows find.
 */
import { mkdtemp, rm } from 'node:fs/promises';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { FastifyInstance } from 'fastify';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import { createTestHostShell, createTestStorage, fetchWithCookies, serverReplies } from '#platform/testing';
import { createServer } from './createServer';

let server: FastifyInstance;
let dataFolder: string;
let address: string;

beforeEach(async () => {
  dataFolder = await mkdtemp(join(tmpdir(), 'frestovane-'));
  server = await createServer({ dataFolder, origins: [], needsReview: false, hasTestSwitches: true });
  await server.listen({ host: '127.0.0.1', port: 0 });
  // Port 0 lets the system choose, so the address is known only once the server listens.
  address = `http://127.0.0.1:${(server.server.address() as AddressInfo).port}`;
  vi.stubGlobal('fetch', fetchWithCookies());
  vi.stubGlobal('localStorage', createTestStorage({ 'vux-server-url': address }));
  vi.stubGlobal('sessionStorage', createTestStorage());
});

afterEach(async () => {
  vi.unstubAllGlobals();
  // The server is closed before its folder goes, as it works on the data in there until then.
  await server.close();
  await rm(dataFolder, { recursive: true });
});

/** The studio as a window loads it, with the cookies and the storage that the last one left. */
async function loadStudio() {
  // Without this, the imports below would return the modules already loaded, with the state of the
  // window before.
  vi.resetModules();
  return { ...(await import('#cloud')), ...(await import('#app')), ...(await import('#platform')) };
}

// Each test loads the whole studio, which takes its time on a busy machine.
vi.setConfig({ testTimeout: 30_000 });

const project = createProject('Звезда');

test('a desktop app signs in through the system’s browser, though its window is loaded anew meanwhile', async () => {
  const window = Object.assign(new EventTarget(), { open: vi.fn<(page: string) => void>() });
  vi.stubGlobal('window', window);
  vi.stubGlobal('BrindlarcPreferences', {});
  const kept = createTestStorage();
  vi.stubGlobal('sessionStorage', kept);
  const closed = new AbortController();
  // Not awaited: this sign-in stays pending until it is aborted below, as its window goes away
  // before anybody has signed in.
  const lost = (await loadStudio()).signInWithEmail(closed.signal);
  await vi.waitFor(() => expect(window.open).toHaveBeenCalled());
  // A window that is loaded anew stops at once and leaves its storage as it is.
  vi.stubGlobal('sessionStorage', createTestStorage(Object.fromEntries(kept.stored)));
  closed.abort();
  await expect(lost).rejects.toMatchObject({ name: 'AbortError' });

  const [page] = window.open.mock.lastCall ?? [];
  const form = new URLSearchParams({ email: 'anna@studio.test', password: 'correct horse' });
  const headers = { Origin: address };
  // The system's browser has cookies of its own, hence another `fetchWithCookies`. The session
  // that begins here doesn't reach the page's cookies by this request.
  const signUp = await fetchWithCookies()(`${page}&mode=sign-up`, { method: 'POST', body: form, headers });
  expect(signUp.status).toBe(200);

  const studio = await loadStudio();
  // Listens before the session is asked for, or the event could pass unheard. The first answer is
  // still null, as the new window completes the sign-in only after it and then tells by this
  // event.
  const signedIn = new Promise((resolve) => window.addEventListener('brindlarc-auth-changed', resolve));
  await expect(studio.loadSessionUser()).resolves.toBeNull();
  await signedIn;

  // The sign-in brought the new session's token along.
  const user = await studio.loadSessionUser();
  await expect(studio.uploadCloudProject(project, undefined, user?.id ?? '')).resolves.toMatchObject({
    project: { id: project.id, version: 1 },
  });
  await studio.signOut();
  await expect(studio.loadSessionUser()).resolves.toBeNull();
});

test('a change needs the session’s token, which a window learns from the server', async () => {
  const studio = await loadStudio();
  const user = await signInForTest(fetch);
  const upload = () => studio.uploadCloudProject(project, undefined, user.id);
  // The cookie of the sign-in is there, but this window hasn't asked for its session yet and so
  // has no token to send.
  await expect(upload()).rejects.toMatchObject({ status: 403, message: expect.stringContaining('Обновите страницу') });
  await expect(studio.loadSessionUser()).resolves.toMatchObject({ id: user.id });
  await upload();
  // The upload names no version that it builds on, which is right for a new project only. The
  // second time the project exists, hence the conflict.
  await expect(upload()).rejects.toMatchObject({ status: 409 });
  await expect(studio.listCloudProjects('boris')).rejects.toMatchObject({ status: 403 });
});

// Each row holds the end of the test's name, whether somebody signs in again before the network
// returns, and the name expected afterwards.
test.each([
  ['ends at the server with its next answer', false, null],
  ['leaves those alone who signed in anew before that answer', true, 'anna'],
])('a sign-out without a network %s, also from a page that began without one', async (_, isAnew, expected) => {
  const online = fetch;
  await signInForTest(online);
  await (await loadStudio()).loadSessionUser();
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')));
  // Loaded while each request fails, so this window signs out without having heard from the server
  // at all.
  const studio = await loadStudio();
  await studio.signOut();
  expect(studio.hasEndedSession()).toBe(true);
  if (isAnew) await signInForTest(online);
  vi.stubGlobal('fetch', online);
  // Both the window that signed out and one loaded later have to agree.
  for (const window of [studio, await loadStudio()])
    expect((await window.loadSessionUser())?.displayName ?? null).toBe(expected);
  // Asks the server directly, since a client that merely hid a living session would pass the check
  // above.
  expect(await (await online(`${address}/api/session`)).json()).toMatchObject({
    user: expected && { displayName: expected },
  });
});

test('a window that has yet to notice who is signed in now changes nothing in their name', async () => {
  const studio = await loadStudio();
  // Makes the window take itself for Anna's. The next sign-in goes through the same cookies, so
  // from then on the server sees Boris in its requests.
  studio.serverConnection().userId = (await signInForTest(fetch)).id;
  await signInForTest(fetch, 'boris');
  await expect(studio.loadSessionUser()).resolves.toMatchObject({ displayName: 'boris' });
  const profile = { displayName: 'Анна', bio: '', telegramChannel: '' };
  // Loading the session has just returned Boris, but that alone must not let the window act for
  // him: changes and even the sign-out are still refused.
  await expect(studio.askServer('PUT /api/profile', { body: profile })).rejects.toThrow('другой аккаунт');
  await expect(studio.signOut()).rejects.toThrow('другой аккаунт');
  await expect(studio.loadSessionUser()).resolves.toMatchObject({ displayName: 'boris' });
});

test('a host shell keeps the session for the page', async () => {
  // These cookies belong to the shell. The sign-in below goes through them and not through the
  // page's `fetch`, so the page is signed in only by way of the shell.
  const shellFetch = fetchWithCookies();
  const shell = createTestHostShell({ replies: serverReplies(shellFetch) });
  shell.replies.beginLogin = async () => {
    await signInForTest(shellFetch);
    return {};
  };
  const studio = await loadStudio();
  await expect(studio.loadSessionUser()).resolves.toBeNull();
  await studio.signInWithEmail();
  const user = await studio.loadSessionUser();
  await studio.uploadCloudProject(project, undefined, user?.id ?? '');
  // The server has version 1 after the single upload, so a deletion that names 2 is a conflict and
  // leaves the project for the next line.
  await expect(studio.deleteCloudProject(project.id, 2, user?.id ?? '')).rejects.toMatchObject({ status: 409 });
  await studio.deleteCloudProject(project.id, 1, user?.id ?? '');
  shell.remove();
});

/**
 * Signs in without a password, which needs the `hasTestSwitches` that the server is created with.
 * The session lands in the cookies of the given `request`, so the caller chooses whose it is.
 */
async function signInForTest(request: typeof fetch, name = 'anna'): Promise<{ id: string }> {
  const headers = { 'Content-Type': 'application/json' };
  const body = JSON.stringify({ name });
  const answer = await request(`${address}/test/sign-in`, { method: 'POST', headers, body });
  return (await answer.json()).user;
}
