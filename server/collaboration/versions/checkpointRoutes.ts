import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import type { AnimationProject } from '#animation/document';
import { jsonWith } from '../../answers/JsonPieces';
import { type PackedJson, packText, unpackText } from '../../answers/packedText';
import { Refusal } from '../../answers/Refusal';
import type { Database } from '../../database/openDatabase';
import { type AuthorRow, authorColumns, withAuthor } from '../members/authors';
import type { ForMembers } from '../members/forMembers';
import type { VersionServices } from './VersionServices';

interface Row extends AuthorRow {
  id: string;
  name: string;
  createdAt: string;
  revision: number;
  /** It was kept before the project was replaced, and nobody gave it a name. */
  isAutomatic: 0 | 1;
}

/** That people have named. */
const mostCheckpoints = 100;

/** States of a shared project that somebody kept under a name. */
export function checkpointRoutes(
  forMembers: ForMembers,
  database: Database,
  { projects, pictures, sockets, space, changeProject }: VersionServices,
) {
  const columns = `roomCheckpoints.id, name, ${authorColumns}, roomCheckpoints.createdAt, roomCheckpoints.revision, isAutomatic`;
  const source = 'roomCheckpoints LEFT JOIN users ON users.id = authorId WHERE roomId = ?';
  const list = database.prepare<[string], Row>(`SELECT ${columns} FROM ${source} ORDER BY roomCheckpoints.rowid DESC`);
  const find = database.prepare<[string, string], Row & { project: PackedJson<AnimationProject> }>(
    `SELECT ${columns}, project FROM ${source} AND roomCheckpoints.id = ?`,
  );
  const add = database.prepare(`
    INSERT INTO roomCheckpoints (id, roomId, name, authorId, createdAt, revision, pictures, project)
    VALUES (@id, @roomId, @name, @authorId, @createdAt, @revision, @pictures, @project)`);
  const remove = database.prepare<[string, string], { authorId: string; bytes: number }>(
    'DELETE FROM roomCheckpoints WHERE roomId = ? AND id = ? RETURNING authorId, length(project) AS bytes',
  );

  function checkpointAt(roomId: string, id: string) {
    const found = find.get(roomId, id);
    if (!found) throw new Refusal(404, 'Контрольная версия не найдена. Обновите список.');
    const { project, ...row } = found;
    return { project, record: withAuthor(row) };
  }

  return [
    forMembers('viewer', 'GET /checkpoints', {}, ({ roomId }) => ({ checkpoints: list.all(roomId).map(withAuthor) })),
    forMembers(
      'editor',
      'POST /checkpoints',
      { body: newCheckpoint },
      async ({ roomId, user, role, body: { name } }) => {
        const { revision, project, hashes } = projects.encoded(roomId);
        const createdAt = new Date().toISOString();
        const packed = await packText(JSON.stringify(project));
        // Only now: others may have kept states meanwhile.
        if (list.all(roomId).filter(({ isAutomatic }) => !isAutomatic).length >= mostCheckpoints)
          throw new Refusal(400, 'В проекте может быть до 100 контрольных версий. Удалите ненужные.');
        const record = { id: randomUUID(), roomId, name, authorId: user.id, createdAt, revision };
        space.keep(roomId, record.id, packed.length, role === 'owner' ? undefined : hashes);
        add.run({ ...record, pictures: JSON.stringify(hashes), project: packed });
        sockets.tellChange(roomId);
      },
    ),
    forMembers('viewer', 'GET /checkpoints/:id', {}, ({ roomId, id }) => {
      const { record, project } = checkpointAt(roomId, id);
      return jsonWith(record, 'project', project);
    }),
    forMembers('owner', 'DELETE /checkpoints/:id', {}, ({ roomId, id }) => {
      const removed = remove.get(roomId, id);
      if (removed) space.forget(id, removed.authorId, removed.bytes);
      sockets.tellChange(roomId);
    }),
    forMembers('owner', 'POST /checkpoints/:id/restore', { body: restoring }, ({ roomId, user, id }) => {
      const { project } = checkpointAt(roomId, id);
      const label = 'Восстановление контрольной версии';
      const keptAs = 'До восстановления версии';
      return changeProject({ roomId, userId: user.id, label, keptAs, isAlwaysKept: true }, () =>
        pictures.withPictures(roomId, JSON.parse(unpackText(project))),
      );
    }),
  ];
}

const newCheckpoint = z.object({ name: z.string().trim().min(1).max(120) });

/** Pages tell at which revision they have looked at it. Others may have gone on since: that is kept, and one step leads back to it. */
const restoring = z.object({ expectedRevision: z.int().min(0) });
