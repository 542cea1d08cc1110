/*
 * Answers who is signed in, which ways to sign in exist, and the requests that end a session or an
 * account; the rest lets an app sign in through a page in another browser. There `start` stores
 * the app's challenge and returns the page's address, `poll` gives the app a session once the page
 * has completed the hand-off, and `ack` removes it. Both later steps need the verifier that fits
 * the challenge.
 */
import { z } from 'zod';
import { Refusal } from '../answers/Refusal';
import { forEveryone, forUsers } from '../answers/Route';
import type { ApprovalRule } from '../community/approvalRule';
import { emptyJournal } from '../database/emptyJournal';
import type { Database } from '../database/openDatabase';
import { endAccount } from './endAccount';
import type { Handoffs } from './handoffs';
import { deriveSecret, secretText } from './secrets';

/** Session, sign-in from apps, sign-out and the end of an account. */
export function accountRoutes(
  database: Database,
  handoffs: Handoffs,
  mustWait: ApprovalRule,
  leaveCopies: (userId: string) => Promise<void>,
) {
  const readEmail = database.prepare<[string], string | null>('SELECT email FROM users WHERE id = ?').pluck();

  return [
    forEveryone('GET /api/session', {}, ({ visitor: { user, csrfToken } }) => {
      // By it a device knows the work of an account that was lost with newer data, once its owner has signed up again.
      const email = user && readEmail.get(user.id);
      // Spreading null or an empty string adds nothing, so an account without an address has no
      // `emailHash` at all.
      return { user: user ? { ...user, ...(email && { emailHash: deriveSecret(email, 'device') }) } : null, csrfToken };
    }),
    forEveryone('GET /api/config', {}, ({ viewerId }) => ({
      emailLogin: true,
      telegramConfigured: false,
      telegramNative: false,
      googleLogin: false,
      appleLogin: false,
      reviewsPublications: mustWait(viewerId),
    })),
    forEveryone('POST /api/logout', {}, ({ visitor }) => visitor.signOut()),
    forUsers('DELETE /api/account', { body: deletion }, async ({ user, visitor }) => {
      // This comes first, while the account's rows are still there. If it fails, nothing has been
      // deleted and the user stays signed in.
      await leaveCopies(user.id);
      endAccount(database, user.id);
      visitor.signOut();
      // Last, because the deletion itself goes through the journal, which may still hold the rows
      // as they were.
      emptyJournal(database);
    }),

    forEveryone('POST /api/auth/browser/start', { body: newHandoff }, ({ body, origin }) => {
      // The schema lets all three providers through, so that the other two get this explanation
      // instead of a general complaint about the body.
      if (body.provider !== 'email')
        throw new Refusal(400, 'Этот способ входа на сервере не настроен. Войдите по почте.');
      const { id, ...times } = handoffs.start(body.challenge);
      return { id, url: `${origin}/auth/email?handoff=${id}&platform=browser`, ...times };
    }),
    forEveryone('POST /api/auth/browser/poll', { body: handoffOfApp }, ({ body, visitor }) => {
      const state = handoffs.state(body.id, body.verifier);
      // The session goes to whoever polls, not to the browser that showed the page. The hand-off
      // stays until `ack`, so an app that missed this answer can poll again.
      if (typeof state === 'object') return { complete: true, csrfToken: visitor.signIn(state.userId) };
      return state === 'open' ? { complete: false } : { error: state };
    }),
    forEveryone('POST /api/auth/browser/ack', { body: handoffOfApp }, ({ body }) =>
      handoffs.finish(body.id, body.verifier),
    ),
  ];
}

const deletion = z.object({ confirmation: z.literal('DELETE') });

const newHandoff = z.object({ provider: z.enum(['email', 'google', 'apple']), challenge: secretText });

const handoffOfApp = z.object({ id: secretText, verifier: secretText });
