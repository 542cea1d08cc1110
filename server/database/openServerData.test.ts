/*
 * Opens server data in a fresh temporary folder for each test, and checks who may hold them, what
 * damage and a full disk lead to, and how the journal shrinks.
 */
import { existsSync, statSync, writeFileSync } from 'node:fs';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import SqliteDatabase from 'better-sqlite3';
import { expect, onTestFinished, test } from 'vitest';
import { databaseName } from './openDatabase';
import { openServerData } from './openServerData';
import { createSpaceReserve } from './spaceReserve';

async function openFolder() {
  const folder = await mkdtemp(join(tmpdir(), 'frestovane-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  return { folder, reserve: createSpaceReserve(folder) };
}

test('a second server is kept away from the data until the first one has ended', async () => {
  const { folder, reserve } = await openFolder();
  const first = openServerData(folder, reserve);
  expect(() => openServerData(folder, reserve)).toThrow('The studio is open already');
  first.close();
  openServerData(folder, reserve).close();
});

test('data that are damaged are named, and don’t count as open afterwards', async () => {
  const { folder, reserve } = await openFolder();
  const path = join(folder, databaseName);
  writeFileSync(path, 'no database '.repeat(500));
  // The second attempt would report an open studio if the first had kept its claim after failing.
  for (let attempt = 0; attempt < 2; attempt++)
    expect(() => openServerData(folder, reserve)).toThrow(`${path} is damaged.`);
});

test('on a disk that something else has filled the data open in the space that was kept', async () => {
  const { folder, reserve } = await openFolder();
  const open = () => {
    // Fails for as long as the reserve's file exists, so `support` has to remove it and call
    // again.
    if (existsSync(join(folder, 'reserve'))) throw Object.assign(new Error('full'), { code: 'SQLITE_IOERR_SHMSIZE' });
    return 'open';
  };
  reserve.fill();
  expect(reserve.support(open)).toBe('open');
  const hopeless = () => {
    throw Object.assign(new Error('full'), { code: 'SQLITE_FULL' });
  };
  expect(() => reserve.support(hopeless)).toThrow('full');
});

test('the journal that grew beside a long backup shrinks again', async () => {
  const { folder, reserve } = await openFolder();
  const { database, close } = openServerData(folder, reserve);
  const backup = new SqliteDatabase(join(folder, databaseName));
  // `BEGIN` alone reads nothing; the `SELECT` fixes the state that this connection sees, and the
  // journal can't start over while it is held.
  backup.exec('BEGIN; SELECT count(*) FROM users');
  const journal = () => statSync(join(folder, `${databaseName}-wal`)).size;
  const write = database.prepare(`INSERT INTO secrets VALUES (?, hex(zeroblob(?)))`);
  // Each zero byte becomes two hex digits: 2,000,000 bytes give 4,000,000 characters, and eight
  // rows about 32 million, above the 30 million expected below.
  for (let k = 0; k < 8; k++) write.run(`large ${k}`, 2_000_000);
  expect(journal()).toBeGreaterThan(30_000_000);
  backup.close();
  // It takes two writes: after the first the whole journal can be copied into the database, and
  // the second starts it over and cuts it to the limit of 16,777,216 bytes.
  for (const name of ['after', 'and after']) write.run(name, 1);
  expect(journal()).toBeLessThan(20_000_000);
  close();
});
