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

  return [
    forUsers('GET /api/designs', {}, ({ user }) => ({ designs: list.all(user.id) })),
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
