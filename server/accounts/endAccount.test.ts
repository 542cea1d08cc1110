/*
 * Fills the database with accounts, ends them all and searches the raw bytes of its files for
 * addresses and password hashes. SQL alone couldn't show this, as deleted rows can stay in the
 * file or its journal.
 */
import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { openDatabase } from '../database/openDatabase';
import { openTestServer } from '../testing/openTestServer';
import { endAccount } from './endAccount';

test('nobody reads from the files who had an account that has ended', async () => {
  const { dataFolder, openBrowser } = await openTestServer();
  const browser = openBrowser();
  await browser.submit('/auth/email?mode=sign-up', { email: 'teacher@school.test', password: 'correct horse' });
  // Signing up by the page's form leaves the token unset in this test browser, and the deletion
  // below sends it.
  browser.csrfToken = (await browser.ask('GET /api/session')).body.csrfToken;
  const database = openDatabase(dataFolder);
  onTestFinished(() => void database.close());
  const signUp = database.prepare(
    `INSERT INTO users (id, email, password, createdAt) VALUES (@id, @id || '@school.test', 'hash-' || @id, '')`,
  );
  // The database moves rows about once it has many.
  const pupils = Array.from({ length: 200 }, (_, number) => `pupil${number + 100}`);
  for (const id of pupils) signUp.run({ id });
  const read = async () => {
    const names = (await readdir(dataFolder)).filter((name) => name.startsWith('studio.sqlite'));
    // In latin1 each byte becomes one character, so binary pages can be searched as text.
    return (await Promise.all(names.map((name) => readFile(join(dataFolder, name), 'latin1')))).join();
  };
  // Shows that the search does find such traces while the accounts exist; otherwise finding none
  // at the end would prove nothing.
  expect(await read()).toMatch(/65536\.[\w.-]+.*hash-pupil/s);
  for (const id of pupils) endAccount(database, id);
  // The last account ends by the route, which also empties the journal, and with it what the
  // pupils' deletions left there.
  expect((await browser.ask('DELETE /api/account', { confirmation: 'DELETE' })).status).toBe(204);
  expect((await read()).match(/[\w-]+@school\.test|hash-\w+|65536\.[\w.-]+/g)).toBeNull();
});
