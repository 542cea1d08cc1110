/*
 * Runs `sendAnswer` over real connections, with a visit cut down to the members that these answers
 * need. It checks what is counted as memory while a reader stalls, and that a finished answer
 * doesn't wait for another turn.
 */
import { connect } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import Fastify from 'fastify';
import { expect, test } from 'vitest';
import type { Visit } from './createVisits';
import { sendAnswer } from './sendAnswer';

test('an answer that nobody reads counts whole, however much of it the system has taken over', async () => {
  const answer = Buffer.alloc(20_000_000);
  const held: number[] = [];
  const sent = { enter: async () => {}, hold: (bytes: number) => void held.push(bytes), end() {} };
  const visit = { sent, take: async () => {} } as Partial<Visit> as Visit;
  const server = Fastify({ forceCloseConnections: true });
  server.get('/', (request, reply) => sendAnswer(request, reply, answer, visit));
  const { port } = new URL(await server.listen({ port: 0 }));

  // Paused, the socket reads nothing, so the answer gets stuck once the system's buffers are full.
  const reader = connect(Number(port), '127.0.0.1').pause();
  reader.write('GET / HTTP/1.1\r\nHost: studio\r\n\r\n');
  // Goes on until 200 ms pass without another `hold`, but not before the first one.
  for (let count = -1; count < held.length || !count; await wait(200)) count = held.length;
  expect(held.at(-1)).toBe(answer.length);
  reader.destroy();
  await server.close();
});

test('what came with a request is let go once the answer is out, however many others have yet to begin', async () => {
  const sent = { enter: async () => {}, hold() {}, end() {} };
  // `take` never resolves here: if sending a buffer asked for a turn after its only piece, the
  // answer would never end.
  const visit = { sent, take: () => new Promise<void>(() => {}) } as Partial<Visit> as Visit;
  const server = Fastify({ forceCloseConnections: true });
  const hasEnded = new Promise<void>((resolve) => server.addHook('onResponse', async () => resolve()));
  // More than the 64 KB that go out at once, so it takes the way through `sendPieces`, in four
  // parts.
  server.get('/', (request, reply) => sendAnswer(request, reply, Buffer.alloc(200_000), visit));
  const answer = await fetch(await server.listen({ port: 0 }));
  expect((await answer.arrayBuffer()).byteLength).toBe(200_000);
  await hasEnded;
  await server.close();
});
