import type { FastifyInstance } from 'fastify';
import { unreadableRequest } from './answerErrors';
import { isTooIntricate } from './isTooIntricate';
import { Refusal } from './Refusal';

/** Reads what requests bring as JSON, except what would keep the server busy for seconds. */
export function readJsonBodies(server: FastifyInstance): void {
  const parse = server.getDefaultJsonParser('error', 'error');
  server.removeContentTypeParser('application/json');
  server.addContentTypeParser<string>('application/json', { parseAs: 'string' }, (request, body, done) => {
    if (isTooIntricate(body)) done(new Refusal(400, unreadableRequest));
    else parse(request, body, done);
  });
}
