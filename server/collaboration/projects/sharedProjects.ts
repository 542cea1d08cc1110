import { randomUUID } from 'node:crypto';
import type { AnimationProject, Composition, Layer } from '#animation/document';
import { applyChanges, type CollaborationOperation, validateOperation } from '#collaboration/document';
import { packText, packTextSync, unpackText } from '../../answers/packedText';
import type { Database } from '../../database/openDatabase';
import type { PictureStore } from '../pictures/pictureStore';
import { OpenProjects, type SharedProject } from './OpenProjects';

export type { SharedProject };

/** An operation that was accepted, with references in place of pictures, and the revision that it made. */
export interface Receipt {
  operation: CollaborationOperation;
  revision: number;
  /** It had been accepted before. */
  isKnown: boolean;
}

export interface SharedProjects {
  create(ownerId: string, project: AnimationProject): string;
  read(roomId: string): SharedProject;
  /** The project with references in place of its pictures, and their hashes. */
  encoded(roomId: string): { revision: number; project: AnimationProject; hashes: string[] };
  /** Makes the next revision, or gives the receipt of an operation that is known. Throws what doesn't fit; nothing changes then. */
  apply(roomId: string, authorId: string, operation: unknown): Receipt;
  /** Makes the next revision of a project that is too different for an operation. */
  replace(roomId: string, authorId: string, label: string, project: AnimationProject): void;
  /** Which of the operations were accepted. */
  knownOperations(roomId: string, ids: readonly string[]): string[];
}

/** Operations, and letters of their changes, after which the whole project is written anew. */
const longestLog = 100;
const largestLog = 2_000_000;

/**
 * The shared projects. The disk has a snapshot of each and all operations since, so that a small change of a large project
 * stays a small write. An operation counts once it is there; only then does anybody hear of it.
 */
