import cookies from '@fastify/cookie';
import sockets from '@fastify/websocket';
import Fastify from 'fastify';
import { expect, test } from 'vitest';
import type { Sessions } from '../accounts/sessions';
import { createRequestTurns } from './createRequestTurns';
import { forEveryone, forSockets } from './Route';
import { serveRoutes } from './serveRoutes';

const guests = { visitor: () => ({ user: null }) } as unknown as Sessions;

test('a path has as many parameters as it names, and some requests stay connected', async () => {
  const server = Fastify();
  await server.register(cookies);
  await server.register(sockets);
  serveRoutes(server, guests, createRequestTurns(), [
    forEveryone('GET /api/rooms/:id/members/:userId', {}, ({ id, userId }) => ({ id, userId })),
    forSockets('/api/rooms/socket', (socket) => socket.on('message', (text) => socket.send(`heard ${text}`))),
  ]);
  expect((await server.inject('/api/rooms/a/members/b%2Fc')).json()).toEqual({ id: 'a', userId: 'b/c' });

  const socket = await server.injectWS('/api/rooms/socket');
  const heard = new Promise((resolve) => socket.once('message', (text) => resolve(String(text))));
  socket.send('ticket');
  await expect(heard).resolves.toBe('heard ticket');
  socket.terminate();
  await server.close();
});

test('whoever asks for much at once holds nobody else up, and brings only a few large things at a time', async () => {
  const server = Fastify();
  const answered: string[] = [];
  let uploads = 0;
  let mostUploads = 0;
  serveRoutes(server, guests, createRequestTurns(), [
    forEveryone('GET /api/work', {}, ({ ip }) => void answered.push(ip)),
    forEveryone('POST /api/work', { isLarge: true }, async () => {
      mostUploads = Math.max(mostUploads, ++uploads);
      await new Promise((resolve) => setTimeout(resolve, 5));
      uploads--;
    }),
  ]);
  const ask = (method: 'GET' | 'POST', remoteAddress: string) =>
    server.inject({ method, url: '/api/work', remoteAddress });
  await Promise.all([...Array(20).fill('crowd'), 'anna', 'boris'].map((address) => ask('GET', address)));
  expect(answered).toHaveLength(22);
  expect(answered.indexOf('boris')).toBeLessThan(5);

  const statuses = await Promise.all(Array.from({ length: 20 }, async () => (await ask('POST', 'crowd')).statusCode));
  expect(new Set(statuses)).toEqual(new Set([204]));
  expect(mostUploads).toBe(4);
  await server.close();
});
