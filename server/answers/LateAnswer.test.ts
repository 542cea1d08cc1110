/*
 * Sends slow work through a real server and reads the answer as it arrives, once for a success and
 * once for a failure. Both must come as several pieces that together parse as JSON.
 */
import { setTimeout as wait } from 'node:timers/promises';
import Fastify from 'fastify';
import { expect, test } from 'vitest';
import type { Visit } from './createVisits';
import { orLate } from './LateAnswer';
import { Refusal } from './Refusal';
import { sendAnswer } from './sendAnswer';

const sent = { enter: async () => {}, hold() {}, end() {} };
const visit = { sent, take: async () => {} } as Partial<Visit> as Visit;

test.each([
  ['what it brings', async () => ({ plan: 'Звезда' }), { plan: 'Звезда' }],
  [
    'why it failed',
    async () => {
      throw new Refusal(504, 'Слишком долго.');
    },
    { refusal: { status: 504, error: 'Слишком долго.' } },
  ],
])('work that takes long sends signs of life, and then %s', async (_, end, expected) => {
  const server = Fastify({ forceCloseConnections: true });
  const work = () => wait(300).then(end);
  server.get('/', async (request, reply) => sendAnswer(request, reply, await orLate<object>(work(), 50), visit));
  const answer = await fetch(await server.listen({ port: 0 }), { headers: { 'Accept-Encoding': 'gzip' } });
  const parts: string[] = [];
  for await (const part of answer.body ?? []) parts.push(new TextDecoder().decode(part));
  // The work takes 300 ms and a blank is due about every 50 ms, so more than three parts arrive
  // only if compression doesn't hold the blanks back.
  expect(parts.length).toBeGreaterThan(3);
  expect(JSON.parse(parts.join(''))).toEqual(expected);
  await server.close();
});
