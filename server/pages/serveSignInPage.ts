import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { displayName } from '../accounts/displayName';
import type { EmailAccounts } from '../accounts/emailAccounts';
import type { Handoffs } from '../accounts/handoffs';
import type { Sessions } from '../accounts/sessions';
import { addressOf } from '../answers/addressOf';
import { isSecure, originOf } from '../answers/originOf';
import { pageQuery, queryWith } from './pageQuery';
import { sendPage } from './sendPage';
import { confirmPage, outcomePage, type SignInForm, signInPage } from './signInPage';

interface Services {
  sessions: Sessions;
  accounts: EmailAccounts;
  handoffs: Handoffs;
  /** Other origins whose studios may send people here to sign in. */
  origins: readonly string[];
}

/**
 * The page "/auth/email". By itself it signs this browser in and leads back to the studio.
 * With `handoff` in its address it signs the waiting app in instead, and not this browser.
 */
export async function serveSignInPage(server: FastifyInstance, services: Services): Promise<void> {
  const { sessions, accounts, handoffs, origins } = services;

  server.addContentTypeParser(
    'application/x-www-form-urlencoded',
    { parseAs: 'string', bodyLimit: 10_000 },
    async (_: FastifyRequest, body: string) => Object.fromEntries(new URLSearchParams(body)),
  );

  server.get('/auth/email', (request, reply) => {
    const { handoff, mode, from } = pageQuery(request);
    const { user } = sessions.visitor(request, reply);
    if (handoff) {
      if (!handoffs.isOpen(handoff)) return sendPage(request, reply, outcomePage(request, 'expired'));
      if (user && !mode) return sendPage(request, reply, confirmPage(request, accounts.nameOf(user)));
      return sendForm(request, reply);
    }
    if (user) return leadBack(request, reply);
    const sender = origins.find((origin) => request.headers.referer?.startsWith(`${origin}/`));
    return sender && !from ? reply.redirect(queryWith(request, { from: sender }), 303) : sendForm(request, reply);
  });

  server.post<{ Body?: Partial<Record<string, string>> }>('/auth/email', async (request, reply) => {
    const { handoff, mode } = pageQuery(request);
    const { email = '', password = '', name = '', choice } = request.body ?? {};
    const visitor = sessions.visitor(request, reply);
    if (!isFromOwnPage(request)) return sendForm(request, reply, { email, name, problem: 'sendAgain' });
    if (choice === 'turn') return sendForm(request, reply, { email, name });
    if (handoff && choice === 'cancel') {
      handoffs.cancel(handoff);
      return sendPage(request, reply, outcomePage(request, 'cancelled'));
    }
    if (handoff && choice === 'confirm')
      return visitor.user ? completeHandoff(request, reply, handoff, visitor.user.id) : sendForm(request, reply);

    const keptByBrowser = request.cookies[browserCookie];
    const credentials = { email, password, address: addressOf(request), keptByBrowser };
    const result = await (mode === 'sign-up'
      ? accounts.signUp({ ...credentials, displayName: displayName.parse(name.slice(0, longestName)) })
      : accounts.signIn(credentials));
    if ('problem' in result) return sendForm(request, reply, { email, name, problem: result.problem });
    reply.setCookie(browserCookie, result.toKeep, {
      path: '/auth/email',
      httpOnly: true,
      sameSite: 'lax',
      secure: isSecure(request),
      maxAge: 365 * 24 * 60 * 60,
    });
    if (handoff) return completeHandoff(request, reply, handoff, result.userId);
    visitor.signIn(result.userId);
    return leadBack(request, reply);
  });

  function sendForm(request: FastifyRequest, reply: FastifyReply, filled: Partial<SignInForm> = {}) {
    const { handoff, mode } = pageQuery(request);
    const form = { isNewAccount: mode === 'sign-up', isForApp: handoff !== undefined, ...filled };
    return sendPage(request, reply.status(filled.problem ? 400 : 200), {
      ...signInPage(request, form),
      formTargets: origins,
    });
  }

  function completeHandoff(request: FastifyRequest, reply: FastifyReply, id: string, userId: string) {
    return sendPage(request, reply, outcomePage(request, handoffs.complete(id, userId) ? 'done' : 'expired'));
  }

  function leadBack(request: FastifyRequest, reply: FastifyReply) {
    const { from = '' } = pageQuery(request);
    return reply.redirect(origins.includes(from) ? `${from}/` : '/', 303);
  }
}

/** By it the server knows a browser in which somebody has signed in before. */
const browserCookie = 'frestovane-browser';

/** As many letters as the form's field takes. */
const longestName = 64;

/** A form of another site could sign its visitors in to an account of its own choice. */
function isFromOwnPage(request: FastifyRequest): boolean {
  const { origin } = request.headers;
  return origin !== undefined && hostIn(origin) === hostIn(originOf(request));
}

/** Not every proxy says whether it was asked over HTTPS. */
function hostIn(origin: string): string {
  return origin.replace(/^https?:\/\//, '');
}
