import { Readable } from 'node:stream';
import { promisify } from 'node:util';
import { gunzip, gzip } from 'node:zlib';
import type { FastifyReply, FastifyRequest } from 'fastify';
import { tellFailure } from './answerErrors';
import type { Visit } from './createVisits';
import { JsonPieces } from './JsonPieces';
import { LateAnswer } from './LateAnswer';
import { logFailure } from './logFailure';
import { joinPacked, spareBytes, unpackedSize } from './packedText';

/** Sends an answer as JSON, if it isn't JSON text already, and small to whoever can unpack it. A buffer goes as a file. */
export async function sendAnswer(request: FastifyRequest, reply: FastifyReply, answer: unknown, visit: Visit) {
  const sendBytes = (bytes: Buffer) =>
    bytes.length <= partSize
      ? reply.send(bytes)
      : sendPieces(request, reply.header('Content-Length', bytes.length), [bytes], visit);
  if (Buffer.isBuffer(answer)) {
    reply.type('application/octet-stream');
    return sendBytes(answer);
  }
  reply.type('application/json; charset=utf-8');
  if (answer instanceof LateAnswer) {
    const pieces = answer.pieces((failure) => ({ refusal: tellFailure(failure, request) }));
    return sendPieces(request, reply.header('X-Accel-Buffering', 'no'), pieces, visit); // or a proxy keeps the blanks to itself
  }
  const isPacked = takesGzip.test(request.headers['accept-encoding'] ?? '');
  if (answer instanceof JsonPieces) {
    const pieces = joinTexts(answer.pieces);
    if (isPacked) reply.header('Content-Encoding', 'gzip');
    return sendPieces(request, reply, isPacked ? joinPacked(pieces) : unpackAll(pieces, visit), visit);
  }
  const text = typeof answer === 'string' ? answer : JSON.stringify(answer);
  if (text.length < smallestPacked) return reply.send(text);
  visit.sent.hold(text.length);
  if (!isPacked) return sendBytes(Buffer.from(text));
  const packed = await visit.inThreads(() => promisify(gzip)(text, { chunkSize: text.length + spareBytes }));
  reply.header('Content-Encoding', 'gzip');
  return sendBytes(packed);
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

/** Beside other work: a large project takes a while, and everybody would wait meanwhile. */
async function* unpackAll(pieces: Iterable<string | Buffer>, visit: Visit) {
  for (const piece of pieces) {
    if (typeof piece === 'string') {
      yield Buffer.from(piece);
      continue;
    }
    // Counted before it is there: hundreds may wait for the threads.
    visit.sent.hold(unpackedSize(piece), Number.POSITIVE_INFINITY);
    yield await visit.inThreads(() => promisify(gunzip)(piece, { chunkSize: unpackedSize(piece) + spareBytes }));
  }
}

type Pieces = Iterable<Buffer> | AsyncIterable<Buffer>;

/** Sends what comes in pieces, each of which is made in a turn of its own. Whoever doesn't take it doesn't keep it in memory for long. */
function sendPieces(request: FastifyRequest, reply: FastifyReply, pieces: Pieces, visit: Visit) {
  let stall: NodeJS.Timeout | undefined;
  const stopWatch = () => clearTimeout(stall);
  function watch() {
    stopWatch();
    stall = setTimeout(() => reply.raw.destroy(), longestStallMs).unref();
  }
  reply.raw.once('close', stopWatch);

  async function* parts() {
    let largest = 0;
    for await (const piece of pieces) {
      largest = Math.max(largest, piece.length);
      for (let start = 0; start < piece.length; start += partSize) {
        // It stays in memory whole until the last part of it has gone.
        visit.sent.hold(largest, performance.now());
        watch();
        yield piece.subarray(start, start + partSize);
      }
      stopWatch();
      visit.sent.hold(largest, Number.POSITIVE_INFINITY);
      // What lies there whole needs no work any more, and all that came with its request would wait in memory behind those who have yet to begin.
      if (!Array.isArray(pieces)) await visit.take();
    }
    visit.sent.hold(largest, performance.now());
    watch();
  }

  const stream = Readable.from(parts(), { objectMode: false, highWaterMark: partSize });
  // The status has gone out by then: the asker only sees the connection end.
  stream.once('error', (failure) => logFailure(`${request.method} ${request.routeOptions.url} broke off`, failure));
  return reply.send(stream);
}

/** Bytes that go out at once. Systems take them over in larger lots, for which a slow line may need a while. */
const partSize = 64 * 1024;
const longestStallMs = 60_000;
