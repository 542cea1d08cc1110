/*
 * Builds what a killed studio leaves by copying files from under an open database, then opens two
 * folders with the same journal: one beside the database it belongs to, one beside an older copy.
 * The first must show the newer rows, the second the older ones, and both must pass SQLite's
 * integrity check.
 */
import { copyFileSync, existsSync } from 'node:fs';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { backUp } from './backUp';
import { databaseName, openDatabase } from './openDatabase';

test('the journal that a killed studio has left goes on in its own data, and never into a copy in their place', async () => {
  const [folder, killed, restored] = await Promise.all(
    [1, 2, 3].map(() => mkdtemp(join(tmpdir(), 'frestovane-journal-'))),
  );
  onTestFinished(async () => {
    await Promise.all([folder, killed, restored].map((path) => rm(path, { recursive: true })));
  });
  const open = (path: string) => {
    const database = openDatabase(path);
    onTestFinished(() => void database.close());
    const secrets = database.prepare('SELECT name FROM secrets ORDER BY name').pluck();
    return { database, names: () => secrets.all(), state: () => database.pragma('integrity_check', { simple: true }) };
  };
  const { database } = open(folder);
  const write = database.prepare('INSERT INTO secrets VALUES (?, hex(randomblob(5000)))');
  for (let k = 0; k < 20; k++) write.run(`old ${k}`);
  const copy = join(restored, databaseName);
  backUp(database, copy);
  database.exec('DELETE FROM secrets');
  for (let k = 0; k < 20; k++) write.run(`new ${k}`);
  // `database` stays open here, since closing its last connection would write the journal into the
  // file and remove it.
  copyFileSync(join(folder, databaseName), join(killed, databaseName));
  for (const path of [killed, restored])
    copyFileSync(join(folder, `${databaseName}-wal`), join(path, `${databaseName}-wal`));

  const later = open(killed);
  expect([later.state(), later.names().length, later.names()[0]]).toEqual(['ok', 20, 'new 0']);
  const earlier = open(restored);
  // One row was in the table before the twenty, and the copy still has it. Sorted as text, `old 9`
  // comes after `old 19`.
  expect([earlier.state(), earlier.names().length, earlier.names().at(-1)]).toEqual(['ok', 21, 'old 9']);
  // From now on it has a journal of its own, which other commands leave there.
  earlier.database.exec('DELETE FROM secrets');
  // The deletion may stand only in the journal so far, so the rows would come back if this opening
  // removed it.
  expect(open(restored).names()).toEqual([]);
  expect(existsSync(`${copy}-wal`)).toBe(true);
});
