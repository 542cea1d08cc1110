import { randomUUID } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import { type AnimationProject, listAllLayers } from '#animation/document';
import {
  applyChanges,
  CollaborationConflict,
  type CollaborationOperation,
  reapplyChanges,
  rememberedOperations,
  validateOperation,
} from '#collaboration/document';
import type { Database } from '../../database/openDatabase';
import type { PictureStore } from '../pictures/pictureStore';
import { createProjectEncoder } from './encodeProject';
import { OpenProjects, type SharedProject } from './OpenProjects';
import { createProjectLog, lostLabel } from './projectLog';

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
  /** The project with references in place of its pictures, and their hashes; as it was in `state`, if that is given. */
  encoded(roomId: string, state?: SharedProject): { revision: number; project: AnimationProject; hashes: string[] };
  /** Makes the next revision, or gives the receipt of an operation that is known. Throws what doesn't fit; nothing changes then. */
  apply(roomId: string, authorId: string, operation: unknown): Receipt;
  /**
   * Takes back what the data lack since they came from a backup: one operation that does all that `lostIds`, the oldest first, and the last one did.
   * Refuses where anybody has gone on from the backup.
   */
  takeBack(roomId: string, authorId: string, operation: unknown, lostIds: readonly string[]): Receipt;
  /** Makes the next revision of a project that is too different for an operation. */
  replace(roomId: string, authorId: string, label: string, project: AnimationProject): void;
  /** The id of the operation that made the revision. */
  operationAt(roomId: string, revision: number): string | undefined;
  /** The ids of the operations before a revision, the oldest first, as far back as pages remember them. */
  operationsBefore(roomId: string, revision: number): string[];
  /** Which of the operations were accepted. */
  knownOperations(roomId: string, ids: readonly string[]): string[];
}

/** The shared projects. A change counts once the disk has it; only then does anybody hear of it. */
export function createSharedProjects(database: Database, pictures: PictureStore): SharedProjects {
  const addRoom = database.prepare(
    'INSERT INTO rooms (id, ownerId, title, updatedAt, projectId) VALUES (?, ?, ?, ?, ?)',
  );
  const addOwner = database.prepare(`INSERT INTO roomMembers (roomId, userId, role) VALUES (?, ?, 'owner')`);
  const noteOrigin = database.prepare('UPDATE rooms SET projectId = ? WHERE id = ? AND projectId IS NULL');
  const log = createProjectLog(database);
  const encode = createProjectEncoder(pictures);
  const open = new OpenProjects();
  /** How many lost operations each room has got back since the server started. */
  const takenBack = new Map<string, number>();
  /** Rooms whose snapshot is on its way. */
  const shortening = new Set<string>();

  function read(roomId: string): SharedProject {
    const known = open.get(roomId);
    if (known) return known;
    const { revision, project: snapshot, length, changes } = log.read(roomId);
    const project = changes.reduce(
      (before, each) => applyChanges(before, pictures.withPictures(roomId, each)),
      pictures.withPictures(roomId, snapshot),
    );
    const shared = { revision: revision + changes.length, project, size: length + picturesSize(project) };
    open.set(roomId, shared);
    noteOrigin.run(project.id, roomId);
    return shared;
  }

  function encoded(roomId: string, { revision, project } = read(roomId)) {
    return { revision, ...encode(roomId, project) };
  }

  /** Keeps the log short enough to be read quickly after a restart. */
  async function shortenLog(roomId: string): Promise<void> {
    if (shortening.has(roomId) || !log.isLong(roomId)) return;
    shortening.add(roomId);
    try {
      await wait(gatheringMs, undefined, { ref: false });
      if (!database.open) return;
      const { revision, project, hashes } = encoded(roomId);
      await log.shorten(roomId, revision, project, () => pictures.dropUnused(roomId, hashes));
    } catch (failure) {
      console.warn('A shared project’s log stays long for now:', failure);
    } finally {
      shortening.delete(roomId);
    }
  }

  function apply(roomId: string, authorId: string, sent: unknown, lostIds: readonly string[] = []): Receipt {
    const operation = validateOperation(sent);
    const known = log.find(roomId, operation.id);
    if (known !== undefined) return { operation, revision: known, isKnown: true };
    const before = read(roomId);
    const applyTo = operation.baseRevision < before.revision ? reapplyChanges : applyChanges;
    const project = applyTo(before.project, pictures.withPictures(roomId, operation.changes));
    const revision = before.revision + lostIds.length + 1;
    const write = database.transaction(() => {
      for (const [k, id] of lostIds.entries())
        log.add(
          roomId,
          { id, authorId, revision: before.revision + k + 1, label: lostLabel, changes: [] },
          project.title,
        );
      const { document } = pictures.withReferences(roomId, operation);
      return { document, length: log.add(roomId, { ...document, authorId, revision }, project.title) };
    });
    const { document, length } = write.immediate();
    open.set(roomId, { revision, project, size: before.size + length });
    shortenLog(roomId);
    return { operation: document, revision, isKnown: false };
  }

  return {
    create(ownerId, project) {
      const id = randomUUID();
      database
        .transaction(() => {
          addRoom.run(id, ownerId, project.title, new Date().toISOString(), project.id);
          addOwner.run(id, ownerId);
          log.writeSnapshot(id, 0, encode(id, project).project);
        })
        .immediate();
      // It isn't kept open: as it is read from the disk it takes a quarter of the memory.
      return id;
    },
    read,
    encoded,
    apply: (roomId, authorId, operation) => apply(roomId, authorId, operation),
    takeBack(roomId, authorId, operation, lostIds) {
      const count = (takenBack.get(roomId) ?? 0) + lostIds.length;
      if (Object(operation).baseRevision !== read(roomId).revision || count > mostTakenBack)
        throw new CollaborationConflict();
      const receipt = apply(roomId, authorId, operation, lostIds);
      if (!receipt.isKnown) takenBack.set(roomId, count);
      return receipt;
    },
    replace(roomId, authorId, label, project) {
      const revision = read(roomId).revision + 1;
      database
        .transaction(() => {
          log.add(roomId, { id: randomUUID(), authorId, revision, label }, project.title);
          log.writeSnapshot(roomId, revision, encode(roomId, project).project);
        })
        .immediate();
      open.forget(roomId); // as with new ones
    },
    operationAt: log.operationAt,
    operationsBefore: log.operationsBefore,
    knownOperations: (roomId, ids) => ids.filter((id) => log.find(roomId, id) !== undefined),
  };
}

/** Hundreds of small edits can come within a moment, and a snapshot of a large project takes as long as fifty of them. */
const gatheringMs = 250;

/**
 * Data come back from a backup only between two starts of the server. From then on each member may know a little more than the last one, but
 * who goes on naming lost operations makes them up.
 */
const mostTakenBack = 5 * rememberedOperations;

/** Letters of the pictures that lie within the project. */
function picturesSize(project: AnimationProject): number {
  return listAllLayers(project).reduce((sum, { image }) => sum + (image?.source.length ?? 0), 0);
}
