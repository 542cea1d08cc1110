/*
 * Sends gzipped projects to a listening test server and checks the status, then counts the parts
 * that unpackBody gives when it is called directly. The sizes lie on both sides of what a project
 * may take up, and each case also sends packed data that breaks off and data that isn't gzip.
 */
import { Readable } from 'node:stream';
import { gzipSync } from 'node:zlib';
import type { FastifyRequest } from 'fastify';
import { expect, test } from 'vitest';
import { createProject } from '#animation/document';
import { openTestServer } from '../testing/openTestServer';
import { unpackBody } from './unpackBody';

const megabyte = 1024 * 1024;

test.each([
  ['is read as if it had come so', { note: 'x'.repeat(5 * megabyte) }, 200],
  ['may become no more than may be sent', { note: 'x'.repeat(13 * megabyte) }, 413],
  ['ends where it becomes too much, however much would follow', { note: 'x'.repeat(100 * megabyte) }, 413],
])('a packed request %s', async (_, more, status) => {
  const { server, signIn } = await openTestServer();
  const { cookies, csrfToken } = await signIn('Анна');
  const address = await server.listen({ port: 0 });
  const body = gzipSync(JSON.stringify({ project: { ...createProject(), id: 'a', ...more } }));
  const headers = {
    'Content-Type': 'application/json',
    'Content-Encoding': 'gzip',
    'X-CSRF-Token': csrfToken,
    Cookie: Object.entries(cookies)
      .map((cookie) => cookie.join('='))
      .join('; '),
  };
  const send = (part: Uint8Array<ArrayBuffer>) =>
    fetch(`${address}/api/projects/a`, { method: 'PUT', headers, body: part });
  // Measured after the body is built, so the growth checked below comes from the requests and not
  // from the long text made here.
  const before = process.memoryUsage().rss;
  expect((await send(body)).status).toBe(status);
  expect(process.memoryUsage().rss - before).toBeLessThan(150 * megabyte);
  // Five hundred bytes of gzip unpack to about half a megabyte at most, far below the limit, so it
  // is the early end that is refused: 400 and not 413.
  expect((await send(body.subarray(0, 500))).status).toBe(400);
  // Zeros don't begin with the gzip signature, so unpacking fails at the first bytes.
  expect((await send(new Uint8Array(500))).status).toBe(400);
});

test('a packed request comes in parts as large as others, so that it is as fast on a busy server', async () => {
  const request = { headers: { 'content-encoding': 'gzip' } } as unknown as FastifyRequest;
  const body = unpackBody(request, Readable.from([gzipSync(Buffer.alloc(megabyte))]));
  const parts: Buffer[] = [];
  for await (const part of body) parts.push(part as Buffer);
  // One megabyte in parts of 64 KB makes 16. With the 16 KB that zlib uses by default there would
  // be 64.
  expect(parts).toHaveLength(16);
});
