import type { FastifyInstance } from 'fastify';
import { type Sessions, signedInUser } from '../accounts/sessions';
import type { RequestTurns } from './createRequestTurns';
import { Refusal } from './Refusal';
import type { Route, SocketRoute } from './Route';
import { sendJson } from './sendJson';

/** Serves the table. Whoever may not ask is refused before the body is read. */
export function serveRoutes(
  server: FastifyInstance,
  sessions: Sessions,
  turns: RequestTurns,
  routes: (Route | SocketRoute)[],
): void {
  for (const route of routes) {
    if ('connect' in route) {
      server.get(route.path, { websocket: true }, (socket, { raw }) => route.connect(socket, raw.socket));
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
        if (visitor.user && method !== 'GET' && !visitor.isOwnRequest())
          throw new Refusal(403, 'Вход обновился. Обновите страницу и повторите действие.');
        const { userId } = request.query;
        if (visitor.user && userId && userId !== visitor.user.id)
          throw new Refusal(403, 'Вы вошли в другой аккаунт. Обновите страницу и повторите действие.');
        await turns.enter(request, reply, visitor.user?.id, bodySize);
      },
      async handler(request, reply) {
        const { params, query, body, ip, protocol, host } = request;
        const visitor = sessions.visitor(request, reply);
        const waiting = new AbortController();
        reply.raw.once('close', () => waiting.abort());
        await turns.take(request);
        const answered = await answer({
          parameters: params,
          query,
          body,
          visitor,
          viewerId: visitor.user?.id ?? '',
          ip,
          origin: `${protocol}://${host}`,
          signal: waiting.signal,
        });
        if (answered === undefined) return reply.status(204).send();
        if (Buffer.isBuffer(answered)) return reply.type('application/octet-stream').send(answered);
        return sendJson(request, reply, answered);
      },
    });
  }
}
