import { AsyncLocalStorage } from 'node:async_hooks';
import { vi } from 'vitest';
import { browserServices } from '#app';
import { createTestRooms } from '#app/testing';
import { fetchWithCookies } from '#platform/testing';
import type { KillableServer } from './startServer';

type Server = ReturnType<typeof browserServices>['server'];

/** The studio's server as one user reaches it. */
export interface Cloud {
  userId: string;
  server: Server;
  /** Does something in which this user asks the server. */
  ask<Answer>(request: () => Answer): Answer;
}

/** Signs users in who all ask from this one process. A page knows a single session, so each request takes along whose it is. */
export async function openClouds(server: KillableServer, names: readonly string[]): Promise<Cloud[]> {
  const sessions = names.map((name) => ({ name, send: fetchWithCookies(), csrfToken: '' }));
  const asking = new AsyncLocalStorage<(typeof sessions)[number]>();
  vi.stubGlobal('fetch', async (path: string, request?: RequestInit) => {
    const session = asking.getStore();
    if (!session) throw new Error(`Nobody knows who asks for ${path}.`);
    const headers = new Headers(request?.headers);
    headers.set('X-CSRF-Token', session.csrfToken);
    return session.send(server.address + path, { ...request, headers });
  });

  return Promise.all(
    sessions.map(async (session) => {
      const ask: Cloud['ask'] = (request) => asking.run(session, request);
      const headers = { 'Content-Type': 'application/json' };
      const body = JSON.stringify({ name: session.name });
      const answer = await ask(() => fetch('/test/sign-in', { method: 'POST', headers, body }));
      const { user, csrfToken } = await answer.json();
      session.csrfToken = csrfToken;
      const operations = Object.entries(browserServices(createTestRooms()).server).map(([name, operation]) => [
        name,
        (...words: unknown[]) => ask(() => operation(...words)),
      ]);
      return { userId: user.id, server: Object.fromEntries(operations), ask };
    }),
  );
}
