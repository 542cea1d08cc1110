/*
 * Plays both sides of a hand-off: an app that starts it and polls, and a browser that opens the
 * page and signs in, confirms or cancels. `beginSignIn` does the app's first step and returns what
 * both sides need. The app keeps the verifier and sends only its hash, so knowing the page's
 * address, which contains the id, isn't enough to fetch the session.
 */
import { expect, test, vi } from 'vitest';
import { openTestServer, type TestServer } from '../testing/openTestServer';
import { hashSecret, newSecret } from './secrets';

const credentials = { email: 'anna@studio.test', password: 'correct horse' };

/** An app that began a sign-in, and the page that it opened. */
async function beginSignIn({ openBrowser }: TestServer) {
  const app = openBrowser();
  const verifier = newSecret();
  const started = await app.ask('POST /api/auth/browser/start', { provider: 'email', challenge: hashSecret(verifier) });
  const { id, url, expiresAt, serverTime } = started.body;
  expect(url).toBe(`http://localhost:80/auth/email?handoff=${id}&platform=browser`);
  expect(expiresAt - serverTime).toBe(600_000);
  const poll = (proof = verifier) => app.ask('POST /api/auth/browser/poll', { id, verifier: proof });
  return { app, id, verifier, poll, page: url.replace('http://localhost:80', '') };
}

test('behind a proxy that names another host, the page lies where the app’s browser says', async () => {
  const { server } = await openTestServer();
  const start = async (site: string) => {
    // Host is what a proxy would pass on, and Origin is what the browser sees. Only for a
    // same-origin request does the page's address follow Origin; otherwise it's built from Host.
    const headers = { Host: '127.0.0.1:4600', Origin: 'https://studio.example:8443', 'Sec-Fetch-Site': site };
    const payload = { provider: 'email', challenge: hashSecret(newSecret()) };
    const answer = await server.inject({ method: 'POST', url: '/api/auth/browser/start', headers, payload });
    return new URL(answer.json().url).origin;
  };
  expect(await start('same-origin')).toBe('https://studio.example:8443');
  expect(await start('cross-site')).toBe('http://127.0.0.1:4600');
});

test('the page signs the app in, not its own browser, and the hand-off serves once', async () => {
  const server = await openTestServer();
  const { app, id, verifier, poll, page } = await beginSignIn(server);
  expect((await poll()).body).toEqual({ complete: false });

  const browser = server.openBrowser();
  expect((await browser.submit(`${page}&mode=sign-up`, credentials)).body).toContain('Вернитесь в приложение');
  expect(browser.cookies).not.toHaveProperty('frestovane-session');
  // The first sign-in has set the hand-off's user, so it's no longer open and the same link can't
  // put another account in its place.
  expect((await browser.submit(page, credentials)).body).toContain('Ссылка устарела');

  // A wrong verifier gets the same answer as an id that doesn't exist, and it uses nothing up: the
  // right one still works below.
  expect((await poll(newSecret())).body).toEqual({ error: 'unknown' });
  expect(app.cookies).toEqual({});
  const { body } = await poll();
  expect(body).toEqual({ complete: true, csrfToken: expect.stringMatching(/^[\w-]{43}$/) });
  expect((await app.ask('GET /api/session')).body).toMatchObject({ user: {}, csrfToken: body.csrfToken });

  app.csrfToken = body.csrfToken;
  // Acknowledging removes the hand-off, so even the right verifier finds nothing afterwards.
  expect((await app.ask('POST /api/auth/browser/ack', { id, verifier })).status).toBe(204);
  expect((await poll()).body).toEqual({ error: 'unknown' });
});

test('somebody who is signed in must still say yes', async () => {
  const server = await openTestServer();
  const { poll, page } = await beginSignIn(server);
  const anna = await server.signIn('Анна');
  // Opening the page only asks. A link alone must not hand the session of whoever is signed in to
  // the app that made it.
  expect((await anna.send({ url: page })).body).toContain('Вы вошли как <b>Анна</b>');
  expect((await poll()).body).toEqual({ complete: false });
  // The same answer sent from another site is refused and leaves the hand-off open, so the user's
  // own yes still counts.
  expect((await anna.submit(page, { choice: 'confirm' }, 'https://evil.test')).statusCode).toBe(400);
  expect((await poll()).body).toEqual({ complete: false });
  await anna.submit(page, { choice: 'confirm' });
  expect((await poll()).body).toMatchObject({ complete: true });
});

test('a cancelled, an old and an invented hand-off end the waiting', async () => {
  const server = await openTestServer();
  const cancelled = await beginSignIn(server);
  await server.openBrowser().submit(cancelled.page, { choice: 'cancel' });
  // Cancelling marks the hand-off instead of deleting it, which is how the app can tell this from
  // 'unknown'.
  expect((await cancelled.poll()).body).toEqual({ error: 'cancelled' });

  const old = await beginSignIn(server);
  // Only `Date` is faked, so the server's real timers go on. The queries get their time from
  // `Date.now()`, and a hand-off has expired as soon as its ten minutes are reached.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 600_000 });
  const { body } = await server.openBrowser().submit(`${old.page}&mode=sign-up`, credentials);
  expect(body).toContain('Ссылка устарела');
  expect((await old.poll()).body).toEqual({ error: 'unknown' });
  vi.useRealTimers();

  // The challenge has a valid form, so it's the provider that is refused.
  const google = { provider: 'google', challenge: newSecret() };
  expect((await server.openBrowser().ask('POST /api/auth/browser/start', google)).status).toBe(400);
});
