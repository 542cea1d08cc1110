/*
 * Replaces the server's parser for JSON bodies. A body arrives whole as a string, waits until the
 * request's turn has begun, and is scanned by `isTooIntricate` before Fastify's own parser builds
 * anything from it.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { unreadableRequest } from './answerErrors';
import type { RequestTurns } from './createRequestTurns';
import { isTooIntricate } from './isTooIntricate';
import { Refusal } from './Refusal';

/** Reads what requests bring as JSON, except what would keep the server busy for seconds. */
export function readJsonBodies(server: FastifyInstance, turns: RequestTurns): void {
  // Both arguments have the parser fail on keys that could reach an object's prototype,
  // `__proto__` and `constructor`, instead of keeping or dropping them.
  const parse = server.getDefaultJsonParser('error', 'error');
  server.removeContentTypeParser('application/json');
  server.addContentTypeParser(
    'application/json',
    { parseAs: 'string' },
    async (request: FastifyRequest, body: string) => {
      await turns.begin(request);
      if (isTooIntricate(body)) throw new Refusal(400, unreadableRequest);
      return new Promise((resolve, reject) =>
        parse(request, body, (failure, value) => (failure ? reject(failure) : resolve(value))),
      );
    },
  );
}
