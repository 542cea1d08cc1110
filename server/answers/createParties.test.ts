/*
 * Checks which name `partyOf` gives to an old account, a new one and a guest, at an ordinary
 * address and in shared networks. The accounts come from a test server, whose database is opened a
 * second time here to change an account's age.
 */
import { expect, test } from 'vitest';
import { openDatabase } from '../database/openDatabase';
import { openTestServer } from '../testing/openTestServer';
import { createParties } from './createParties';

test('people count as one each once their account is a day old, or in a network of many, and all others by address', async () => {
  const { signIn, dataFolder } = await openTestServer();
  const [old, fresh] = [(await signIn('old')).userId, (await signIn('fresh')).userId];
  const database = openDatabase(dataFolder);
  // `fresh` keeps the time of its sign-in, so it is less than a day old.
  database.prepare('UPDATE users SET createdAt = ? WHERE id = ?').run('2026-01-01T00:00:00.000Z', old);
  const { partyOf } = createParties(database, ['203.0.113.0/24', '2001:db8::/32', '192.0.2.7']);
  const partiesAt = (address: string) => [old, fresh, ''].map((user) => partyOf(address, user));
  expect(partiesAt('198.51.100.1')).toEqual([old, '198.51.100.1', '198.51.100.1']);
  for (const address of ['203.0.113.9', '2001:db8:1:2::', '192.0.2.7'])
    expect(partiesAt(address)).toEqual([old, fresh, address]);
  // A length beyond 32 bits, no address at all, and a slash without a length.
  for (const network of ['203.0.113.0/99', 'school', '203.0.113.0/'])
    expect(() => createParties(database, [network]), network).toThrow('no network like');
  database.close();
});
