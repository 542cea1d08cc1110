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
  const unpacked = createGunzip({ chunkSize: partSize });
  finished(body, (failure) => failure && unpacked.destroy(failure));
  return body.pipe(unpacked);
}

/** As much as comes from the network at once. On a busy server each part waits, and whoever comes in smaller ones would pass for slow. */
const partSize = 64 * 1024;
