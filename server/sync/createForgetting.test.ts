/*
 * Fills the remembered versions of an account beyond their limit directly in the database, then
 * saves until the old ones are cleared.
 */
import { expect, onTestFinished, test } from 'vitest';
import { createProject } from '#animation/document';
import { openDatabase } from '../database/openDatabase';
import { openTestServer } from '../testing/openTestServer';

test('of what an account had, the oldest is forgotten where it is too much, but never what is there', async () => {
  const { signIn, dataFolder } = await openTestServer();
  const anna = await signIn('Анна');
  const database = openDatabase(dataFolder);
  onTestFinished(() => void database.close());
  const project = createProject('Проект');
  const save = (id: string, version = 0) =>
    anna.ask(`PUT /api/projects/${id}`, { project: { ...project, id }, version });
  await save('first');
  // Makes the first project's row the oldest, so that only being the current version can keep it.
  database.exec('UPDATE projectVersions SET notedAt = 0');
  database
    .prepare(`
      WITH RECURSIVE number (k) AS (SELECT 1 UNION ALL SELECT k + 1 FROM number WHERE k < 100500)
      INSERT INTO projectVersions SELECT ?, 'deleted ' || k, 1, '', k FROM number`)
    .run(anna.userId);
  // With the save of `first` these are 20, and the twentieth is the one that clears.
  for (let version = 0; version < 19; version++) await save('next', version);
  const remembered = database.prepare('SELECT id FROM projectVersions').pluck().all();
  // Rows as new as the one at offset 100,000 stay, which makes 100,001, and `first` stays besides.
  expect(remembered).toHaveLength(100_002);
  expect(remembered).toEqual(expect.arrayContaining(['first', 'next', 'deleted 100500']));
});
