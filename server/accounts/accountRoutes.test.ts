/*
 * Each test starts a server with `openTestServer` and acts through browsers, each with its own
 * session, so a change made in one can be looked for in another. Profiles and deletion are checked
 * by requests alone. The password test also opens a second connection to the server's data folder,
 * because `replacePassword` works on the database and not through a route; the server must then
 * notice what was changed behind its back.
 */
import { expect, onTestFinished, test } from 'vitest';
import { createParties } from '../answers/createParties';
import { openDatabase } from '../database/openDatabase';
import { openTestServer } from '../testing/openTestServer';
import { createEmailAccounts } from './emailAccounts';
import { createHandoffs } from './handoffs';
import { replacePassword } from './replacePassword';
import { hashSecret, newSecret } from './secrets';

test('a profile changes for its owner and for everybody who looks', async () => {
  const { signIn, openBrowser } = await openTestServer();
  const anna = await signIn('Анна');
  const profile = { displayName: 'Анна К.', bio: 'Рисую котов', telegramChannel: 'anna_cats' };
  const user = { id: anna.userId, username: 'Анна', avatarUrl: null, ...profile };
  expect((await anna.ask('PUT /api/profile', profile)).body).toEqual({ user, profile });
  expect((await anna.ask('GET /api/profile')).body).toEqual({ profile });
  expect((await anna.ask('GET /api/session')).body.user).toEqual(user);
  expect((await openBrowser().ask(`GET /api/creators/${anna.userId}`)).body).toEqual({ user });
  // U+3164 is a letter by its Unicode class but shows as blank, so trimming alone would keep it.
  // Such a name is taken as none rather than refused.
  const unseen = await anna.ask('PUT /api/profile', { ...profile, displayName: '\u3164' });
  expect(unseen.body.profile.displayName).toBe('');
  expect((await anna.ask('PUT /api/profile', { ...profile, telegramChannel: 'javascript:' })).status).toBe(400);
});

test('a forgotten password is replaced, which ends the account’s sessions', async () => {
  const { signIn, dataFolder } = await openTestServer();
  const database = openDatabase(dataFolder);
  onTestFinished(() => void database.close());
  const accounts = createEmailAccounts(database, createParties(database, []));
  const account = { email: 'anna@example.com', address: '127.0.0.1' };
  const anna = await signIn('Анна');
  // `replacePassword` finds the account by its address, so the row gets one here. The stored 'old'
  // needn't be a real hash, as it's replaced before anybody signs in.
  database.prepare('UPDATE users SET email = ?, password = ? WHERE id = ?').run(account.email, 'old', anna.userId);
  const handoffs = createHandoffs(database);
  const verifier = newSecret();
  const { id } = handoffs.start(hashSecret(verifier));
  // Completed but not yet fetched, this hand-off would still give the app a session after the
  // password has changed. So it must end along with the sessions, and its state below is 'unknown'
  // although the verifier fits.
  handoffs.complete(id, anna.userId);

  const told = await replacePassword(database, ' Anna@Example.com');
  const password = /password is (\S+)/.exec(told)?.[1] ?? '';
  expect(await accounts.signIn({ ...account, password })).toMatchObject({ userId: anna.userId });
  expect((await anna.ask('GET /api/session')).body.user).toBeNull();
  expect(handoffs.state(id, verifier)).toBe('unknown');
  await expect(replacePassword(database, 'nobody@example.com')).rejects.toThrow('Nobody has');
});

test('an account is deleted with all that belongs to it, in every browser', async () => {
  const { signIn, openBrowser } = await openTestServer();
  // Both sign-ins lead to the same account in separate sessions. The deletion comes from the first
  // browser, and the second must lose its session too.
  const [anna, elsewhere] = [await signIn('Анна'), await signIn('Анна')];
  expect((await anna.ask('DELETE /api/account', { confirmation: 'delete' })).status).toBe(400);
  expect((await anna.ask('DELETE /api/account', { confirmation: 'DELETE' })).status).toBe(204);
  for (const browser of [anna, elsewhere]) expect((await browser.ask('GET /api/session')).body.user).toBeNull();
  expect((await openBrowser().ask(`GET /api/creators/${anna.userId}`)).status).toBe(404);
});
