/*
 * Lets members of a shared project keep a layer under a name, look at it, edit it, delete it and
 * put it back into the project. One variant is read through `variantAt`, and `ownVariantAt` adds
 * the check of who may change it. Layers lie packed in the table, with references in place of
 * their pictures, so a layer gets its pictures back before it is checked or applied. Saving,
 * editing and deleting also report the packed size to `space`, and tell the room's sockets once
 * the row is written.
 */
import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import { type AnimationProject, animatableProperties, type Layer, longestDuration } from '#animation/document';
import { compositionAt, type VariantScope, variantInPlace } from '#collaboration/document';
import type { RoomRole } from '#collaboration/session';
import { jsonWith } from '../../answers/JsonPieces';
import { type PackedJson, packTextSync, unpackText } from '../../answers/packedText';
import { Refusal } from '../../answers/Refusal';
import type { Database } from '../../database/openDatabase';
import { type AuthorRow, authorColumns, withAuthor } from '../members/authors';
import type { ForMembers } from '../members/forMembers';
import { checkedProject } from '../projects/checkedProject';
import type { VersionServices } from './VersionServices';

interface Row extends AuthorRow {
  id: string;
  name: string;
  createdAt: string;
  /** A `VariantScope` as JSON. */
  scope: string;
}

/**
 * Counts for the whole room, whoever the authors are. The refusal in `POST /variants` spells the
 * number out, so both change together.
 */
const mostVariants = 200;

/** Other versions of a layer, or of one of its properties, which people keep beside the shared project. */
export function variantRoutes(
  forMembers: ForMembers,
  database: Database,
  { projects, pictures, sockets, space, changeProject }: VersionServices,
) {
  const columns = `roomVariants.id, name, ${authorColumns}, roomVariants.createdAt, scope`;
  // Ends within an open WHERE, so that `find` can add its own condition after the room. The left
  // join keeps variants whose author has no row in `users`.
  const source = 'roomVariants LEFT JOIN users ON users.id = authorId WHERE roomId = ?';
  const list = database.prepare<[string], Row>(`SELECT ${columns} FROM ${source} ORDER BY roomVariants.rowid DESC`);
  const find = database.prepare<[string, string], Row & { version: number; savedLayer: PackedJson<Layer> }>(
    `SELECT ${columns}, version, savedLayer FROM ${source} AND roomVariants.id = ?`,
  );
  const add = database.prepare(`
    INSERT INTO roomVariants (id, roomId, name, authorId, createdAt, scope, pictures, savedLayer)
    VALUES (@id, @roomId, @name, @authorId, @createdAt, @scope, @pictures, @savedLayer)`);
  // The growing version is what `expectedVersion` and `expectedVariantVersion` are compared with,
  // so a write that left it alone would go unnoticed by others.
  const update = database.prepare(
    'UPDATE roomVariants SET savedLayer = ?, pictures = ?, version = version + 1 WHERE id = ?',
  );
  const remove = database.prepare('DELETE FROM roomVariants WHERE id = ?');

  // Looks for room and id together: an id from another room is answered like one that doesn't
  // exist. The packed layer stays out of `record`, which goes out as JSON.
  function variantAt(roomId: string, id: string) {
    const found = find.get(roomId, id);
    if (!found) throw new Refusal(404, 'Вариант не найден. Обновите список.');
    const { savedLayer, authorId } = found;
    const scope: VariantScope = JSON.parse(found.scope);
    const { savedLayer: _, ...record } = withAuthor(found);
    return { savedLayer, authorId, scope, record: { ...record, scope } };
  }

  /** The variant for whoever may change it. */
  function ownVariantAt(roomId: string, id: string, userId: string, role: RoomRole) {
    const variant = variantAt(roomId, id);
    // The owner passes for every variant, an editor only for their own.
    if (role !== 'owner' && variant.authorId !== userId)
      throw new Refusal(403, 'Изменить вариант может только его автор или владелец проекта.');
    return variant;
  }

  function packedLayer(roomId: string, layer: Layer) {
    const { document, hashes } = pictures.withReferences(roomId, layer);
    return { savedLayer: packTextSync(JSON.stringify(document)), pictures: JSON.stringify(hashes) };
  }

  return [
    forMembers('viewer', 'GET /variants', {}, ({ roomId }) => ({
      variants: list.all(roomId).map((row) => ({ ...withAuthor(row), scope: JSON.parse(row.scope) })),
    })),
    forMembers('editor', 'POST /variants', { body: newVariant }, ({ roomId, user, role, body: { name, scope } }) => {
      // With 199 stored one more fits, with 200 none.
      if (list.all(roomId).length >= mostVariants)
        throw new Refusal(400, 'В проекте может быть до 200 вариантов. Удалите ненужные.');
      // The request names only a place; the layer itself comes from the project as the server has
      // it now. It is saved whole, even where the scope is about a single property.
      const composition = compositionAt(projects.read(roomId).project, scope.compositionId);
      const layer = composition?.layers.find(({ id }) => id === scope.layerId);
      if (!layer) throw new Refusal(409, 'Слой уже удалён. Выберите другой.');
      const record = { id: randomUUID(), roomId, name, authorId: user.id, createdAt: new Date().toISOString() };
      const packed = packedLayer(roomId, layer);
      const hashes = role === 'owner' ? undefined : projects.encoded(roomId).hashes;
      // Comes before the insert, so that a failure here leaves no row behind.
      space.keep(roomId, record.id, packed.savedLayer.length, hashes);
      add.run({ ...record, scope: JSON.stringify(scope), ...packed });
      sockets.tellChange(roomId);
    }),
    forMembers('viewer', 'GET /variants/:id', {}, ({ roomId, id }) => {
      const { record, savedLayer } = variantAt(roomId, id);
      return jsonWith(record, 'savedLayer', savedLayer);
    }),
    forMembers('editor', 'PUT /variants/:id', { body: edit, isLarge: true }, ({ roomId, user, role, id, body }) => {
      const { scope, savedLayer, record } = ownVariantAt(roomId, id, user.id, role);
      // If two people open version 3 and one saves, the row is at 4; the other still sends 3 and
      // is refused instead of overwriting that work.
      if (record.version !== body.expectedVersion) throw new Refusal(409, 'Вариант уже изменён. Откройте его ещё раз.');
      const layer = checkedLayer(projects.read(roomId).project, scope, pictures.withPictures(roomId, body.savedLayer));
      const packed = packedLayer(roomId, layer);
      // Only the difference counts, since the new bytes replace the old: from 9000 to 12000 it is
      // 3000, the other way round −3000.
      space.makeSpace(roomId, packed.savedLayer.length - savedLayer.length);
      update.run(packed.savedLayer, packed.pictures, id);
      sockets.tellChange(roomId);
    }),
    forMembers('editor', 'DELETE /variants/:id', {}, ({ roomId, user, role, id }) => {
      const { savedLayer, authorId } = ownVariantAt(roomId, id, user.id, role);
      remove.run(id);
      // The size goes back to the variant's author, who need not be the one deleting: the owner
      // may remove anybody's.
      space.forget(id, authorId, savedLayer.length);
      sockets.tellChange(roomId);
    }),
    forMembers('editor', 'POST /variants/:id/apply', { body: applying }, ({ roomId, user, id, body }) => {
      // Not `ownVariantAt`: applying leaves the variant as it is, so every editor may do it with
      // anybody's.
      const { savedLayer, scope, record } = variantAt(roomId, id);
      if (record.version !== body.expectedVariantVersion)
        throw new Refusal(409, 'Вариант уже изменён. Откройте его ещё раз.');
      const layer: Layer = pictures.withPictures(roomId, JSON.parse(unpackText(savedLayer)));
      const [label, keptAs] = ['Применение варианта', 'До применения варианта'];
      return changeProject({ roomId, userId: user.id, label, keptAs }, (project) => {
        const inPlace = variantInPlace(project, scope, layer);
        // Thrown from within the change, so no project is returned to `changeProject`.
        if (!inPlace) throw new Refusal(409, 'Слой удалён. Вариант сохранён в истории.');
        return inPlace;
      });
    }),
  ];
}