export function createSharedProjects(database: Database, pictures: PictureStore): SharedProjects {
  const addRoom = database.prepare('INSERT INTO rooms (id, ownerId, title, updatedAt) VALUES (?, ?, ?, ?)');
  const addOwner = database.prepare(`INSERT INTO roomMembers (roomId, userId, role) VALUES (?, ?, 'owner')`);
  const writeSnapshot = database.prepare('REPLACE INTO roomSnapshots (roomId, revision, project) VALUES (?, ?, ?)');
  const findSnapshot = database.prepare<[string], { revision: number; project: Buffer }>(
    'SELECT revision, project FROM roomSnapshots WHERE roomId = ?',
  );
  const listChanges = database
    .prepare<[string, number], string>(
      'SELECT changes FROM roomOperations WHERE roomId = ? AND revision > ? ORDER BY revision',
    )
    .pluck();
  const measureLog = database.prepare<[string, number], { length: number; size: number }>(
    'SELECT count(*) AS length, total(length(changes)) AS size FROM roomOperations WHERE roomId = ? AND revision > ?',
  );
  const emptyLog = database.prepare(
    'UPDATE roomOperations SET changes = NULL WHERE roomId = ? AND revision > ? AND revision <= ?',
  );
  const findOperation = database
    .prepare<[string, string], number>('SELECT revision FROM roomOperations WHERE roomId = ? AND id = ?')
    .pluck();
  const addOperation = database.prepare(`
    INSERT INTO roomOperations (roomId, revision, id, authorId, createdAt, label, undoOf, changes)
    VALUES (@roomId, @revision, @id, @authorId, @createdAt, @label, @undoOf, @changes)`);
  const raiseRevision = database.prepare('UPDATE rooms SET revision = ?, title = ?, updatedAt = ? WHERE id = ?');
  const setUndone = database
    .prepare<[number, string, string], string | null>(
      'UPDATE roomOperations SET isUndone = ? WHERE roomId = ? AND id = ? RETURNING undoOf',
    )
    .pluck();

  const open = new OpenProjects();
  /** Rooms whose snapshot is being packed. */
  const packing = new Set<string>();

  function read(roomId: string): SharedProject {
    const known = open.get(roomId);
    if (known) return known;
    const snapshot = findSnapshot.get(roomId);
    if (!snapshot) throw new Error(`There is no shared project ${roomId}.`);
    const text = unpackText(snapshot.project);
    const log = listChanges.all(roomId, snapshot.revision);
    const project = log.reduce<AnimationProject>(
      (before, changes) => applyChanges(before, pictures.withPictures(roomId, JSON.parse(changes))),
      pictures.withPictures(roomId, JSON.parse(text)),
    );
    const shared = { revision: snapshot.revision + log.length, project, size: text.length + picturesSize(project) };
    open.set(roomId, shared);
    return shared;
  }

  function encoded(roomId: string) {
    const { revision, project } = read(roomId);
    return { revision, ...projectWithReferences(roomId, project) };
  }

  /** Layers that stay the same are looked through once. */
  const encodedLayers = new WeakMap<Layer, { document: Layer; hashes: string[] }>();

  function projectWithReferences(roomId: string, project: AnimationProject) {
    const hashes = new Set<string>();
    function layersOf({ layers }: Pick<Composition, 'layers'>): readonly Layer[] {
      return layers.map((layer) => {
        const encoded = encodedLayers.get(layer) ?? pictures.withReferences(roomId, layer);
        encodedLayers.set(layer, encoded);
        for (const hash of encoded.hashes) hashes.add(hash);
        return encoded.document;
      });
    }
    const compositions = project.compositions?.map((each) => ({ ...each, layers: layersOf(each) }));
    const document = { ...project, layers: layersOf(project), ...(compositions && { compositions }) };
    return { project: document, hashes: [...hashes] };
  }

  /** Writes down an operation and the revision that it makes, within a transaction. */
  function accept(
    roomId: string,
    authorId: string,
    { id, label, undoOf = null }: { id: string; label: string; undoOf?: string | null },
    changes: string | null,
    { revision, project }: SharedProject,
  ): void {
    const createdAt = new Date().toISOString();
    addOperation.run({ roomId, revision, id, authorId, createdAt, label, undoOf, changes });
    raiseRevision.run(revision, project.title, createdAt, roomId);
    // Whoever takes back an undoing does the first thing again.
    let undone = undoOf;
    for (let isUndone = 1; undone; isUndone = 1 - isUndone) undone = setUndone.get(isUndone, roomId, undone) ?? null;
  }

  /** Writes the whole project, packed beside other work, so that the log stays short. */
  async function shortenLog(roomId: string): Promise<void> {
    const since = findSnapshot.get(roomId)?.revision ?? 0;
    const { length = 0, size = 0 } = measureLog.get(roomId, since) ?? {};
    if (packing.has(roomId) || (length < longestLog && size < largestLog)) return;
    packing.add(roomId);
    try {
      const { revision, project, hashes } = encoded(roomId);
      const packed = await packText(JSON.stringify(project));
      if (!database.open) return;
      database
        .transaction(() => {
          const current = findSnapshot.get(roomId)?.revision;
          // Meanwhile the room may be gone, or another way may have written a later state.
          if (current !== since) return;
          writeSnapshot.run(roomId, revision, packed);
          emptyLog.run(roomId, since, revision);
          pictures.dropUnused(roomId, hashes);
        })
        .immediate();
    } catch (failure) {
      console.warn('A shared project’s log stays long for now:', failure);
    } finally {
      packing.delete(roomId);
    }
  }

  return {
    create: database.transaction((ownerId: string, project: AnimationProject) => {
      const id = randomUUID();
      addRoom.run(id, ownerId, project.title, new Date().toISOString());
      addOwner.run(id, ownerId);
      const text = JSON.stringify(projectWithReferences(id, project).project);
      writeSnapshot.run(id, 0, packTextSync(text));
      return id;
    }).immediate,
    read,
    encoded,
    apply(roomId, authorId, sent) {
      const operation = validateOperation(sent);
      const known = findOperation.get(roomId, operation.id);
      if (known !== undefined) return { operation, revision: known, isKnown: true };
      const before = read(roomId);
      const changes = pictures.withPictures(roomId, operation.changes);
      const project = applyChanges(before.project, changes);
      const revision = before.revision + 1;
      const receipt = database
        .transaction(() => {
          const { document } = pictures.withReferences(roomId, operation);
          const text = JSON.stringify(document.changes);
          const next = { revision, project, size: before.size + text.length };
          accept(roomId, authorId, operation, text, next);
          return { operation: document, next };
        })
        .immediate();
      open.set(roomId, receipt.next);
      shortenLog(roomId);
      return { operation: receipt.operation, revision, isKnown: false };
    },
    replace(roomId, authorId, label, project) {
      const before = read(roomId);
      const next = { revision: before.revision + 1, project, size: before.size };
      database
        .transaction(() => {
          accept(roomId, authorId, { id: randomUUID(), label }, null, next);
          const text = JSON.stringify(projectWithReferences(roomId, project).project);
          const since = findSnapshot.get(roomId)?.revision ?? 0;
          writeSnapshot.run(roomId, next.revision, packTextSync(text));
          emptyLog.run(roomId, since, next.revision);
        })
        .immediate();
      open.set(roomId, next);
    },
    knownOperations: (roomId, ids) => ids.filter((id) => findOperation.get(roomId, id) !== undefined),
  };
}

/** Letters of the pictures that lie within the project. */
function picturesSize({ layers, compositions = [] }: AnimationProject): number {
  const all = [layers, ...compositions.map((composition) => composition.layers)].flat();
  return all.reduce((sum, { image }) => sum + (image?.source.length ?? 0), 0);
}
