import type { FastifyInstance } from 'fastify';
import type { EmailAccounts } from '../accounts/emailAccounts';
import type { Sessions } from '../accounts/sessions';
import { type Form, isFromOwnPage } from './forms';
import { passwordChangedPage, passwordPage } from './passwordPage';
import { sendPage } from './sendPage';

interface Services {
  sessions: Sessions;
  accounts: EmailAccounts;
}

/** The page "/auth/password", to which the studio's settings lead. Apps open it in a browser that may not be signed in. */
export function servePasswordPage(server: FastifyInstance, { sessions, accounts }: Services): void {
  server.get('/auth/password', (request, reply) => {
    const { user } = sessions.visitor(request, reply);
    return sendPage(request, reply, passwordPage(request, { email: user && accounts.emailOf(user) }));
  });

  server.post<Form>('/auth/password', async (request, reply) => {
    const { email = '', password = '', newPassword = '' } = request.body ?? {};
    const result = isFromOwnPage(request)
      ? await accounts.changePassword({ email, password, ip: request.ip }, newPassword)
      : ({ problem: 'sendAgain' } as const);
    if ('problem' in result)
      return sendPage(request, reply.status(400), passwordPage(request, { email, problem: result.problem }));
    // Whoever knew the old one may be signed in somewhere.
    sessions.endOthers(result.userId, sessions.visitor(request, reply).sessionId);
    return sendPage(request, reply, passwordChangedPage(request));
  });
}
