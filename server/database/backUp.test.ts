/*
 * Checks `backUp` on real folders: two copies in a row under one name, then targets that it must
 * refuse, then a disk that fills up halfway. The refusals and the failure stand between the good
 * copies and the last reopening, which therefore also shows that the finished copy came through
 * them.
 */
import { symlinkSync, writeFileSync } from 'node:fs';
import { mkdtemp, readdir, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { backUp } from './backUp';
import { type Database, databaseName, openDatabase } from './openDatabase';

test('a copy takes the place of the one before, and opens as the studio’s data', async () => {
  const [folder, copies] = await Promise.all([1, 2].map(() => mkdtemp(join(tmpdir(), 'frestovane-backup-'))));
  onTestFinished(async () => {
    await Promise.all([folder, copies].map((path) => rm(path, { recursive: true })));
  });
  const running = openDatabase(folder);
  // This transaction holds SQLite's one write lock, so opening `owner` would fail here if
  // `openDatabase` wrote anything.
  running.exec('BEGIN IMMEDIATE');
  const owner = openDatabase(folder); // writes nothing, which a full disk would refuse as well
  running.exec('ROLLBACK');
  onTestFinished(() => void running.close());
  const addUser = running.prepare("INSERT INTO users (id, displayName, createdAt) VALUES (?, 'Анна', 0)");
  const copy = join(copies, databaseName);
  for (const id of ['a', 'b']) {
    addUser.run(id);
    backUp(owner, copy);
  }
  symlinkSync(folder, join(folder, 'linked'), 'junction');
  for (const place of [folder, join(folder, 'linked')])
    expect(() => backUp(owner, join(place, databaseName))).toThrow('Name another file');
  expect(() => backUp(owner, copies)).toThrow('is a folder');
  expect(() => backUp(owner, join(copies, 'usb', 'copy.sqlite'))).toThrow('There is no folder');
  owner.close();
  const run = (path: string) => {
    writeFileSync(path, 'half of it');
    throw new Error('database or disk is full');
  };
  // `backUp` asks a database only for its `name` and `prepare`. The name must be real, since it's
  // compared with the target, which exists by now.
  const onFullDisk = { name: owner.name, prepare: () => ({ run }) } as Pick<Database, 'name'> as Database;
  expect(() => backUp(onFullDisk, copy)).toThrow('disk is full');
  // Neither the half-written `.unfinished` file nor a journal may stay beside the copy.
  expect(await readdir(copies)).toEqual([databaseName]);

  const restored = openDatabase(copies);
  onTestFinished(() => void restored.close());
  expect(restored.prepare('SELECT id FROM users ORDER BY id').pluck().all()).toEqual(['a', 'b']);
});
