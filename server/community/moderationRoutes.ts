/*
 * Gives signed-in users the routes for accepting the rules, reporting a publication and blocking
 * authors. Terms and reports are written here by prepared SQL, while blocking goes to
 * `blockedAuthors`. Publishing reads both results later: the accepted version lets an author
 * publish, and an open report makes a changed state wait.
 */
import { z } from 'zod';
import { deriveSecret } from '../accounts/secrets';
import { createTryLimit } from '../accounts/tryLimit';
import { Refusal } from '../answers/Refusal';
import { forUsers } from '../answers/Route';
import type { Database } from '../database/openDatabase';
import type { BlockedAuthors } from './blockedAuthors';
import type { Publications } from './publications';
import { termsVersion } from './publishing';

/** The rules of the community, reports, and the authors that a user doesn't want to see. */
export function moderationRoutes(database: Database, publications: Publications, blockedAuthors: BlockedAuthors) {
  const acceptTerms = database.prepare('UPDATE users SET acceptedTerms = ? WHERE id = ?');
  // Author, title and source are copied from the publication, so the report still tells what it
  // was about after a withdrawal. An id without a row inserts nothing.
  const report = database.prepare(`
    REPLACE INTO reports (publicationId, userId, authorId, title, reason, addressHash, sourceId)
    SELECT id, ?, authorId, title, ?, ?, sourceId FROM publications WHERE id = ?`);
  const addressKey = String(database.prepare(`SELECT secret FROM secrets WHERE name = 'addresses'`).pluck().get());

  const reportsOfUser = createTryLimit(mostReports, 24 * 60 * 60 * 1000);

  return [
    forUsers('POST /api/community/terms', { body: termsSchema }, ({ user, body }) => {
      acceptTerms.run(body.version, user.id);
    }),
    forUsers('POST /api/content-reports', { body: reportSchema }, ({ user, address, body: { kind, id, reason } }) => {
      // Throws 404 for what is missing, of another kind or hidden from this user. Coming before
      // `take`, it keeps a wrong id from using up one of the twenty reports.
      publications.find(user.id, [kind], id);
      if (!reportsOfUser.take(user.id)) throw new Refusal(429, 'Сегодня вы отправили много жалоб. Продолжите завтра.');
      report.run(user.id, reason, deriveSecret(addressKey, address), id);
    }),
    forUsers('GET /api/blocked-authors', {}, ({ user }) => ({ authors: blockedAuthors.list(user.id) })),
    forUsers('POST /api/blocked-authors', { body: blockSchema }, ({ user, body: { authorId } }) => {
      blockedAuthors.block(user.id, authorId);
    }),
    forUsers('DELETE /api/blocked-authors/:id', {}, ({ user, id }) => {
      blockedAuthors.unblock(user.id, id);
    }),
  ];
}

/** How many reports one account can send in a day. */
const mostReports = 20;

/**
 * Publishing compares with the same constant, so any other version is refused here instead of
 * being stored without effect.
 */
const termsSchema = z.object({ version: z.literal(termsVersion) });

const reportSchema = z.object({
  kind: z.enum(['work', 'kit', 'extension', 'addon']),
  id: z.string(),
  reason: z.enum(['unsafe', 'rights', 'spam', 'other']),
});

const blockSchema = z.object({ authorId: z.string() });
