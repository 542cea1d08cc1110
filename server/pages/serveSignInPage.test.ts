/*
 * Tests the sign-in page from outside, by requests to a test server that is opened anew for each
 * case. Browsers opened on the same server keep separate cookies, so a test can play several
 * people or devices. A status of 303 means that the form was accepted and leads on, 400 that it
 * came back with a reason, and 200 that it is merely shown again. Reasons are compared with the
 * Russian texts, so a change to those texts has to be made here too.
 */
import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { newSecret } from '../accounts/secrets';
import { openTestServer } from '../testing/openTestServer';

const anna = { email: 'anna@studio.test', password: 'correct horse' };
const signUp = '/auth/email?mode=sign-up';
const signIn = '/auth/email?mode=sign-in';

test('a new account signs in, out, and in again', async () => {
  const { openBrowser } = await openTestServer();
  const browser = openBrowser();
  const session = async () => (await browser.ask('GET /api/session')).body;
  expect(await session()).toEqual({ user: null, csrfToken: '' });

  // The spaces around the name and the line break in it have to go: the session below shows one
  // space between the two words. Without "from" in the address, the way leads to "/".
  expect((await browser.submit(signUp, { ...anna, name: ' Анна \n Ли ' })).headers.location).toBe('/');
  const { user, csrfToken } = await session();
  expect(user).toEqual({
    id: expect.any(String),
    username: null,
    avatarUrl: null,
    displayName: 'Анна Ли',
    bio: '',
    telegramChannel: '',
    emailHash: expect.any(String),
  });
  browser.csrfToken = csrfToken;
  // A copy, because signing out may change the browser's own cookies, and the old ones are needed
  // again below.
  const { ...lastCookies } = browser.cookies;
  expect((await browser.ask('POST /api/logout', {})).status).toBe(204);
  expect((await session()).user).toBeNull();
  // With the old cookies back, the session still has to be gone: signing out must end it on the
  // server, not just clear it in the browser.
  Object.assign(browser.cookies, lastCookies);
  expect((await session()).user).toBeNull();

  // Capitals and surrounding spaces in the address have to lead to the same account.
  const answer = await browser.submit(signIn, { ...anna, email: ' Anna@Studio.test ' });
  // Several cookies are joined into one string here, so the pattern tests the end of the last one:
  // nothing may follow SameSite=Lax.
  expect(String(answer.headers['set-cookie'])).toMatch(/; HttpOnly; SameSite=Lax$/);
  expect((await session()).user.id).toBe(user.id);
});

test.each([
  [
    'a wrong password',
    signIn,
    { password: 'wrong horse' },
    'Почта или пароль не подходят. Если вы здесь впервые, создайте аккаунт. Если вы забыли пароль, попросите новый у владельца студии.',
  ],
  [
    'an unknown address',
    signIn,
    { email: 'boris@studio.test' },
    'Почта или пароль не подходят. Если вы здесь впервые, создайте аккаунт. Если вы забыли пароль, попросите новый у владельца студии.',
  ],
  [
    'an address that has an account',
    signUp,
    { password: 'other horse' },
    'С этой почтой уже есть аккаунт. Войдите с его паролем.',
  ],
  ['no address', signUp, { email: 'anna' }, 'Проверьте адрес почты.'],
  [
    'a short password',
    signUp,
    { email: 'boris@studio.test', password: '1234567' },
    'Придумайте пароль не короче 8 символов.',
  ],
])('%s gives the form back with the reason', async (_, address, change, reason) => {
  const { openBrowser } = await openTestServer();
  // Another browser creates the account, so that the one under test starts without cookies and the
  // last check can expect none.
  await openBrowser().submit(signUp, anna);
  const browser = openBrowser();
  const answer = await browser.submit(address, { ...anna, ...change });
  expect(answer.statusCode).toBe(400);
  expect(answer.body).toContain(reason);
  expect(browser.cookies).toEqual({});
});

