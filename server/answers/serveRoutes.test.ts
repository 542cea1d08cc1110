/*
 * Runs serveRoutes on Fastify with small tables of routes and asks as a guest. The first test
 * takes an injected request and a socket message through the table; the second asks many times at
 * once from three addresses and looks at the order of the answers.
 */
import cookies from '@fastify/cookie';
import sockets from '@fastify/websocket';
import Fastify from 'fastify';
import { expect, test } from 'vitest';
import type { Sessions } from '../accounts/sessions';
import { createDiskShares } from './createDiskShares';
import { createRequestTurns } from './createRequestTurns';
import { forEveryone, forSockets } from './Route';
import { serveRoutes } from './serveRoutes';

/**
 * Without a user serveRoutes never gets as far as isOwnRequest, so this visitor can do without it.
 */
const guests = { visitor: () => ({ user: null }) } as unknown as Sessions;

test('a path has as many parameters as it names, and some requests stay connected', async () => {
  const server = Fastify();
  await server.register(cookies);
  await server.register(sockets);
  serveRoutes(server, guests, createRequestTurns(server, guests, { partyOf: String }, createDiskShares(Number)), [
    forEveryone('GET /api/rooms/:id/members/:userId', {}, ({ id, userId }) => ({ id, userId })),
    forSockets('/api/rooms/socket', (socket) => socket.listen((text) => socket.send(`heard ${text}`))),
  ]);
  // The path is matched before %2F is decoded, so the slash stays inside userId and doesn't start
  // another segment.
  expect((await server.inject('/api/rooms/a/members/b%2Fc')).json()).toEqual({ id: 'a', userId: 'b/c' });

  const socket = await server.injectWS('/api/rooms/socket');
  // Listening starts before anything is sent, so the reply can't come unheard.
  const heard = new Promise((resolve) => socket.once('message', (text) => resolve(String(text))));
  socket.send('ticket');
  await expect(heard).resolves.toBe('heard ticket');
  socket.terminate();
  await server.close();
});

test('whoever asks for much at once holds nobody else up', async () => {
  const server = Fastify();
  const answered: string[] = [];
  serveRoutes(server, guests, createRequestTurns(server, guests, { partyOf: String }, createDiskShares(Number)), [
    forEveryone('GET /api/work', {}, ({ address }) => void answered.push(address)),
  ]);
  const ask = (remoteAddress: string) => server.inject({ url: '/api/work', remoteAddress });
  await Promise.all([...Array(20).fill('crowd'), 'anna', 'boris'].map(ask));
  expect(answered).toHaveLength(22);
  // First come, first served would put boris at index 21, behind twenty from crowd and anna. An
  // index below 5 means that the addresses take turns.
  expect(answered.indexOf('boris')).toBeLessThan(5);
  await server.close();
});
