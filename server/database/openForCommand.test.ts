/*
 * Builds a database from the first migration alone, then runs commands on it while the folder is
 * claimed and after it is free. The form number read from the file shows which commands have
 * changed it.
 */
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import SqliteDatabase from 'better-sqlite3';
import { expect, onTestFinished, test } from 'vitest';
import { listSpace } from '../accounts/listSpace';
import { backUp } from './backUp';
import { migrations } from './migrations';
import { databaseName } from './openDatabase';
import { openForCommand } from './openForCommand';
import { claimFolder } from './openServerData';
import { createSpaceReserve } from './spaceReserve';

test('data of an earlier version keep their form for a copy and beside a studio that is open, and are brought up to date for the rest', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'frestovane-command-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  const path = join(folder, databaseName);
  const old = new SqliteDatabase(path);
  // At 1, `updateTables` would skip the first step and run all that follow.
  old.exec(`${migrations[0]} PRAGMA user_version = 1`);
  old.close();
  const formOf = (file: string) => {
    const database = new SqliteDatabase(file);
    const form = database.pragma('user_version', { simple: true });
    database.close();
    return form;
  };
  const open = (command: string) => openForCommand(command, folder, createSpaceReserve(folder));

  const endStudio = claimFolder(folder, '');
  const copied = open('backup');
  const copy = join(folder, 'copy.sqlite');
  backUp(copied, copy);
  copied.close();
  const asked = open('space');
  expect(listSpace(asked)).toContain('The data take');
  asked.close();
  // This command isn't among `asItIs`, so it needs the claim that `endStudio` still holds, and
  // fails once the lock's two seconds are over.
  expect(() => open('remove')).toThrow('is of another version');
  expect([formOf(path), formOf(copy)]).toEqual([1, 1]);
  endStudio();
  // With the claim released, the same command now runs the remaining steps.
  open('remove').close();
  expect(formOf(path)).toBe(migrations.length);
});
