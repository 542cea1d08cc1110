/*
 * Turns a table of routes into Fastify handlers. A socket route gets its connection by way of
 * turns.stay. Any other route first passes onRequest, which checks who asks, and then the handler,
 * which gathers what was asked and runs the route's answer inside the visit that turns has for
 * this request.
 */
import type { FastifyInstance } from 'fastify';
import { type Sessions, signedInUser } from '../accounts/sessions';
import { addressOf } from './addressOf';
import type { RequestTurns } from './createRequestTurns';
import { workFor } from './currentVisit';
import { originOf } from './originOf';
import { Refusal } from './Refusal';
import type { Route, SocketRoute } from './Route';
import { sendAnswer } from './sendAnswer';

/** Serves the table. Whoever may not ask is refused before the body is read. */
export function serveRoutes(
  server: FastifyInstance,
  sessions: Sessions,
  turns: RequestTurns,
  routes: (Route | SocketRoute)[],
): void {
  for (const route of routes) {
    if ('connect' in route) {
      server.get(route.path, { websocket: true }, (socket, request) => route.connect(turns.stay(request, socket)));
      continue;
    }
    const { method, path, needsUser, bodySize, answer } = route;
    server.route<{ Params: Record<string, string>; Querystring: { userId?: string } }>({
      method,
      url: path,
      bodyLimit: bodySize,
      async onRequest(request, reply) {
        reply.header('Cache-Control', 'no-store');
        const visitor = sessions.visitor(request, reply);
        if (needsUser) signedInUser(visitor);
        // Guests and GET requests skip this check; whatever else a signed-in visitor sends has to
        // pass isOwnRequest.
        if (visitor.user && method !== 'GET' && !visitor.isOwnRequest())
          throw new Refusal(403, 'Вход обновился. Обновите страницу и повторите действие.');
        // A request can name the account it is meant for. With ?userId=a while b is signed in it
        // gets 403; guests and requests without a userId go on.
        const { userId } = request.query;
        if (visitor.user && userId && userId !== visitor.user.id)
          throw new Refusal(403, 'Вы вошли в другой аккаунт. Обновите страницу и повторите действие.');
      },
      async handler(request, reply) {
        const { params, query, body } = request;
        const visitor = sessions.visitor(request, reply);
        const waiting = new AbortController();
        // A response closes after a complete answer as well as when the asker leaves early, so the
        // signal aborts in both cases.
        reply.raw.once('close', () => waiting.abort());
        const visit = turns.visitOf(request);
        const asked = {
          parameters: params,
          query,
          body,
          visitor,
          viewerId: visitor.user?.id ?? '',
          address: addressOf(request),
          origin: originOf(request),
          signal: waiting.signal,
        };
        const answered = await workFor(visit, () => answer(asked));
        // Only undefined becomes an empty 204: null, 0 and '' still go to sendAnswer.
        return answered === undefined ? reply.status(204).send() : sendAnswer(request, reply, answered, visit);
      },
    });
  }
}
