/*
 * Builds a plain text report of the room that data take: a summary first, then an entry for each
 * of the largest owners. The queries in `belongings` that this database can prepare are joined
 * into one, which adds up bytes by owner and kind, then by owner. `listSpace` turns its rows into
 * text and writes nothing to the database.
 */
import { plainText } from '../answers/plainText';
import { entrySize } from '../collaboration/projects/projectLog';
import { freeSpace, usedSpace } from '../database/freeSpace';
import type { Database } from '../database/openDatabase';

/** Says how much room is left, and which accounts take most of what isn't, as lines for a terminal. */
export function listSpace(database: Database): string {
  // Rows of one kind are summed first, so designs and their pictures appear as one figure. The
  // LEFT JOIN keeps owners who have no row in `users`, with null names. A kind below 50000 bytes
  // would read "0.0 MB", so `parts` omits it, though the total still counts it.
  const owners = database.prepare<[], Owner>(`
    WITH taken (ownerId, what, bytes) AS (${belongings.filter(isThere(database)).join(' UNION ALL ')}),
      sums AS (SELECT ownerId, what, sum(bytes) AS bytes FROM taken GROUP BY ownerId, what)
    SELECT ownerId, displayName, username, total(bytes) AS bytes,
      group_concat(format('%s %.1f MB', what, bytes / 1e6), ', ' ORDER BY bytes DESC) FILTER (WHERE bytes >= 50000) AS parts
    FROM sums LEFT JOIN users ON id = ownerId GROUP BY ownerId ORDER BY total(bytes) DESC LIMIT ${mostListed}`);
  const lines = owners.all().map(({ ownerId, displayName, username, bytes, parts }) => {
    const name = displayName === null ? 'an account that has ended' : `@${username ?? ownerId}`;
    // A null or empty display name drops out here, so no comma is left in front of what follows.
    const who = [displayName && plainText(displayName), name].filter(Boolean).join(', ');
    return `${megabytes(bytes)}  ${who}${parts ? `\n  ${parts}` : ''}`;
  });
  const summary = `The data take ${megabytes(usedSpace(database))}, and there is room for ${megabytes(freeSpace(database))} more.`;
  return [summary, ...lines].join('\n\n');
}

/** Data that couldn't be brought up to date yet lack some tables. */
const isThere = (database: Database) => (belonging: string) => {
  try {
    // Preparing compiles the query without running it, and throws if a table or column doesn't
    // exist.
    database.prepare(belonging);
    return true;
  } catch {
    return false;
  }
};

interface Owner {
  ownerId: string;
  displayName: string | null;
  username: string | null;
  bytes: number;
  parts: string | null;
}

const mostListed = 20;

const megabytes = (bytes: number) => `${(bytes / 1e6).toFixed(1)} MB`;

/**
 * Charges the room's owner, whoever added the part. `bytes` is put into the SQL as an expression,
 * not bound as a value.
 */
const ofRoom = (table: string, bytes: string) =>
  `SELECT rooms.ownerId, 'shared projects', ${bytes} FROM ${table} AS part JOIN rooms ON rooms.id = part.roomId`;

/** Whose each thing is that takes room, what the list calls it, and its bytes. */
const belongings = [
  `SELECT userId, 'projects', length(project) FROM projects`,
  `SELECT userId, 'designs', length(bytes) FROM designs`,
  `SELECT userId, 'designs', length(bytes) FROM designPictures`,
  `SELECT authorId, 'publications', length(content) FROM publications`,
  `SELECT authorId, 'publications', length(corrections.content) FROM corrections JOIN publications ON id = publicationId`,
  ofRoom('roomSnapshots', 'length(project)'),
  ofRoom('roomOperations', `${entrySize} + coalesce(octet_length(changes), 0)`),
  ofRoom('roomPictures', 'size'),
  ofRoom('roomCheckpoints', 'length(project)'),
  ofRoom('roomVariants', 'length(savedLayer)'),
  ofRoom('roomTexts', 'octet_length(text)'),
  `SELECT userId, 'unfinished uploads', length(bytes) FROM pictureParts`,
  `SELECT ownerId, 'copies of shared projects', length(project) FROM givenProjects`,
  ...['projectVersions', 'lostVersions', 'designStates', 'knownDesigns'].map(
    (table) => `SELECT userId, 'memories of earlier versions', 100 FROM ${table}`,
  ),
];