test('who turns to another form or language finds there what they typed, and signs nobody in by it', async () => {
  const browser = (await openTestServer()).openBrowser();
  // The choice "turn" makes the handler show the form again before it looks at the password,
  // though this one would do for a sign-up.
  const typed = { ...anna, name: 'Анна', choice: 'turn' };
  // The sign-in form has no visible field for the name. It carries the name in a hidden one, so
  // the name is found at all three addresses.
  for (const address of [signIn, signUp, `${signIn}&lang=uk`]) {
    const { statusCode, body } = await browser.submit(address, typed);
    expect(statusCode).toBe(200);
    expect(body).toContain(`value="${anna.email}"`);
    expect(body).toContain('value="Анна"');
    expect(body).not.toContain(anna.password);
  }
  expect(browser.cookies).toEqual({});
});

test('guesses are limited, also when many are made at once', async () => {
  const { openBrowser } = await openTestServer();
  const browser = openBrowser();
  await browser.submit(signUp, anna);
  // The requests are started without waiting for each other. A limit that counted a guess only
  // after checking it would let too many through.
  const guesses = Array.from({ length: 12 }, (_, guess) =>
    browser.submit(signIn, { ...anna, password: `guess ${guess}` }),
  );
  const refused = (await Promise.all(guesses)).filter(({ body }) => body.includes('Слишком много попыток'));
  // At least 2 of the 12 have to be refused, so no more than 10 can have had their password
  // checked.
  expect(refused.length).toBeGreaterThanOrEqual(2);
  // Once the limit is reached, even the right password is refused.
  expect((await browser.submit(signIn, anna)).body).toContain('Слишком много попыток');
});

test('a session that somebody planted before the sign-in is worth nothing after it', async () => {
  const { openBrowser } = await openTestServer();
  const browser = openBrowser();
  const planted = newSecret();
  // The browser brings a session value that the server never gave out. Signing in has to replace
  // it, not adopt it.
  browser.cookies['frestovane-session'] = planted;
  await browser.submit(signUp, anna);
  expect(browser.cookies['frestovane-session']).not.toBe(planted);
  const attacker = openBrowser();
  attacker.cookies['frestovane-session'] = planted;
  expect((await attacker.ask('GET /api/session')).body.user).toBeNull();
});

test('a form on another site signs nobody in', async () => {
  const browser = (await openTestServer()).openBrowser();
  // The second origin has the server's own host at its end, so a check that looks only there would
  // accept it. Browsers send "null" for a page whose origin they keep to themselves, such as a
  // sandboxed frame.
  for (const origin of ['https://evil.test', 'https://evil.test//localhost:80', 'null'])
    expect((await browser.submit(signUp, anna, origin)).statusCode).toBe(400);
  expect(browser.cookies).toEqual({});
});

test.each([
  ['the browser says that the form is the studio’s own', 'same-origin', 303],
  ['another site sends it', 'cross-site', 400],
  ['a neighbour of the same site sends it', 'same-site', 400],
  ['the browser doesn’t say', undefined, 400],
])('behind a proxy that names another host, a form counts as its sender is known: %s', async (_, site, status) => {
  const { openBrowser } = await openTestServer();
  // Host and Origin differ in every row, so comparing them can't show that the form is the
  // studio's own. The rows vary only Sec-Fetch-Site, and where it is undefined the spread adds no
  // header.
  const headers = {
    'Content-Type': 'application/x-www-form-urlencoded',
    Host: '127.0.0.1:4600',
    Origin: 'https://studio.example:8443',
    ...(site && { 'Sec-Fetch-Site': site }),
  };
  const payload = String(new URLSearchParams(anna));
  const answer = await openBrowser().send({ method: 'POST', url: signUp, headers, payload });
  expect(answer.statusCode).toBe(status);
  const cookies = answer.cookies.map(({ secure, sameSite }) => [secure, sameSite]);
  // An accepted form sets two cookies, both Secure and Lax, and a refused one sets none.
  expect(cookies).toEqual(status === 303 ? Array(2).fill([true, 'Lax']) : []);
});

