import { z } from 'zod';
import { Refusal } from '../answers/Refusal';
import { forUsers, type Route } from '../answers/Route';
import type { Database } from '../database/openDatabase';
import { type Publications, termsVersion } from './publications';

/** The rules of the community, reports, and the authors that a user doesn't want to see. */
export function moderationRoutes(database: Database, publications: Publications): Route[] {
  const acceptTerms = database.prepare('UPDATE users SET acceptedTerms = ? WHERE id = ?');
  const report = database.prepare('REPLACE INTO reports (publicationId, userId, reason) VALUES (?, ?, ?)');
  const listBlocked = database.prepare<[string], { id: string; displayName: string; username: string | null }>(
    'SELECT id, displayName, username FROM blockedAuthors JOIN users ON id = authorId WHERE userId = ?',
  );
  const block = database.prepare(
    'INSERT OR IGNORE INTO blockedAuthors (userId, authorId) SELECT ?, id FROM users WHERE id = ?',
  );
  const unblock = database.prepare('DELETE FROM blockedAuthors WHERE userId = ? AND authorId = ?');

  return [
    forUsers('POST /api/community/terms', { body: termsSchema }, ({ user, body }) => {
      acceptTerms.run(body.version, user.id);
    }),
    forUsers('POST /api/content-reports', { body: reportSchema }, ({ user, body: { kind, id, reason } }) => {
      report.run(publications.find(user.id, [kind], id).id, user.id, reason);
    }),
    forUsers('GET /api/blocked-authors', {}, ({ user }) => ({ authors: listBlocked.all(user.id) })),
    forUsers('POST /api/blocked-authors', { body: blockSchema }, ({ user, body: { authorId } }) => {
      if (authorId === user.id) throw new Refusal(400, 'Себя заблокировать нельзя.');
      block.run(user.id, authorId);
    }),
    forUsers('DELETE /api/blocked-authors/:id', {}, ({ user, id }) => {
      unblock.run(user.id, id);
    }),
  ];
}

const termsSchema = z.object({ version: z.literal(termsVersion) });

const reportSchema = z.object({
  kind: z.enum(['work', 'kit', 'extension', 'addon']),
  id: z.string(),
  reason: z.enum(['unsafe', 'rights', 'spam', 'other']),
});

const blockSchema = z.object({ authorId: z.string() });
