import type { AnimationProject } from '#animation/document';
import { giveBackDisk, takeDisk } from '../answers/currentVisit';
import { JsonPieces, jsonWith } from '../answers/JsonPieces';
import { checksumOf, isChecksum, type PackedJson, packText, unpack, unpackText } from '../answers/packedText';
import { Refusal } from '../answers/Refusal';
import type { Database } from '../database/openDatabase';
import { createForgetting } from '../sync/createForgetting';
import { otherVersion, type Uploaded, versionedItems } from '../sync/versionedItems';

/** Every user's animation projects. Ids count within one user's projects only. */
export interface ProjectShelf {
  /**
   * The user's projects, read one by one. Those of which `known` names this very version come without `project`.
   * `unsent` has checksums of what the user's device seems to have alone.
   */
  all(
    userId: string,
    known?: Record<string, number>,
    unsent?: Record<string, string>,
  ): Iterable<JsonPieces<ListedProject | WholeProject>>;
  /** The same without any content, which `entry` gives. */
  list(userId: string): (ListedProject & { byteLength: number })[];
  /** The projects of `known` that were never here in that version or a later one: the data came back from a backup that is older. */
  unknown(userId: string, known: Record<string, number>): string[];
  /** Those that never were here in that very state either: another version may have had its number since the data came back. */
  unknownStates(userId: string, known: Record<string, KnownState>): string[];
  /** One of them, for a device that knows the version `known` and holds what has the checksum `held`. */
  entry(userId: string, id: string, known?: number, held?: string): JsonPieces<WholeProject> | undefined;
  /** The project's JSON text. */
  read(userId: string, id: string): string | undefined;
  /** The same of a version from which a device has gone on. Refuses when that isn't the present one. */
  readBase(userId: string, id: string, base: number | undefined): Buffer;
  /**
   * `baseChecksum` is that of the version `base`, which another one may have replaced under its number since the data came back from a backup.
   * `lostVersions` are the checksums of those that were here since then and that the backup lacked.
   */
  upload(
    userId: string,
    id: string,
    json: string | Buffer,
    base?: number,
    baseChecksum?: string,
    lostVersions?: readonly string[],
  ): Promise<Uploaded & { checksum: string }>;
  /** Whether the user has a project of this id: one of their own, or a copy that they were given and never changed. */
  kindOf(userId: string, id: string): 'own' | 'given' | undefined;
  /** Puts the packed copy of a shared project that has ended for these users among their own ones, in the place of what is there. It is stored once. */
  give(userIds: readonly string[], id: string, packed: Buffer, roomId: string): void;
  remove(userId: string, id: string, base?: number, baseChecksum?: string): void;
}

/** Each project, and for a copy that several got what lies there for all of them. */
const storedProjects = 'projects LEFT JOIN givenProjects AS given ON given.id = givenId';
const storedLength = 'coalesce(length(given.project), length(projects.project))';
// The end of a project, which is its checksum too, can only be read with all that lies before it.
const storedChecksum = `coalesce(
  (SELECT checksum FROM projectVersions AS known
    WHERE known.userId = projects.userId AND known.id = projects.id AND known.version = projects.version),
  lower(hex(substr(coalesce(given.project, projects.project), -8))))`;

/** Bytes of all projects of one user, as they lie on the disk: thousands of them, unless they are full of pictures. */
const largestShelf = 1024 * 1024 * 1024;

interface ListedProject {
  id: string;
  version: number;
  checksum: string;
  /** What the earlier version was that the device knows. */
  knownChecksum?: string;
  /** Those between that one and this. */
  earlierVersions?: string[];
  /** What the device holds was here since then, or before the data came back from a backup, and this version comes from it. */
  hadUnsent?: true;
  /** The server left it there when a shared project ended, and nobody has changed it since. */
  wasShared?: true;
}

/** A version that a device has from here, with its checksum. */
export interface KnownState {
  version: number;
  checksum: string;
}

interface WholeProject extends ListedProject {
  project: AnimationProject;
}

/** Months of work on one project. */
const rememberedVersions = 10_000;

/** Days of work on it: as many as a device is told of, and as it can bring back. */
const mostListedVersions = 1000;

/** What the studio must find in each project, or it refuses the whole list. The rest is the user's own affair until it is published. */
export type StoredProject = Pick<AnimationProject, 'id' | 'title' | 'updatedAt'> & { layers: readonly unknown[] };

