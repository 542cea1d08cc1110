import { finished } from 'node:stream';
import { createGunzip } from 'node:zlib';
import type { FastifyRequest, RequestPayload } from 'fastify';

/**
 * What a request brings, unpacked if it was sent packed: from here on it is as if it had come so, in parts. A few bytes can become a thousand times as
 * many, so whoever reads them counts what comes out, and leaves off where it is too much: the rest is then never unpacked.
 */
export function unpackBody({ headers }: FastifyRequest, body: RequestPayload): RequestPayload {
  if (headers['content-encoding'] !== 'gzip') return body;
  delete headers['content-encoding'];
  delete headers['content-length'];
  headers['transfer-encoding'] = 'chunked';
  const unpacked = createGunzip();
  finished(body, (failure) => failure && unpacked.destroy(failure));
  return body.pipe(unpacked);
}
