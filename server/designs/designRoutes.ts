import { createHash } from 'node:crypto';
import { z } from 'zod';
import { findImageHeader } from '#basics';
import { mediaHashOf } from '#collaboration/document';
import { isDesignDate, isDesignFileBytes, isDesignTitle, maxCloudDesignBytes, mostToldStates } from '#design/host';
import { unreadableRequest } from '../answers/answerErrors';
import { base64Bytes } from '../answers/base64Bytes';
import { giveBackDisk, takeDisk } from '../answers/currentVisit';
import { Refusal } from '../answers/Refusal';
import { forUsers } from '../answers/Route';
import type { Database } from '../database/openDatabase';
import { createForgetting } from '../sync/createForgetting';
import { baseVersion, deleteQuery, itemId, otherVersion, versionedItems } from '../sync/versionedItems';
import { joinDesign, tooLarge } from './joinDesign';

/** A design as lists show it. */
interface Design {
  id: string;
  title: string;
  createdAt: string;
  updatedAt: string;
  byteLength: number;
  version: number;
}

const mostDesigns = 100;

/** The designs of each user: files that the studio reads and writes itself. Devices refuse an answer with a field too many or too few. */
export function designRoutes(database: Database) {
  const items = versionedItems(database, 'designs');
  const columns = 'id, title, createdAt, updatedAt, length(bytes) AS byteLength, version';
  const list = database.prepare<[string], Design>(`SELECT ${columns} FROM designs WHERE userId = ?`);
  const find = database.prepare<[string, string], Design & { bytes: Buffer }>(
    `SELECT ${columns}, bytes FROM designs WHERE userId = ? AND id = ?`,
  );
  const write = database.prepare(
    'REPLACE INTO designs (userId, id, version, title, createdAt, updatedAt, bytes) VALUES (?, ?, ?, ?, ?, ?, ?)',
  );

  const measure = database
    .prepare<[string, string], number>('SELECT length(bytes) FROM designs WHERE userId = ? AND id = ?')
    .pluck();

  const readVersion = database
    .prepare<[string, string], number>('SELECT version FROM designs WHERE userId = ? AND id = ?')
    .pluck();
  const findPicture = database
    .prepare<[string, string], Buffer>('SELECT bytes FROM designPictures WHERE userId = ? AND id = ?')
    .pluck();
  const writePicture = database.prepare('REPLACE INTO designPictures (userId, id, bytes) VALUES (?, ?, ?)');

  const remembers = database
    .prepare<[string, string, number], 1>('SELECT 1 FROM knownDesigns WHERE userId = ? AND id = ? AND version >= ?')
    .pluck();

  const hasState = database
    .prepare<[string, string, string | undefined], 1>(
      'SELECT 1 FROM designStates WHERE userId = ? AND id = ? AND updatedAt = ?',
    )
    .pluck();
  const hasVersion = database
    .prepare<[string, string, number], 1>(
      'SELECT 1 FROM designStates WHERE userId = ? AND id = ? AND version = ? LIMIT 1',
    )
    .pluck();
  const noteState = database.prepare('INSERT OR IGNORE INTO designStates VALUES (?, ?, ?, ?, unixepoch())');

  const forgetOldest = createForgetting(database, 'designStates', 'knownDesigns');

  const readDate = database
    .prepare<[string, string], string>('SELECT updatedAt FROM designs WHERE userId = ? AND id = ?')
    .pluck();

  /** The number alone doesn't tell what a design was made from, once the data has come back from a backup. */
  function checkSource(userId: string, { id, updatedAt }: { id: string; updatedAt: string }, earlierStates: string[]) {
    const present = readDate.get(userId, id);
    const tellsAll = earlierStates.length > 0 && earlierStates.length < mostToldStates;
    if (present && tellsAll && ![updatedAt, ...earlierStates].includes(present)) throw otherVersion();
  }

  /** The file from which a device has gone on. */
  function readBase(userId: string, id: string, base: number | undefined): Buffer {
    const found = find.get(userId, id);
    if (!found || found.version !== base) throw otherVersion();
    return found.bytes;
  }

  function isUnknown(userId: string, id: string, version: number, updatedAt?: string): boolean {
    if (hasState.get(userId, id, updatedAt)) return false;
    // Another state has the number since the data came back.
    const isTaken = updatedAt !== undefined && hasVersion.get(userId, id, version) !== undefined;
    return isTaken || remembers.get(userId, id, version) === undefined;
  }

  return [
    forUsers('GET /api/designs', {}, ({ user }) => ({ designs: list.all(user.id) })),
    // Those that were never here in that version or a later one: the data came back from a backup that is older. Of the others the dates tell some.
    // What the list lacked may have come since.
    forUsers('POST /api/designs/unknown', { body: knownVersions }, ({ user, body: { versions, dates } }) => ({
      unknown: Object.keys(versions).filter((id) => isUnknown(user.id, id, versions[id], dates?.[id])),
      earlier: Object.keys(versions).filter((id) => hasState.get(user.id, id, dates?.[id])),
      present: Object.keys(versions).filter((id) => readDate.get(user.id, id) !== undefined),
    })),
    forUsers('GET /api/designs/:id', {}, ({ user, id }) => {
      const found = find.get(user.id, id);
      if (!found) throw new Refusal(404, 'Дизайн не найден. Обновите список.');
      const { bytes, ...design } = found;
      return { design: { ...design, base64: bytes.toString('base64') } };
    }),
    forUsers(
      'PUT /api/designs/:id',
      { body: uploadSchema, isLarge: true },
      ({ user, id, body: { design, version: base, earlierStates } }) => {
        if (design.id !== id) throw new Refusal(400, unreadableRequest);
        const { title, createdAt, updatedAt, base64: file } = design;
        const bytes = Array.isArray(file) ? joinDesign(file, readBase(user.id, id, base)) : file;
        if ('lacking' in bytes) return bytes;
        if (!isDesignFileBytes(bytes)) throw new Refusal(400, 'Выберите файл дизайна .fig.');
        if (bytes.length > maxCloudDesignBytes) throw tooLarge();
        const { version } = items.upload(user.id, id, base, (next) => {
          if (next === 1 && list.all(user.id).length >= mostDesigns)
            throw new Refusal(400, 'В облаке может быть до 100 дизайнов. Удалите ненужные и повторите.');
          checkSource(user.id, design, earlierStates);
          takeDisk(bytes.length - (measure.get(user.id, id) ?? 0));
          write.run(user.id, id, next, title, createdAt, updatedAt, bytes);
          for (const state of earlierStates.filter(isDesignDate).slice(-mostToldStates))
            noteState.run(user.id, id, state, next);
          forgetOldest(user.id);
        });
        return { design: { id, title, createdAt, updatedAt, byteLength: bytes.length, version } };
      },
    ),
    forUsers('GET /api/designs/:id/picture', { query: knownPicture }, ({ user, id, query }) => {
      const picture = findPicture.get(user.id, id);
      const isKnown = picture !== undefined && createHash('sha256').update(picture).digest('hex') === query.known;
      return { isKnown, picture: isKnown ? undefined : picture?.toString('base64') };
    }),
    forUsers(
      'PUT /api/designs/:id/picture',
      { body: pictureSchema, bodySize: largestPictureRequest },
      ({ user, id, body: { picture, version } }) => {
        // Others have gone on since, and it shows what was before.
        if (readVersion.get(user.id, id) !== version) throw new Refusal(404, 'Дизайн не найден. Обновите список.');
        takeDisk(picture.length - (findPicture.get(user.id, id)?.length ?? 0));
        writePicture.run(user.id, id, picture);
        return { ok: true };
      },
    ),
    forUsers(
      'DELETE /api/designs/:id',
      { query: deleteQuery.extend({ updatedAt: z.string().optional() }) },
      ({ user, id, query }) => {
        const bytes = (measure.get(user.id, id) ?? 0) + (findPicture.get(user.id, id)?.length ?? 0);
        items.remove(user.id, id, query.version, () => {
          if (query.updatedAt && readDate.get(user.id, id) !== query.updatedAt) throw otherVersion();
        });
        giveBackDisk(user.id, bytes);
        return { ok: true };
      },
    ),
  ];
}

/** What a device has from the server, as versions by the designs' ids, and when those that it hasn't changed were saved. */
const knownVersions = z.object({
  versions: z.record(z.string(), z.int()),
  dates: z.record(z.string(), z.string()).optional(),
});

/** The hash of the picture that a device has already. */
const knownPicture = z.object({ known: z.string().optional() });

const pictureSchema = z.object({
  version: z.int(),
  picture: base64Bytes.refine((bytes) => findImageHeader(bytes)?.mime === 'image/png'),
});

const largestPictureRequest = 2 * 1024 * 1024;

const date = z.string().refine(isDesignDate);

const reference = z.string().refine((text) => mediaHashOf(text) !== undefined);

const uploadSchema = z.object({
  design: z.object({
    id: itemId,
    title: z.string().refine(isDesignTitle, 'Название дизайна должно содержать от 1 до 140 символов.'),
    createdAt: date,
    updatedAt: date,
    /** The file, or its parts: references stand in place of the pictures that the file has from which this one was made. */
    base64: z.union([base64Bytes, z.array(z.union([reference, base64Bytes]))]),
  }),
  version: baseVersion,
  /** When the states were saved from which this one was made. The server may have lost some of them. */
  earlierStates: z.array(z.string().max(100)).default([]),
});