test('neither the password nor the session can be read from the disk or the console', async () => {
  // The spy notes what is written and still lets it through.
  const written = vi.spyOn(process.stdout, 'write');
  const { openBrowser, dataFolder } = await openTestServer();
  const browser = openBrowser();
  await browser.submit(signUp, anna);
  // This body is longer than the 10,000 bytes that the form parser takes, so the request fails
  // before the handler runs. Whatever the server writes about that is searched as well.
  await browser.submit(signIn, { ...anna, password: 'x'.repeat(20_000) });
  // Read as latin1, each byte becomes one character, so plain ASCII text can be found in binary
  // files too.
  const files = await Promise.all(
    (await readdir(dataFolder)).map((name) => readFile(join(dataFolder, name), 'latin1')),
  );
  const kept = files.join() + written.mock.calls.join();
  // The address has to be found, which proves that the search covers the place where the account
  // is kept. Otherwise the two checks below could pass on empty files.
  expect(kept).toContain(anna.email);
  expect(kept).not.toContain(anna.password);
  expect(kept).not.toContain(browser.cookies['frestovane-session']);
});

test.each([
  ['the address asks for', '/auth/email?lang=uk', 'en', 'Вхід'],
  ['the browser prefers', '/auth/email', 'fr-FR,fr;q=0.9,en;q=0.8', 'Sign in'],
  ['we speak first', '/auth/email?lang=constructor', '', 'Вход'],
])('the page is in the language that %s', async (_, url, language, title) => {
  // The rows go from the strongest wish to none. French isn't offered, so English comes next.
  // "constructor" is a name that every plain object inherits, so it must not pass for a language,
  // and Russian remains.
  const answer = await (await openTestServer()).server.inject({ url, headers: { 'Accept-Language': language } });
  expect(answer.body).toContain(`<h1>${title}</h1>`);
});

test('what is typed comes back as text, not as markup', async () => {
  const browser = (await openTestServer()).openBrowser();
  const { body, headers } = await browser.submit(`${signIn}&x="><script>`, {
    ...anna,
    email: '"><script>alert(1)</script>',
  });
  // The dot stops at the end of a line, so each match is the rest of a line from its script tag.
  // The one match allowed is the page's own script, which the answer to a POST contains.
  expect(body.match(/<script.*/g)).toEqual(["<script>history.replaceState(null, '')</script>"]);
  expect(body).toContain('lang=uk"'); // the way to the page in another language
  expect(headers['content-security-policy']).toContain("frame-ancestors 'none'");
});

test('people who come from another studio are led back there, and nowhere else', async () => {
  const { openBrowser } = await openTestServer({ origins: ['https://studio.example'] });
  const lead = async (referer: string) => {
    const browser = openBrowser();
    const sent = await browser.send({ url: '/auth/email', headers: { referer } });
    const page = sent.headers.location ?? '/auth/email?';
    // What is left of the address is its query, with "from" if the server added it. The fallback
    // ends in a question mark so that the mode can be appended in either case.
    return (await browser.submit(`/auth/email${page.replace('/auth/email', '')}&mode=sign-up`, anna)).headers.location;
  };
  expect(await lead('https://studio.example/')).toBe('https://studio.example/');
  // The allowed origin is compared together with a slash after it, so a longer host that merely
  // begins with it doesn't match. This call signs up with the same address and password as the one
  // before, and still expects to be led on.
  expect(await lead('https://studio.example.evil.test/')).toBe('/');
  // Here "from" is written into the address by hand. It isn't among the allowed origins, so the
  // way leads to "/".
  const tricked = await openBrowser().submit('/auth/email?from=https://evil.test', anna);
  expect(tricked.headers.location).toBe('/');
});
