import { z } from 'zod';
import { isDesignDate, isDesignFileBytes, isDesignTitle, maxCloudDesignBytes } from '#design/host';
import { unreadableRequest } from '../answers/answerErrors';
import { base64Bytes } from '../answers/base64Bytes';
import { Refusal } from '../answers/Refusal';
import { forUsers } from '../answers/Route';
import type { Database } from '../database/openDatabase';
import { baseVersion, deleteQuery, itemId, versionedItems } from '../sync/versionedItems';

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

  const remembers = database
    .prepare<[string, string, number], 1>('SELECT 1 FROM knownDesigns WHERE userId = ? AND id = ? AND version >= ?')
    .pluck();

  return [
    forUsers('GET /api/designs', {}, ({ user }) => ({ designs: list.all(user.id) })),
    // Those that were never here in that version or a later one: the data came back from a backup that is older.
    forUsers('POST /api/designs/unknown', { body: knownVersions }, ({ user, body: { versions } }) => ({
      unknown: Object.keys(versions).filter((id) => !remembers.get(user.id, id, versions[id])),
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
      ({ user, id, body: { design, version: base } }) => {
        if (design.id !== id) throw new Refusal(400, unreadableRequest);
        const { title, createdAt, updatedAt, base64: bytes } = design;
        const { version } = items.upload(user.id, id, base, (next) => {
          if (next === 1 && list.all(user.id).length >= mostDesigns)
            throw new Refusal(400, 'В облаке может быть до 100 дизайнов. Удалите ненужные и повторите.');
          write.run(user.id, id, next, title, createdAt, updatedAt, bytes);
        });
        return { design: { id, title, createdAt, updatedAt, byteLength: bytes.length, version } };
      },
    ),
    forUsers('DELETE /api/designs/:id', { query: deleteQuery }, ({ user, id, query }) => {
      items.remove(user.id, id, query.version);
      return { ok: true };
    }),
  ];
}

/** What a device has from the server, as versions by the designs' ids. */
const knownVersions = z.object({ versions: z.record(z.string(), z.int()) });

const date = z.string().refine(isDesignDate);

const designBytes = base64Bytes
  .refine(isDesignFileBytes, 'Выберите файл дизайна .fig.')
  .refine((bytes) => bytes.length <= maxCloudDesignBytes, 'Для облака нужен файл до 6 МиБ.');

const uploadSchema = z.object({
  design: z.object({
    id: itemId,
    title: z.string().refine(isDesignTitle, 'Название дизайна должно содержать от 1 до 140 символов.'),
    createdAt: date,
    updatedAt: date,
    base64: designBytes,
  }),
  version: baseVersion,
});