export function createProjectShelf(database: Database, mostBytes = largestShelf): ProjectShelf {
  const items = versionedItems(database, 'projects');
  const list = database.prepare<[string], { id: string; version: number; checksum: string; byteLength: number }>(`
    SELECT projects.id, version, ${storedLength} AS byteLength, ${storedChecksum} AS checksum
    FROM ${storedProjects} WHERE userId = ? ORDER BY projects.rowid`);
  const find = database.prepare<
    [string, string],
    { version: number; project: PackedJson<AnimationProject>; wasShared: 0 | 1 }
  >(`
    SELECT version, coalesce(given.project, projects.project) AS project, wasShared
    FROM ${storedProjects} WHERE userId = ? AND projects.id = ?`);
  const readChecksum = database
    .prepare<[string, string], string>(
      `SELECT ${storedChecksum} FROM ${storedProjects} WHERE userId = ? AND projects.id = ?`,
    )
    .pluck();
  const findKind = database
    .prepare<[string, string], 'own' | 'given'>(
      `SELECT iif(wasShared, 'given', 'own') FROM projects WHERE userId = ? AND id = ?`,
    )
    .pluck();
  const readVersion = database
    .prepare<[string, string], number>('SELECT version FROM projects WHERE userId = ? AND id = ?')
    .pluck();
  const write = database.prepare('REPLACE INTO projects (userId, id, version, project) VALUES (?, ?, ?, ?)');
  const writeGiven = database.prepare(`
    REPLACE INTO projects (userId, id, version, project, wasShared, givenId) VALUES (?, ?, ?, x'', 1, ?)`);
  // What is replaced isn't deleted in the eyes of the database, which wouldn't forget a copy then that nobody has any more.
  const dropGiven = database.prepare('DELETE FROM projects WHERE userId = ? AND id = ? AND givenId IS NOT NULL');
  const addGiven = database
    .prepare<[Buffer, string], number>(`
      INSERT INTO givenProjects (ownerId, project) SELECT ownerId, ? FROM rooms WHERE id = ? RETURNING id`)
    .pluck();
  const findChecksum = database
    .prepare<[string, string, number | undefined], string>(
      'SELECT checksum FROM projectVersions WHERE userId = ? AND id = ? AND version = ?',
    )
    .pluck();
  const remembers = database
    .prepare<[string, string, number], 1>(
      'SELECT 1 FROM projectVersions WHERE userId = ? AND id = ? AND version >= ? LIMIT 1',
    )
    .pluck();
  const hadSince = database
    .prepare<[string, string, string | undefined, number, number], 1>(
      'SELECT 1 FROM projectVersions WHERE userId = ? AND id = ? AND checksum = ? AND version > ? AND version <= ? LIMIT 1',
    )
    .pluck();
  const wasLost = database
    .prepare<[string, string, string | undefined], 1>(
      'SELECT 1 FROM lostVersions WHERE userId = ? AND id = ? AND checksum = ?',
    )
    .pluck();
  const wasHere = database
    .prepare<[string, string, string], 1>(
      'SELECT 1 FROM projectVersions WHERE userId = ? AND id = ? AND checksum = ? LIMIT 1',
    )
    .pluck();
  const noteLost = database.prepare('REPLACE INTO lostVersions VALUES (?, ?, ?, ?, unixepoch())');
  const forgetLost = database.prepare('DELETE FROM lostVersions WHERE userId = ? AND id = ? AND version <= ?');
  const listVersions = database
    .prepare<[string, string, number, number], string>(`
      SELECT checksum FROM projectVersions WHERE userId = ? AND id = ? AND version > ? AND version < ?
      ORDER BY version DESC LIMIT ${mostListedVersions}`)
    .pluck();
  const noteChecksum = database.prepare('REPLACE INTO projectVersions VALUES (?, ?, ?, ?, unixepoch())');
  const measure = database
    .prepare<[string, string], number>(
      `SELECT ${storedLength} FROM ${storedProjects} WHERE userId = ? AND projects.id = ?`,
    )
    .pluck();
  const measureOwn = database
    .prepare<[string, string], number>('SELECT length(project) FROM projects WHERE userId = ? AND id = ?')
    .pluck();
  const measureAll = database
    .prepare<[string], number>('SELECT total(length(project)) FROM projects WHERE userId = ?')
    .pluck();
  const forgetChecksums = database.prepare('DELETE FROM projectVersions WHERE userId = ? AND id = ? AND version <= ?');

  const forgetOldest = createForgetting(database, 'projectVersions', 'lostVersions');

  function entry(userId: string, id: string, knownVersion = 0, held?: string, more?: { withVersions: boolean }) {
    const found = find.get(userId, id);
    if (!found) return;
    const knownChecksum = findChecksum.get(userId, id, knownVersion);
    const { version, project, wasShared } = found;
    const hadUnsent = hadSince.get(userId, id, held, knownVersion, version) ?? wasLost.get(userId, id, held);
    const earlierVersions = more?.withVersions ? listVersions.all(userId, id, knownVersion, version).reverse() : [];
    const listed: ListedProject = {
      id,
      version,
      checksum: checksumOf(project),
      ...(knownChecksum !== undefined && { knownChecksum }),
      ...(earlierVersions.length > 0 && { earlierVersions }),
      ...(hadUnsent && { hadUnsent: true }),
      ...(wasShared && { wasShared: true }),
    };
    return jsonWith(listed, 'project', project);
  }

  /** Whoever has no place left can still make a project smaller. */
  function checkSpace(userId: string, id: string, size: number): void {
    const more = size - (measure.get(userId, id) ?? 0);
    if (more > 0 && Number(measureAll.get(userId)) + more > mostBytes)
      throw new Refusal(
        507,
        'Проекты аккаунта заняли всё место на сервере. Удалите ненужные; до тех пор новое остаётся на этом устройстве.',
      );
  }

  function store(userId: string, id: string, version: number, packed: Buffer, givenId?: number): void {
    dropGiven.run(userId, id);
    if (givenId === undefined) write.run(userId, id, version, packed);
    else writeGiven.run(userId, id, version, givenId);
    noteChecksum.run(userId, id, version, checksumOf(packed));
    forgetChecksums.run(userId, id, version - rememberedVersions);
    forgetOldest(userId);
  }

  function checkSame(userId: string, id: string, checksum: string | undefined): void {
    const present = checksum && readChecksum.get(userId, id);
    if (present && present !== checksum) throw otherVersion();
  }

  function isUnknown(userId: string, id: string, { version, checksum }: KnownState): boolean {
    if (wasHere.get(userId, id, checksum) ?? wasLost.get(userId, id, checksum)) return false;
    // Of a version that isn't remembered any more only the number tells.
    return findChecksum.get(userId, id, version) !== undefined || remembers.get(userId, id, version) === undefined;
  }

  return {
    entry: (userId, id, known, held) => entry(userId, id, known, held, { withVersions: true }),
    list: (userId) => list.all(userId),
    unknown: (userId, known) =>
      Object.keys(known).filter((id) => remembers.get(userId, id, Number(known[id])) === undefined),
    unknownStates: (userId, known) => Object.keys(known).filter((id) => isUnknown(userId, id, known[id])),
    *all(userId, known = {}, unsent = {}) {
      // As maps, since a project may have the name of something that every record has, like "constructor".
      const knownVersions = new Map(Object.entries(known));
      const unsentChecksums = new Map(Object.entries(unsent));
      for (const { id, version, checksum } of list.all(userId)) {
        const knownVersion = knownVersions.get(id);
        if (knownVersion === version) {
          yield new JsonPieces([JSON.stringify({ id, version, checksum })]);
          continue;
        }
        // It may have changed while those before it were sent.
        const found = entry(userId, id, knownVersion, unsentChecksums.get(id));
        if (found) yield found;
      }
    },
    read(userId, id) {
      const found = find.get(userId, id);
      return found && unpackText(found.project);
    },
    readBase(userId, id, base) {
      const found = find.get(userId, id);
      if (found?.version !== base) throw otherVersion();
      return found ? unpack(found.project) : Buffer.alloc(0);
    },
    async upload(userId, id, json, base, baseChecksum, lostVersions = []) {
      const packed = await packText(json);
      const uploaded = items.upload(userId, id, base, (version) => {
        checkSame(userId, id, baseChecksum);
        checkSpace(userId, id, packed.length);
        takeDisk(packed.length - (measureOwn.get(userId, id) ?? 0));
        store(userId, id, version, packed);
        for (const checksum of lostVersions.filter(isChecksum).slice(-mostListedVersions))
          noteLost.run(userId, id, checksum, version);
        forgetLost.run(userId, id, version - rememberedVersions);
      });
      return { ...uploaded, checksum: checksumOf(packed) };
    },
    kindOf: (userId, id) => findKind.get(userId, id),
    give: database.transaction<ProjectShelf['give']>((userIds, id, packed, roomId) => {
      const givenId = addGiven.get(packed, roomId);
      for (const userId of userIds)
        items.upload(userId, id, readVersion.get(userId, id), (version) => store(userId, id, version, packed, givenId));
    }).immediate,
    remove(userId, id, base, baseChecksum) {
      const bytes = measureOwn.get(userId, id) ?? 0;
      items.remove(userId, id, base, () => checkSame(userId, id, baseChecksum));
      giveBackDisk(userId, bytes);
    },
  };
}
