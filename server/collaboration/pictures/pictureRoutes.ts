/*
 * Takes pictures into a room part by part and hands them out the same way. A page announces a
 * picture, learns from which offset to go on, sends parts that must follow each other without
 * gaps, and then asks to complete it. Only there are the parts joined, checked against the
 * announced size and hash, and passed to the PictureStore. Until then an upload belongs to one
 * user in one room. Its bytes count as that user's disk use when they arrive, and are given back
 * if the upload is dropped.
 */
import { createHash } from 'node:crypto';
import { z } from 'zod';
import { readImageHeader } from '#basics';
import { isMediaHash, pictureLimits, pictureTypes } from '#collaboration/document';
import { base64Bytes } from '../../answers/base64Bytes';
import { giveBackDisk, takeDisk } from '../../answers/currentVisit';
import { Refusal } from '../../answers/Refusal';
import type { Database } from '../../database/openDatabase';
import type { ForMembers } from '../members/forMembers';
import type { PictureCard, PictureStore } from './pictureStore';

/** Uploads that a user may have begun in all projects together. Pages send one picture after another. */
const mostUploads = 20;

/** Pictures on their way, in parts. An upload is named by the hash of its picture, so that it can go on, or be asked about, after any interruption. */
export function pictureRoutes(forMembers: ForMembers, database: Database, pictures: PictureStore) {
  // IGNORE leaves a begun upload as it is, with its first startedAt, so announcing it again goes
  // on with it.
  const startUpload = database.prepare(
    'INSERT OR IGNORE INTO pictureUploads (roomId, userId, sha256, mime, size, startedAt) VALUES (?, ?, ?, ?, ?, ?)',
  );
  const findUpload = database.prepare<[string, string, string], PictureCard>(
    'SELECT sha256, mime, size FROM pictureUploads WHERE roomId = ? AND userId = ? AND sha256 = ?',
  );
  const endUpload = database.prepare('DELETE FROM pictureUploads WHERE roomId = ? AND userId = ? AND sha256 = ?');
  // SQLite takes OFFSET only after a LIMIT, and -1 means no limit. The newest 20 are skipped and
  // the rest deleted, so a 21st upload ends the oldest.
  const dropOldest = database.prepare(`
    DELETE FROM pictureUploads WHERE rowid IN
      (SELECT rowid FROM pictureUploads WHERE userId = ? ORDER BY startedAt DESC LIMIT -1 OFFSET ${mostUploads})`);
  const addPart = database.prepare(
    'INSERT INTO pictureParts (roomId, userId, sha256, start, bytes) VALUES (?, ?, ?, ?, ?)',
  );
  // total() gives 0 where there are no parts yet, while sum() would give NULL. A new upload so
  // starts at offset 0.
  const measureParts = database
    .prepare<[string, string, string], number>(
      'SELECT total(length(bytes)) FROM pictureParts WHERE roomId = ? AND userId = ? AND sha256 = ?',
    )
    .pluck();
  const measureUploads = database
    .prepare<[string], number>(
      'SELECT total(length(bytes)) FROM pictureUploads JOIN pictureParts USING (roomId, userId, sha256) WHERE userId = ?',
    )
    .pluck();
  const readParts = database
    .prepare<[string, string, string], Buffer>(
      'SELECT bytes FROM pictureParts WHERE roomId = ? AND userId = ? AND sha256 = ? ORDER BY start',
    )
    .pluck();

  function pictureAt(roomId: string, sha256: string): PictureCard {
    const picture = pictures.find(roomId, sha256);
    if (!picture) throw new Refusal(404, 'Изображение не найдено на сервере.');
    return picture;
  }

  /** What has come of the user's uploads that `drop` ends makes room for others. */
  function dropUploads(userId: string, drop: () => void): void {
    // Measured before and after, because `drop` may end several uploads or none: 300,000 bytes
    // before and 100,000 after give back 200,000. `drop` must not add parts, or the difference
    // would be wrong.
    const before = Number(measureUploads.get(userId));
    drop();
    giveBackDisk(userId, before - Number(measureUploads.get(userId)));
  }

  // Both or neither: if the store refuses the picture for want of space, the upload stays and can
  // be completed later.
  const finish = database.transaction((roomId: string, userId: string, upload: PictureCard, bytes: Buffer) => {
    pictures.add(roomId, userId, upload, bytes);
    endUpload.run(roomId, userId, upload.sha256);
  }).immediate;

  return [
    forMembers('editor', 'POST /media/uploads', { body: newPicture }, ({ roomId, user, body }) => {
      const { sha256, mime, size } = body;
      // Another member may have brought the same picture already. Touching it keeps it until the
      // change that shows it arrives.
      if (pictures.find(roomId, sha256)) {
        pictures.touch(roomId, sha256);
        return { complete: true, uploadId: sha256, offset: size };
      }
      const known = findUpload.get(roomId, user.id, sha256);
      dropUploads(user.id, () => {
        // Announced anew with another size or type, the upload has to end first, since startUpload
        // would keep the old row.
        if (known && (known.size !== size || known.mime !== mime)) endUpload.run(roomId, user.id, sha256);
        startUpload.run(roomId, user.id, sha256, mime, size, Date.now());
        // Comes after the start, so that the new upload is among those counted.
        dropOldest.run(user.id);
      });
      return { complete: false, uploadId: sha256, offset: measureParts.get(roomId, user.id, sha256) };
    }),
    forMembers(
      'editor',
      'PUT /media/uploads/:sha256',
      { body: picturePart, isLarge: true },
      ({ roomId, user, sha256, body: { offset, data } }) => {
        const end = offset + data.length;
        // A completed upload has no row any more. The stored picture then stands in for it, so a
        // late repeat of a part still gets its answer.
        const upload = findUpload.get(roomId, user.id, sha256) ?? pictureAt(roomId, sha256);
        const received = pictures.find(roomId, sha256)?.size ?? Number(measureParts.get(roomId, user.id, sha256));
        // A page that missed the answer sends the same part again.
        if (end <= received) return { offset: end };
        // With 1000 bytes received, a part from 0 to 1000 was answered above without being stored,
        // and one that starts at 1000 is taken. One that starts at 500 and ends at 1500, or starts
        // at 1500, is refused.
        if (offset !== received || end > upload.size)
          throw new Refusal(409, 'Загрузка изображения прервалась. Повторите.');
        takeDisk(data.length);
        addPart.run(roomId, user.id, sha256, offset, data);
        return { offset: end };
      },
    ),
    forMembers('editor', 'POST /media/uploads/:sha256/complete', {}, ({ roomId, user, sha256 }) => {
      const upload = findUpload.get(roomId, user.id, sha256);
      // Completing twice gives the stored picture the second time.
      if (!upload) return pictureAt(roomId, sha256);
      const bytes = Buffer.concat(readParts.all(roomId, user.id, sha256));
      // Missing parts are found here, too. The upload is dropped as a whole, because nothing tells
      // which part is wrong.
      if (bytes.length !== upload.size || createHash('sha256').update(bytes).digest('hex') !== sha256) {
        dropUploads(user.id, () => endUpload.run(roomId, user.id, sha256));
        throw new Refusal(400, 'Изображение повредилось по дороге. Повторите загрузку.');
      }
      const picture = { ...upload, mime: typeOf(bytes) ?? upload.mime };
      finish(roomId, user.id, picture, bytes);
      return picture;
    }),

    forMembers('viewer', 'GET /media/:sha256', {}, ({ roomId, sha256 }) => pictureAt(roomId, sha256)),
    forMembers('viewer', 'GET /media/:sha256/chunks', { query: partQuery }, ({ roomId, sha256, query }) => {
      const bytes = pictures.bytes(roomId, pictureAt(roomId, sha256).sha256);
      // subarray stops at the end: of 2500 bytes, offset 2000 with length 1000 gives 500, and
      // nextOffset is 2500. From an offset past the end the part is empty and nextOffset stays
      // where it was.
      const part = bytes?.subarray(query.offset, query.offset + query.length) ?? Buffer.alloc(0);
      return { offset: query.offset, nextOffset: query.offset + part.length, data: part.toString('base64') };
    }),
  ];
}

/** What the picture itself says. Whoever calls it something else would spoil it for all who use the same one. */
function typeOf(bytes: Buffer): string | undefined {
  // A header that can't be read isn't refused; the caller falls back to the announced type.
  try {
    return readImageHeader(bytes).mime;
  } catch {
    return undefined;
  }
}

const newPicture = z.object({
  sha256: z.string().refine(isMediaHash),
  mime: z.enum(pictureTypes),
  size: z.int().min(1).max(pictureLimits.picture, 'Изображение больше 2 МБ. Уменьшите его.'),
});

const picturePart = z.object({
  offset: z.int().min(0),
  data: base64Bytes.refine(({ length }) => length > 0 && length <= pictureLimits.chunk),
});

/**
 * Query values come as text, so they are turned into numbers before the limits apply.
 */
const partQuery = z.object({
  offset: z.coerce.number().int().min(0),
  length: z.coerce.number().int().min(1).max(pictureLimits.chunk),
});
