/*
 * Builds databases in earlier states with the real steps of `migrations`, fills them by plain SQL,
 * and lets `openDatabase` bring them up to date. The first test starts from the oldest tables and
 * reads the result through the modules that work with it; the second stops just before one step,
 * to see which rows that step changes. In both, `user_version` has to match the number of steps
 * that ran.
 */
import { createHash } from 'node:crypto';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import SqliteDatabase from 'better-sqlite3';
import { unzipSync, zipSync } from 'fflate';
import { expect, onTestFinished, test } from 'vitest';
import { notePlace, photoStart } from '#platform/testing';
import { unpackText } from '../answers/packedText';
import { createApprovalRule } from '../community/approvalRule';
import { createPublications } from '../community/publications';
import { createProjectShelf } from '../projects/projectShelf';
import { migrations } from './migrations';
import { openDatabase } from './openDatabase';

test('what people had before projects were stored compressed is all there afterwards', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'frestovane-old-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  // Opened with the library itself, since `openDatabase` would run the later steps at once.
  const old = new SqliteDatabase(join(folder, 'studio.sqlite'));
  const design = Buffer.from(zipSync({ 'images/photo': notePlace(photoStart) })).toString('base64');
  const workWith = (photo: Uint8Array) => `{"title":"Звезда","source":"${photoAddress(photo)}"}`;
  // The rows have the shape of that time: projects without a checksum, photos that still tell
  // their place, and a `searchText` without the author's name.
  old.exec(`${migrations[0]}
    INSERT INTO users (id, displayName, createdAt) VALUES ('anna', 'Алёна', ''), ('boris', '', ''), ('vera', '', '');
    INSERT INTO projects VALUES ('anna', 'b', 3, '{"title":"Звезда"}'), ('anna', 'a', 1, '{}');
    INSERT INTO publications (id, kind, authorId, sourceId, status, title, description, searchText, details, content)
      VALUES ('work', 'work', 'anna', 'b', 'approved', 'Звёзды', 'Мой стиль', 'звёзды мой стиль', '{}', '${workWith(notePlace(photoStart))}');
    INSERT INTO publications (id, kind, authorId, sourceId, status, title, description, searchText, details, content)
      VALUES ('kit', 'kit', 'anna', 'kit', 'approved', 'Кнопки', '', 'кнопки',
        '{"design":{"filename":"a.fig","byteLength":1,"sha256":""}}', '{"kit":{},"design":"${design}"}');
    INSERT INTO saves VALUES ('work', 'anna');
    INSERT INTO reports VALUES ('work', 'anna', 'spam'), ('work', 'boris', 'spam'), ('work', 'vera', 'spam');
    PRAGMA user_version = 1`);
  old.close();

  const database = openDatabase(folder);
  onTestFinished(() => void database.close());
  const projects = createProjectShelf(database);
  // Versions 1 and 3 are the stored ones, and the expected pieces name them without the projects'
  // text.
  expect([...projects.all('anna', { a: 1, b: 3 })].map(({ pieces }) => [...pieces])).toEqual([
    ['{"id":"b","version":3,"checksum":"ffd00f6c18000000"}'],
    ['{"id":"a","version":1,"checksum":"43bfa6a302000000"}'],
  ]);
  expect(projects.read('anna', 'b')).toBe('{"title":"Звезда"}');
  const publications = createPublications(database, () => false);
  // Photos don't tell any more where they were taken.
  const work = workWith(photoStart);
  expect(unpackText(publications.content('work') ?? Buffer.alloc(0))).toBe(work);
  // Counted in UTF-8 bytes, not in characters: `Звезда` alone has 6 letters and 12 bytes.
  const byteLength = Buffer.byteLength(work);
  expect(publications.find('anna', ['work'], 'work')).toMatchObject({ byteLength, saves: 1 });
  const file = Buffer.from(JSON.parse(unpackText(publications.content('kit') ?? Buffer.alloc(0))).design, 'base64');
  expect(unzipSync(file)).toEqual({ 'images/photo': photoStart });
  // Taking the place out of the photo changes the design file, so the old row's length of 1 can't
  // stay: length and hash must be those of the file as it's stored now, and only the filename is
  // kept.
  expect(publications.find('anna', ['kit'], 'kit').details.design).toEqual({
    filename: 'a.fig',
    byteLength: file.length,
    sha256: createHash('sha256').update(file).digest('hex'),
  });
  // Some systems write "й" as two characters, and few people type "ё".
  expect(publications.list('anna', 'work', { view: 'mine', search: 'мой звезды алена', limit: 1 })).toHaveLength(1);
  expect(createApprovalRule(database, false)('anna')).toBe(true);
});

test('whoever was removed before removals ended invitations doesn’t come back by an older one', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'frestovane-old-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  // The index is also the number of steps before it: at 12, steps 0 to 11 would run here, and a
  // `user_version` of 12 would let `openDatabase` begin with this one.
  const before = migrations.findIndex((step) => step.includes('UPDATE roomInvites'));
  // `isAsItIs` leaves the new file without tables, so that the loop can run the steps itself.
  const old = openDatabase(folder, { isAsItIs: true });
  for (const step of migrations.slice(0, before)) old.exec(step);
  old.exec(`
    INSERT INTO users (id, createdAt) VALUES ('anna', ''), ('boris', '');
    INSERT INTO rooms (id, ownerId, title, updatedAt) VALUES ('left', 'anna', '', ''), ('other', 'anna', '', '');
    INSERT INTO roomMembers VALUES ('left', 'boris', 'editor', 5), ('left', 'anna', 'owner', NULL), ('other', 'boris', 'editor', NULL);
    INSERT INTO roomInvites (id, roomId, role, tokenHash, createdAt, expiresAt)
      VALUES ('older', 'left', 'editor', 'a', 4, 99), ('newer', 'left', 'editor', 'b', 6, 99), ('others', 'other', 'editor', 'c', 4, 99);
    PRAGMA user_version = ${before}`);
  old.close();

  const database = openDatabase(folder);
  onTestFinished(() => void database.close());
  const open = database.prepare('SELECT id FROM roomInvites WHERE isRevoked = 0 ORDER BY id').pluck();
  // Boris was removed from `left` at 5: the invitation of 4 ends and the one of 6 stays. So does
  // the one to `other`, where he is still a member.
  expect(open.all()).toEqual(['newer', 'others']);
});

/**
 * Old and expected texts both get their photo from here, so they differ only in its bytes.
 */
function photoAddress(photo: Uint8Array): string {
  return `data:image/jpeg;base64,${Buffer.from(photo).toString('base64')}`;
}
