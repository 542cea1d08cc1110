import { Readable } from 'node:stream';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import type { FastifyReply, FastifyRequest } from 'fastify';
import { JsonPieces } from './JsonPieces';
import { logFailure } from './logFailure';
import { joinPacked, unpackText } from './packedText';

/** Sends an answer as JSON, if it isn't JSON text already, and small to whoever can unpack it. */
export async function sendJson(request: FastifyRequest, reply: FastifyReply, answer: unknown) {
  reply.type('application/json; charset=utf-8');
  const isPacked = takesGzip.test(request.headers['accept-encoding'] ?? '');
  if (answer instanceof JsonPieces) {
    const pieces = joinTexts(answer.pieces);
    if (isPacked) reply.header('Content-Encoding', 'gzip');
    const stream = Readable.from(isPacked ? joinPacked(pieces) : unpackAll(pieces), { objectMode: false });
    // The status has gone out by then: the asker only sees the connection end.
    stream.once('error', (failure) => logFailure(`${request.method} ${request.routeOptions.url} broke off`, failure));
    return reply.send(stream);
  }
  const text = typeof answer === 'string' ? answer : JSON.stringify(answer);
  if (!isPacked || text.length < smallestPacked) return reply.send(text);
  return reply.header('Content-Encoding', 'gzip').send(await promisify(gzip)(text));
}

const takesGzip = /\bgzip\b(?!\s*;\s*q=0(?:\.0*)?\s*(?:,|$))/i;

/** Fits into one packet of the network anyway. */
const smallestPacked = 1000;

/** Small texts in a row as one, which takes less time and room to pack. */
function* joinTexts(pieces: Iterable<string | Buffer>): Generator<string | Buffer> {
  let text = '';
  for (const piece of pieces) {
    if (typeof piece === 'string') {
      text += piece;
      continue;
    }
    yield text;
    yield piece;
    text = '';
  }
  yield text;
}

function* unpackAll(pieces: Iterable<string | Buffer>) {
  for (const piece of pieces) yield typeof piece === 'string' ? piece : unpackText(piece);
}
