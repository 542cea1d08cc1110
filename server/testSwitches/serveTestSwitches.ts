import { randomUUID } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { z } from 'zod';
import type { Sessions } from '../accounts/sessions';
import { type User, userColumns } from '../accounts/User';
import { Refusal } from '../answers/Refusal';
import { usedSpace } from '../database/freeSpace';
import type { Database } from '../database/openDatabase';

/**
 * What tests may do to a server that was started for them:
 * POST /test/next-answer disturbs the next answer to a path, POST /test/sign-in signs in without a password,
 * POST /test/raise-version changes an item as another device would, and POST /test/disk has the server take its disk for one with so few bytes free.
 */
export function serveTestSwitches(
  server: FastifyInstance,
  database: Database,
  sessions: Sessions,
  disk: { free(): number },
): void {
  disturbAnswers(server);

  server.post('/test/disk', (request, reply) => {
    const { free } = z.object({ free: z.number() }).parse(request.body);
    const size = usedSpace(database) + free;
    disk.free = () => size - usedSpace(database);
    return reply.status(204).send();
  });

  const addUser = database.prepare(
    'INSERT OR IGNORE INTO users (id, username, displayName, createdAt) VALUES (?, ?, ?, ?)',
  );
  const findUser = database.prepare<[string], User>(`SELECT ${userColumns} FROM users WHERE username = ?`);
  server.post('/test/sign-in', (request, reply) => {
    const { name } = z.object({ name: z.string() }).parse(request.body);
    addUser.run(randomUUID(), name, name, new Date().toISOString());
    const user = findUser.get(name);
    return { user, csrfToken: sessions.visitor(request, reply).signIn(user?.id ?? '') };
  });

  const raiseRevision = database.prepare('UPDATE users SET revision = revision + 1 WHERE id = ?');
  server.post('/test/raise-version', (request, reply) => {
    const { table, id } = z.object({ table: z.enum(['projects', 'designs']), id: z.string() }).parse(request.body);
    const userId = sessions.visitor(request, reply).user?.id;
    database.prepare(`UPDATE ${table} SET version = version + 1 WHERE userId = ? AND id = ?`).run(userId, id);
    raiseRevision.run(userId);
    return reply.status(204).send();
  });
}

const disturbance = z.object({
  /** Without a query. */
  path: z.string(),
  method: z.string().optional(),
  /** Milliseconds by which the answer comes late. */
  delay: z.number().default(0),
  /** Refuses the request with this status before anything is done. */
  status: z.number().optional(),
  error: z.string().default('Сервер недоступен'),
  /** Does what is asked, but breaks the connection in place of answering. */
  drop: z.boolean().default(false),
});

function disturbAnswers(server: FastifyInstance): void {
  const waiting: z.infer<typeof disturbance>[] = [];
  const met = new WeakMap<FastifyRequest, z.infer<typeof disturbance>>();

  server.post('/test/next-answer', (request, reply) => {
    waiting.push(disturbance.parse(request.body));
    return reply.status(204).send();
  });

  server.addHook('onRequest', async (request) => {
    const [path] = request.url.split('?');
    const index = waiting.findIndex((next) => next.path === path && (next.method ?? request.method) === request.method);
    if (index < 0) return;
    const [found] = waiting.splice(index, 1);
    met.set(request, found);
    if (found.status) throw new Refusal(found.status, found.error);
  });

  server.addHook('onSend', async (request) => {
    const found = met.get(request);
    if (found?.delay) await wait(found.delay);
    if (found?.drop) request.raw.socket.destroy();
  });
}
