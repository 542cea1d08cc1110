import { z } from 'zod';
import type { Database } from '../../database/openDatabase';
import { type AuthorRow, authorColumns, withAuthor } from '../members/authors';
import type { ForMembers } from '../members/forMembers';
import { lostLabel } from '../projects/projectLog';

interface Row extends AuthorRow {
  id: string;
  createdAt: string;
  revision: number;
  label: string;
  undoOf: string | null;
  isUndone: 0 | 1;
}

const pageSize = 50;

/** What people did in a shared project, the last first. */
export function historyRoutes(forMembers: ForMembers, database: Database) {
  const list = database.prepare<[object], Row>(`
    SELECT roomOperations.id, ${authorColumns}, roomOperations.createdAt, roomOperations.revision, label, undoOf, isUndone
    FROM roomOperations LEFT JOIN users ON users.id = authorId
    WHERE roomId = @roomId AND label <> '${lostLabel}' AND roomOperations.revision < @before AND (@author = '' OR iif(users.id IS NULL, 'deleted', authorId) = @author)
    ORDER BY roomOperations.revision DESC LIMIT ${pageSize + 1}`);

  return [
    forMembers('viewer', 'GET /history', { query: historyQuery }, ({ roomId, query }) => {
      const found = list.all({ roomId, ...query });
      const history = found.slice(0, pageSize).map(({ undoOf, isUndone, ...row }) => ({
        ...withAuthor(row),
        ...(undoOf && { undoOf }),
        ...(isUndone && { undone: true }),
      }));
      return { history, hasMore: found.length > pageSize };
    }),
  ];
}

const historyQuery = z.object({
  before: z.coerce.number().int().min(0).default(Number.MAX_SAFE_INTEGER),
  author: z.string().default(''),
});
