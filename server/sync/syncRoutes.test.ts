/*
 * Checks what devices can ask about the state of works on the server: how long it has had its
 * present version, and which copies match what it holds. Both tests use a project and a design,
 * whose states are told by different values: a checksum for the project, the date of its last
 * change for the design. Two accounts take part, to show what depends on who asks.
 */
import { expect, test } from 'vitest';
import { createProject } from '#animation/document';
import { openDatabase } from '../database/openDatabase';
import { openTestServer } from '../testing/openTestServer';

test('the server tells for how long it has had its version of a project or design, if it also had the one that edits began from', async () => {
  const { signIn, dataFolder } = await openTestServer();
  const [anna, boris] = [await signIn('Анна'), await signIn('Борис')];
  const project = createProject('Звезда');
  const base64 = Buffer.from('fig-kiwi and a little more').toString('base64');
  const design = { id: 'logo', title: 'Лого', createdAt: project.createdAt, updatedAt: project.updatedAt, base64 };
  const age = async ({ ask }: typeof anna, kind: string, id: string, from: string) =>
    (await ask(`GET /api/sync/age?kind=${kind}&id=${id}&from=${from}`)).body.seconds;
  for (const [kind, id, body] of [
    ['project', project.id, { project }],
    ['design', design.id, { design }],
  ] as const) {
    const { body: first } = await anna.ask(`PUT /api/${kind}s/${id}`, body);
    // The answer for a design has no `project`, so its own date is taken.
    const from = first.project?.checksum ?? design.updatedAt;
    const database = openDatabase(dataFolder);
    // Moves the rows 40 seconds into the past instead of waiting. The ranges below leave two
    // seconds for the requests themselves.
    for (const table of ['projectVersions', 'designStates'])
      database.exec(`UPDATE ${table} SET notedAt = notedAt - 40`);
    database.close();
    expect([40, 41, 42]).toContain(await age(anna, kind, id, from));
    await anna.ask(`PUT /api/${kind}s/${id}`, {
      project: { ...project, title: 'Кот' },
      design: { ...design, updatedAt: '2031-01-01T00:00:00Z' },
      version: 1,
    });
    // The age counts from the new version, although `from` still names the one before it, which
    // the server also had.
    expect([0, 1, 2]).toContain(await age(anna, kind, id, from));
    // Null and not 0: the server never had a state `lost`, and Boris has no such work in his
    // account.
    expect([await age(anna, kind, id, 'lost'), await age(boris, kind, id, from)]).toEqual([null, null]);
  }
});

test('whoever has copies of somebody’s works learns which of them the server has, in their very state', async () => {
  const { signIn } = await openTestServer();
  const [anna, boris] = [await signIn('Анна'), await signIn('Борис')];
  const project = createProject('Звезда');
  const base64 = Buffer.from('fig-kiwi and a little more').toString('base64');
  const { createdAt, updatedAt } = project;
  const { body } = await anna.ask(`PUT /api/projects/${project.id}`, { project });
  await anna.ask('PUT /api/designs/logo', { design: { id: 'logo', title: 'Лого', createdAt, updatedAt, base64 } });
  const { checksum } = body.project;
  const ownerId = (await anna.ask('GET /api/session')).body.user.id;
  // Boris asks about works of Anna, so the owner is named in the request and isn't the one who is
  // signed in.
  const held = async (states: object) => (await boris.ask('POST /api/sync/held', { ownerId, states })).body.held;
  expect(await held({ [project.id]: checksum, logo: updatedAt })).toEqual([project.id, 'logo']);
  // Two known works in other states, and a known checksum under an id that doesn't exist: none of
  // them counts.
  expect(await held({ [project.id]: 'newer', logo: '2031-01-01T00:00:00Z', other: checksum })).toEqual([]);
});
