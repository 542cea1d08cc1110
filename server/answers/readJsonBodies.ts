import type { FastifyInstance } from 'fastify';
import { unreadableRequest } from './answerErrors';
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

/** Whether the text goes deeper, or has more lists and records, than any project. Its brackets tell, without reading the rest. */
export function isTooIntricate(json: string): boolean {
  let parts = 0;
  let depth = 0;
  let isInText = false;
  for (let k = 0; k < json.length; k++) {
    const character = json.charCodeAt(k);
    if (character === quote) isInText = !isInText;
    else if (isInText) {
      if (character === backslash) k++;
    } else if (character === openBracket || character === openBrace) {
      parts++;
      depth++;
      if (depth > deepestNesting || parts > mostParts) return true;
    } else if (character === closeBracket || character === closeBrace) depth--;
  }
  return false;
}

/** The studio reads projects of up to 200 levels, and requests wrap them in a few more. */
const deepestNesting = 210;

/** Nothing that the studio makes comes near: a project of the largest size has some 100,000. */
const mostParts = 1_000_000;

const [quote, backslash, openBracket, closeBracket, openBrace, closeBrace] = Buffer.from('"\\[]{}');