/** The layer as it fits into the composition that it is for, alone there. That may have become shorter since the layer was taken from it. */
function checkedLayer(project: AnimationProject, scope: VariantScope, layer: unknown): Layer {
  // Where the composition was deleted meanwhile, the main one stands in, so that its variants can
  // still be edited.
  const home = compositionAt(project, scope.compositionId) ?? project;
  // With the longest duration, a layer that runs to 8 seconds still fits after its composition was
  // cut to 4.
  const [checked] = checkedProject({ ...home, duration: longestDuration, layers: [layer] }).layers;
  // The stored scope doesn't change with an edit, so the layer has to keep the id that it names.
  if (checked.id !== scope.layerId) throw new Refusal(400, 'Вариант хранит другой слой.');
  return checked;
}

/**
 * Trimmed before it is measured, so a name of nothing but spaces is refused.
 */
const name = z.string().trim().min(1).max(120);

const scope = z.object({
  compositionId: z.string().max(100).nullish(),
  layerId: z.string().max(100),
  property: z.enum(animatableProperties).optional(),
});

const newVariant = z.object({ name, scope });

/**
 * The layer passes unchecked here; `checkedLayer` judges it, once its pictures are back.
 */
const edit = z.object({ savedLayer: z.unknown(), expectedVersion: z.int() });

/** The variant must be the one that was looked at; the project may have gone on since. */
const applying = z.object({ expectedRevision: z.int().min(0), expectedVariantVersion: z.int() });
