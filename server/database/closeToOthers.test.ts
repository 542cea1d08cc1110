/*
 * Sets the rights of folders and files by hand, runs `closeToOthers` over them and reads back the
 * last three octal digits. One folder is new, one has nothing but the studio's files, and one also
 * has a photo, which decides whether the folder itself is closed.
 */
import { chmodSync, mkdirSync, statSync, writeFileSync } from 'node:fs';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { closeToOthers } from './closeToOthers';

test('others on the machine can’t read the data, but go on reading what else lies there', async ({ skip }) => {
  skip(process.platform === 'win32', 'Windows has no such rights');
  const folder = await mkdtemp(join(tmpdir(), 'frestovane-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  const rights = (name: string) => (statSync(join(folder, name)).mode & 0o777).toString(8);
  closeToOthers(join(folder, 'new', 'data'));
  expect(rights('new/data')).toBe('700');

  for (const place of ['own', 'mixed']) {
    mkdirSync(join(folder, place));
    // Set apart from the making, because the process's umask would take bits from a mode given
    // there.
    chmodSync(join(folder, place), 0o755);
    for (const name of [
      'studio.sqlite',
      'studio.sqlite-wal',
      'copy.sqlite',
      ...(place === 'mixed' ? ['photo.png'] : []),
    ]) {
      writeFileSync(join(folder, place, name), '');
      chmodSync(join(folder, place, name), 0o644);
    }
    closeToOthers(join(folder, place));
    expect([
      rights(`${place}/studio.sqlite`),
      rights(`${place}/studio.sqlite-wal`),
      rights(`${place}/copy.sqlite`),
    ]).toEqual(['600', '600', '600']);
  }
  // In `mixed` one of four names is foreign, so the folder and the photo keep their rights.
  expect([rights('own'), rights('mixed'), rights('mixed/photo.png')]).toEqual(['700', '755', '644']);
});
