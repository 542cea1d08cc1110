/*
 * Asks servers with and without the test switches. Without them the switch paths answer 404; with
 * them a disturbance is queued for one path and method, and the next matching request uses it up.
 * The second test is one chain, in which each save builds on the version that the step before it
 * left.
 */
import { expect, test } from 'vitest';
import { createProject } from '#animation/document';
import { openTestServer } from '../testing/openTestServer';

test('a server that wasn’t started for tests has no switches', async () => {
  const { openBrowser } = await openTestServer({ hasTestSwitches: false });
  for (const request of ['sign-in', 'next-answer', 'raise-version'])
    expect((await openBrowser().ask(`POST /test/${request}`, { name: 'Анна' })).status).toBe(404);
});

test('the next answer to a path can be refused, late or lost', async () => {
  const { server, signIn } = await openTestServer();
  const { ask, cookies, csrfToken } = await signIn('Анна');
  const project = createProject();
  const path = `/api/projects/${project.id}`;
  const disturb = (next: object) => ask('POST /test/next-answer', { path, method: 'PUT', ...next });

  // The refusal is thrown in `onRequest`, before anything is saved, so the PUT after it still
  // creates the project without naming a version.
  await disturb({ status: 503, error: 'Сервер недоступен' });
  expect(await ask(`PUT ${path}`, { project })).toEqual({ status: 503, body: { error: 'Сервер недоступен' } });

  await disturb({ delay: 100 });
  const start = performance.now();
  expect((await ask(`PUT ${path}`, { project })).status).toBe(200);
  expect(performance.now() - start).toBeGreaterThan(90);

  await disturb({ drop: true });
  // The drop destroys the request's socket, so this save goes over a real connection, where
  // `fetch` reports the loss as a TypeError.
  const address = await server.listen({ port: 0 });
  const headers = {
    'Content-Type': 'application/json',
    'X-CSRF-Token': csrfToken,
    Cookie: `frestovane-session=${cookies['frestovane-session']}`,
  };
  const body = JSON.stringify({ project, version: 1 });
  await expect(fetch(address + path, { method: 'PUT', headers, body })).rejects.toThrow(TypeError);
  await ask('POST /test/raise-version', { table: 'projects', id: project.id });
  // The late save made version 1, the one whose answer was lost made 2, and raise-version made 3.
  expect((await ask('GET /api/projects')).body.projects).toMatchObject([{ version: 3 }]);
});
