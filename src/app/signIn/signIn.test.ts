/*
 * Checks which way a sign-in takes: a plain browser leaves the page, a host shell is called
 * through its bridge, and a desktop shell without a bridge polls the server. The network, the
 * address and the window's storage are stubbed before `load` imports the modules, which are fresh
 * in each test because they keep state of their own.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  createTestHostShell,
  createTestStorage,
  type TestHostShell,
  type TestHostShellOptions,
} from '#platform/testing';

const request = vi.fn<typeof fetch>();
const leave = vi.fn();
let shell: TestHostShell | undefined;

beforeEach(() => {
  vi.resetModules();
  request.mockReset().mockImplementation(async (path, { signal } = {}) => {
    // A sign-in in the browser stays at its first request until it is given up, and then fails
    // with the signal's own reason.
    if (String(path).endsWith('/start'))
      return new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason)));
    // A poll hears that the user cancelled; other requests hear that nobody is signed in.
    return Response.json(String(path).endsWith('/poll') ? { error: 'cancelled' } : { user: null });
  });
  vi.stubGlobal('fetch', request);
  vi.stubGlobal('location', { origin: 'https://studio.test', assign: leave });
  vi.stubGlobal('sessionStorage', createTestStorage());
});

afterEach(() => {
  shell?.remove();
  shell = undefined;
  vi.unstubAllGlobals();
});

/** The page as it loads in a host shell, or in a plain browser. */
async function load(host?: TestHostShellOptions) {
  if (host) shell = createTestHostShell(host);
  // Both imports follow the same reset, so the `setServerAddress` handed out here changes the
  // server that the sign-in uses.
  return { ...(await import('./signIn')), ...(await import('#platform')) };
}

test('a browser leaves for the server’s sign-in page', async () => {
  const { signInWithProvider, signInWithTelegram, setServerAddress } = await load();
  // Not awaited, because it never completes. The page is left within the call itself, so the
  // address set next doesn't affect it.
  signInWithProvider('google');
  await setServerAddress('https://other.test');
  signInWithTelegram();
  expect(leave.mock.calls).toEqual([['/auth/google?lang=ru'], ['https://other.test/auth/telegram?lang=ru']]);
});

test('a host shell signs in by itself, with the server that the page uses', async () => {
  const { signInWithProvider, signInWithEmail, signInWithTelegram, setServerAddress } = await load({});
  await expect(signInWithProvider('google')).rejects.toThrow('Update the app to use this sign-in provider');
  await expect(signInWithEmail()).rejects.toThrow('Сначала подключите сервер в настройках.');
  await setServerAddress('https://other.test');
  await signInWithProvider('apple');
  await signInWithTelegram();
  // `configureBackend` stands here once although both sign-ins ask for it, as the server stays the
  // same.
  expect(shell?.calls.map(({ operation }) => operation)).toEqual(['configureBackend', 'beginAppleLogin', 'beginLogin']);
});

test('a desktop shell goes on after a reload, and tells why that failed', async () => {
  const pending = {
    version: 1,
    provider: 'email',
    origin: 'https://studio.test',
    expiresAt: Date.now() + 60_000,
    id: 'i'.repeat(43),
    verifier: 'v'.repeat(43),
  };
  sessionStorage.setItem('vux-browser-sign-in:v1', JSON.stringify(pending));
  const { loadSessionUser } = await load({ objects: ['BrindlarcPreferences'] });
  // The listener has to be there before the user is loaded, because the sign-in goes on in the
  // background and nobody awaits its failure.
  const told = new Promise((resolve) =>
    window.addEventListener('brindlarc-auth-error', (event) => resolve((event as CustomEvent).detail)),
  );
  await expect(loadSessionUser()).resolves.toBeNull();
  await expect(told).resolves.toEqual({ message: 'Sign-in cancelled. Try again.' });
  expect(JSON.parse(String(request.mock.lastCall?.[1]?.body))).toEqual({ id: pending.id, verifier: pending.verifier });
});

test.each(['signing out', 'another server'])('%s gives up a sign-in in the browser', async (way) => {
  const { signInWithEmail, signOut, setServerAddress } = await load({ objects: ['BrindlarcPreferences'] });
  const signingIn = expect(signInWithEmail()).rejects.toMatchObject({ name: 'AbortError' });
  // Waits until the request is out, so that a sign-in under way is given up and not one still
  // preparing.
  await vi.waitFor(() => expect(request).toHaveBeenCalled());
  await (way === 'signing out' ? signOut() : setServerAddress('https://other.test'));
  await signingIn;
});
