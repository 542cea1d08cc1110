/*
 * Checks the requests for shared projects: who may make them, and what archives, copies,
 * checkpoints, variants, comments, invitations, uploads and published works look like afterwards.
 * Each test opens a room of its own with openTestRoom, whose accounts act as owner, editor and
 * viewer and ask through `ask`, which resolves to a status and a body. Edits go over a socket from
 * `connect` instead, and tests usually wait for the 'operation' message that follows before they
 * rely on the edit. Where answers do not show enough, a test opens the database in the room's data
 * folder itself, to count rows or to run the review commands.
 */
import { createHash, randomBytes } from 'node:crypto';
import { expect, onTestFinished, test, vi } from 'vitest';
import { withDuration } from '#animation/document';
import { normaliseCollaborationProject, ticksPerFrame } from '#collaboration/document';
import { sharedStar, withLayer } from '#collaboration/document/testing';
import { termsVersion } from '../community/publishing';
import { review } from '../community/review';
import { openDatabase } from '../database/openDatabase';
import { openTestRoom, operation } from './testing/openTestRoom';

/**
 * Shared by the tests of this file, so one that wrote to it would change what later ones start
 * from. Rooms opened without a project of their own hold the same layers.
 */
const star = sharedStar();

test('each request is for those whom the project’s owner lets do that', async () => {
  const { anna, boris, vera, path, server } = await openTestRoom();
  // Goes to the server without any account. Injecting a plain string is a GET of that URL, so the
  // method in the request text is dropped and only the path is used.
  const stranger = {
    ask: async (request: string) => ({ status: (await server.inject(request.split(' ')[1])).statusCode }),
  };
  const anchor = { compositionId: null, timeTick: 0 };
  // The rows run in order and change the room as they go. In 'POST /leave' the editor and the
  // viewer leave, so their 403 in later rows is that of accounts outside the project. After 'POST
  // /archive' the owner can still read the history but gets 403 for a comment.
  const requests: [request: string, body: object | undefined, owner: number, editor: number, viewer: number][] = [
    ['GET ', undefined, 200, 200, 200],
    ['GET /members', undefined, 200, 200, 200],
    ['GET /invites', undefined, 200, 403, 403],
    ['POST /comments', { text: 'Ярче', anchor }, 204, 204, 403],
    ['GET /comments', undefined, 200, 200, 200],
    ['POST /checkpoints', { name: 'Черновик' }, 204, 204, 403],
    ['POST /variants', { name: 'Шире', scope: { layerId: 'star' } }, 204, 204, 403],
    ['POST /media/uploads', { sha256: 'a'.repeat(64), mime: 'image/png', size: 9 }, 200, 200, 403],
    ['PUT /members/nobody', { role: 'editor' }, 404, 403, 403],
    ['POST /leave', {}, 400, 204, 204],
    ['GET /history', undefined, 200, 403, 403],
    ['POST /archive', {}, 204, 403, 403],
    ['GET /history', undefined, 200, 403, 403],
    ['POST /comments', { text: 'Ярче', anchor }, 403, 403, 403],
  ];
  for (const [request, body, ...statuses] of requests) {
    // 'GET ' needs its trailing space: it splits into 'GET' and an empty rest, which asks for the
    // room's own path. Without the space, rest would be undefined and end up in the URL as a word.
    const [method, rest] = request.split(' ');
    // The three accounts ask at the same time, so the answers within one row must not depend on
    // who comes first.
    const answers = [anna, boris, vera].map(async ({ ask }) => (await ask(`${method} ${path}${rest}`, body)).status);
    // The request is part of both arrays so that a failure names the row it belongs to.
    expect([request, ...(await Promise.all(answers))]).toEqual([request, ...statuses]);
  }
  expect((await stranger.ask(`GET ${path}`)).status).toBe(401);
  expect((await anna.ask('GET /api/collaboration/projects')).body.projects).toMatchObject([{ archived: true }]);
});

test('the owner’s archive can be looked at and emptied, and the others keep copies, marked until they change them', async () => {
  const { anna, boris, path } = await openTestRoom(star);
  expect((await anna.ask('GET /api/collaboration/projects')).body.projects).toMatchObject([{ projectId: star.id }]);
  await anna.ask(`POST ${path}/archive`, {});
  const { room } = (await anna.ask(`GET ${path}`)).body;
  // An archived project is still readable for its owner, but the role that comes with it is
  // 'viewer'.
  expect(room).toMatchObject({ role: 'viewer', archived: true, project: { title: star.title } });
  expect((await boris.ask(`GET ${path}`)).status).toBe(403);
  const [copy] = (await boris.ask('GET /api/projects')).body.projects;
  expect(copy).toMatchObject({ project: { layers: star.layers }, wasShared: true });
  // A fresh copy has version 1, and the change has to name the version it is based on. Changing
  // the title is enough to make the copy an ordinary project, so `wasShared` is gone from the next
  // list.
  await boris.ask(`PUT /api/projects/${copy.id}`, { project: { ...copy.project, title: 'Моя' }, version: 1 });
  expect((await boris.ask('GET /api/projects')).body.projects[0].wasShared).toBeUndefined();
  expect((await boris.ask(`DELETE ${path}/archive`)).status).toBe(403);
  expect((await anna.ask(`DELETE ${path}/archive`)).status).toBe(204);
  expect((await anna.ask('GET /api/collaboration/projects')).body.projects).toEqual([]);
});

test('only a request that says so deletes a project, and only from the archive', async () => {
  const { anna, boris, path } = await openTestRoom(star);
  const statuses = async (...requests: string[]) =>
    Promise.all(requests.map(async (request) => (await anna.ask(request)).status));
  // The project is not in the archive yet, so the same request that deletes it later is refused
  // here and removes nothing.
  expect(await statuses(`DELETE ${path}/archive`)).toEqual([400]);
  await anna.ask(`POST ${path}/archive`, {});
  // What earlier pages ask when the owner leaves it.
  expect((await anna.ask(`POST ${path}/leave`, {})).status).toBe(400);
  // An array in toMatchObject must have the same length, so the two empty objects prove that the
  // other members are still recorded, although the editor can no longer open the project.
  expect((await anna.ask(`GET ${path}/members`)).body).toMatchObject({
    archived: true,
    members: [{ role: 'viewer' }, {}, {}],
  });
  expect((await boris.ask(`GET ${path}`)).status).toBe(403);
});

test('a year of work is deleted beside other requests, and until the end only history is gone', async () => {
  const { anna, path, room, dataFolder, connect } = await openTestRoom(star);
  // A second connection to the database that the server is using, to put rows in and to watch them
  // disappear.
  const database = openDatabase(dataFolder);
  onTestFinished(() => void database.close());
  // As if they had come before the first one.
  database.exec(`
    WITH RECURSIVE steps (revision) AS (SELECT 0 UNION ALL SELECT revision - 1 FROM steps WHERE revision > -99999)
    INSERT INTO roomOperations (roomId, revision, id, authorId, createdAt, label)
      SELECT '${room.id}', revision, 'step' || revision, '', '', '' FROM steps`);
  // The rows just inserted have the revisions 0 down to -99999, 100,000 in all, and so stay clear
  // of the 1 that the first real operation gets. They have no `changes`, which tells them apart
  // from that operation.
  const socket = await connect(anna);
  await socket.next('ready');
  socket.send({ type: 'operation', operation: operation('last', star, withLayer(star, 'star', { x: 7 })) });
  await socket.next('operation');
  await anna.ask(`POST ${path}/archive`, {});

  // "all" is quoted because it is a keyword in SQL. `unsaved` counts the rows that have changes,
  // and total gives 0 where sum would give null on an empty table.
  const steps = database.prepare<[], { all: number; unsaved: number }>(
    'SELECT count(*) AS "all", total(changes IS NOT NULL) AS unsaved FROM roomOperations',
  );
  const deletion = anna.ask(`DELETE ${path}/archive`);
  // With the real operation there are 100,001 rows, so a count below 100,000 means that at least
  // two are gone and the deletion has begun. Asking every millisecond is meant to catch it while
  // it is still going on.
  await vi.waitFor(() => expect(steps.get()?.all).toBeLessThan(100_000), { timeout: 5000, interval: 1 });
  // The deletion answers with 204, so a 200 can only come from the other request. It shows that
  // the server answers between the steps of a long deletion and that the project can still be read
  // then.
  expect(await Promise.race([deletion, anna.ask(`GET ${path}`)])).toMatchObject({ status: 200 });
  // The one operation with changes is still there while history rows are already going, so a
  // deletion that stops here has cost nothing but history.
  expect(steps.get()?.unsaved).toBe(1);
  expect((await deletion).status).toBe(204);
  expect(steps.get()?.all).toBe(0);
});

test('whoever worked in a project keeps a copy when they are removed, and another one of what they did later', async () => {
  const { anna, boris, vera, path, connect, invite } = await openTestRoom(star);
  // `from` has to be the x that the room holds at that moment, because the operation is made from
  // the difference between the two projects. That is why the calls below go 5, then 5 to 6, then 6
  // to 7.
  const draw = async (id: string, x: number, from: number) => {
    const socket = await connect(boris);
    await socket.next('ready');
    const before = withLayer(star, 'star', { x: from });
    socket.send({ type: 'operation', operation: operation(id, before, withLayer(star, 'star', { x })) });
    await socket.next('operation');
  };
  const remove = (userId: string) => anna.ask(`DELETE ${path}/members/${userId}`);
  const copies = async ({ ask }: typeof boris) => (await ask('GET /api/projects')).body.projects;
  await draw('first', 5, star.layers[0].x);
  // Both are removed at the same time, but only the editor has changed something. The viewer
  // therefore ends up without a copy.
  await Promise.all([remove(boris.userId), remove(vera.userId)]);
  expect(await copies(vera)).toEqual([]);
  const [copy] = await copies(boris);
  expect(copy).toMatchObject({ project: { layers: [{ x: 5 }, {}, {}] }, wasShared: true });

  // One that nobody changed gives way to the later one.
  await invite(boris, 'editor');
  await draw('second', 6, 5);
  await remove(boris.userId);
  // The id is the same and the version has gone from 1 to 2: the untouched copy was replaced in
  // place instead of getting a second one beside it.
  expect(await copies(boris)).toMatchObject([{ id: copy.id, version: 2, project: { layers: [{ x: 6 }, {}, {}] } }]);

  // The new title makes this copy the editor's own. The next removal must leave it alone and put
  // another copy beside it, which is the second in the list and starts again at version 1.
  await boris.ask(`PUT /api/projects/${copy.id}`, { project: { ...copy.project, title: 'Моя' }, version: 2 });
  await invite(boris, 'editor');
  await draw('third', 7, 6);
  await remove(boris.userId);
  const [, later] = await copies(boris);
  await boris.ask(`PUT /api/projects/${later.id}`, { project: { ...later.project, title: 'Ещё одна' }, version: 1 });
  await invite(boris, 'editor');
  await anna.ask(`POST ${path}/archive`, {});
  await anna.ask('DELETE /api/account', { confirmation: 'DELETE' });
  // Exactly three. The archive gives a copy with x at 7 although the editor has drawn nothing
  // since coming back, and the end of the owner's account right after it adds no fourth.
  expect(await copies(boris)).toMatchObject([
    { project: { title: 'Моя' } },
    { project: { title: 'Ещё одна' } },
    { project: { title: star.title, layers: [{ x: 7 }, {}, {}] }, wasShared: true },
  ]);
});

test('the copies of all members take the room of one, for as long as somebody has it unchanged', async () => {
  const { anna, boris, vera, path, dataFolder } = await openTestRoom(star);
  const database = openDatabase(dataFolder);
  onTestFinished(() => void database.close());
  // pluck makes get return the bare count instead of a row object.
  const countStored = () => database.prepare('SELECT count(*) FROM givenProjects').pluck().get();
  await anna.ask(`POST ${path}/archive`, {});
  // Two members have received a copy, yet one row holds the content for both.
  expect(countStored()).toBe(1);
  const [{ id, project, checksum }] = (await boris.ask('GET /api/projects')).body.projects;
  // From here on the editor has a project of their own, and the viewer is the last one who relies
  // on the stored row.
  await boris.ask(`PUT /api/projects/${id}`, { project: { ...project, title: 'Моя' }, version: 1, checksum });
  const { body } = await vera.ask('POST /api/projects/list', { versions: {}, withoutContent: true });
  // The viewer's entry has the id and checksum that the editor saw before changing theirs, so that
  // change has not reached it. The list leaves the content out, and the next request fetches it by
  // id.
  expect(body.projects).toEqual([{ id, version: 1, checksum, byteLength: expect.any(Number) }]);
  expect((await vera.ask(`GET /api/projects/${id}`)).body.project.project).toEqual(project);
  // With the last unchanged copy gone nobody needs the stored row, so it has to go as well.
  await vera.ask(`DELETE /api/projects/${id}?version=1`);
  expect(countStored()).toBe(0);
});

test('whoever kept states of a project under a name has them as copies when it ends, and nobody else does', async () => {
  // The names of the copies have to be told apart, however long the project's own is.
  const project = { ...star, title: 'Я'.repeat(140) };
  const { anna, boris, vera, path, connect } = await openTestRoom(project);
  await boris.ask(`POST ${path}/checkpoints`, { name: 'Начало' });
  await anna.ask(`POST ${path}/checkpoints`, { name: 'Своё' });
  await boris.ask(`POST ${path}/variants`, { name: 'Запасной', scope: { layerId: 'star' } });
  const socket = await connect(boris);
  await socket.next('ready');
  // The move comes after the checkpoints and the variant were kept. The copy of the project itself
  // therefore has x at 5, while the copies of the kept states have the x that the star started
  // with.
  const moved = withLayer(project, 'star', { x: 5, y: 6 });
  socket.send({ type: 'operation', operation: operation('move', project, moved) });
  await socket.next('operation');
  await anna.ask(`POST ${path}/archive`, {});
  const copies = async ({ ask }: typeof boris) =>
    (await ask('GET /api/projects')).body.projects.map(
      ({ project: { title, layers } }: { project: typeof star }) => [title, layers[0].x] as const,
    );
  const { x } = star.layers[0];
  // A copy's title stays within 140 characters by shortening the project's part. ' · Запасной'
  // takes 11 and leaves 129, ' · Начало' takes 9 and leaves 131. Both sides are sorted because the
  // order of the copies does not matter here, and the owner's checkpoint must not be among them.
  expect((await copies(boris)).sort()).toEqual(
    [
      [project.title, 5],
      [`${'Я'.repeat(129)} · Запасной`, x],
      [`${'Я'.repeat(131)} · Начало`, x],
    ].sort(),
  );
  // The viewer kept no state under a name and gets just the project as it was at the end.
  expect(await copies(vera)).toEqual([[project.title, 5]]);
});

// Each case turns the project into one that the kept layer no longer fits as it is. In the first
// the layer is missing. In the second the duration is 1, an outPoint of more than 1 is cut to 1,
// and the tracks are emptied so that no keyframe lies past the new end.
test.each<[string, (project: typeof star) => typeof star]>([
  ['layer was deleted', (project) => ({ ...project, layers: project.layers.filter(({ id }) => id !== 'star') })],
  [
    'composition became shorter',
    (project) => ({
      ...project,
      duration: 1,
      layers: project.layers.map((layer) => ({ ...layer, outPoint: Math.min(layer.outPoint, 1), tracks: {} })),
    }),
  ],
])('a variant comes as a copy that can be opened, too, when its %s before the project ended', async (_, change) => {
  const { anna, boris, path, connect } = await openTestRoom(star);
  await boris.ask(`POST ${path}/variants`, { name: 'Запасной', scope: { layerId: 'star' } });
  const socket = await connect(boris);
  await socket.next('ready');
  socket.send({ type: 'operation', operation: operation('change', star, change(star)) });
  await socket.next('operation');
  await anna.ask(`POST ${path}/archive`, {});
  const { projects } = (await boris.ask('GET /api/projects')).body;
  // The editor also gets a copy of the project's last state, so the variant's copy is found by the
  // end of its title.
  const copy = projects.find(({ project }: { project: typeof star }) => project.title.endsWith('Запасной'));
  // The layer comes back exactly as it was when the variant was kept, not cut to the shorter film.
  // The check after it makes sure that the project around it is still a valid document with that
  // layer in it.
  expect(copy.project.layers.find(({ id }: { id: string }) => id === 'star')).toEqual(star.layers[0]);
  expect(() => normaliseCollaborationProject(copy.project)).not.toThrow();
});

test('when an account ends, others keep copies of the projects that it shared', async () => {
  const { anna, boris, vera } = await openTestRoom(star);
  await anna.ask('DELETE /api/account', { confirmation: 'DELETE' });
  // The viewer gets a copy here too, without having changed anything. That differs from being
  // removed as a member, where only those who worked in the project keep one.
  for (const { ask } of [boris, vera]) {
    expect((await ask('GET /api/projects')).body.projects).toMatchObject([{ project: { title: star.title } }]);
    expect((await ask('GET /api/collaboration/projects')).body.projects).toEqual([]);
  }
});

test('who may edit a shared project may publish it, and its owner can withdraw that', async () => {
  const { anna, boris, vera, path } = await openTestRoom();
  const work = { projectId: path.split('/').at(-1), title: 'Звезда', description: '' };
  // Both accept the terms, so the 403 that the viewer gets next comes from the role and not from
  // terms that were not accepted.
  for (const { ask } of [boris, vera]) await ask('POST /api/community/terms', { version: termsVersion });
  // The viewer may neither publish the project nor withdraw what the editor has published from it.
  expect((await vera.ask('POST /api/community', work)).status).toBe(403);
  const { id } = (await boris.ask('POST /api/community', work)).body.work;
  expect((await vera.ask(`DELETE /api/community/${id}`)).status).toBe(403);
  // She sees it though she wants to see nothing else of him.
  await anna.ask('POST /api/blocked-authors', { authorId: boris.userId });
  expect((await anna.ask('GET /api/community')).body.works).toMatchObject([{ id }]);
  expect((await anna.ask(`GET /api/community/${id}`)).body.work.mayWithdraw).toBe(true);
  expect((await anna.ask(`DELETE /api/community/${id}`)).status).toBe(204);
});

test('an invitation works until it is revoked, or somebody is removed who could come back by it with another account', async () => {
  const { anna, boris, vera, path, signIn } = await openTestRoom();
  const invite = async () => (await anna.ask(`POST ${path}/invites`, { role: 'editor' })).body;
  const join = ({ ask }: typeof vera, token: string) => ask('POST /api/collaboration/join', { token });
  const first = await invite();
  // The viewer is a member already, so an invitation for editors lets them in without raising
  // their role.
  expect((await join(vera, first.token)).body.room.role).toBe('viewer');
  await boris.ask(`POST ${path}/leave`, {});
  // Leaving of one's own accord does not use up or revoke the invitation, so the editor can return
  // by the same token.
  expect((await join(boris, first.token)).status).toBe(200);
  await anna.ask(`DELETE ${path}/members/${vera.userId}`);
  // Removing the viewer has revoked the invitation for everybody. It is refused for a fresh
  // account as well, since the removed person could otherwise return under another name.
  for (const guest of [vera, await signIn('Вера 2')]) expect((await join(guest, first.token)).status).toBe(404);
  expect((await anna.ask(`GET ${path}/invites`)).body.invites).toEqual([]);

  // The server's clock was ahead until now.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() - 86_400_000 });
  onTestFinished(() => void vi.useRealTimers());
  const second = await invite();
  // The membership ended with the removal, so this time the role comes from the invitation.
  expect((await join(vera, second.token)).body.room.role).toBe('editor');
  await anna.ask(`DELETE ${path}/invites/${second.id}`);
  expect((await join(await signIn('Галя'), second.token)).status).toBe(404);
});

test('whoever may only look on from now on does not edit again by an old invitation, with whichever account', async () => {
  const { anna, boris, path, signIn } = await openTestRoom();
  const invite = async (role: string) => (await anna.ask(`POST ${path}/invites`, { role })).body.token;
  const join = ({ ask }: typeof boris, token: string) => ask('POST /api/collaboration/join', { token });
  const [forEditors, forViewers] = [await invite('editor'), await invite('viewer')];
  // Making the editor a viewer also has to end the invitation for editors, or leaving and joining
  // again would bring the old role back. The one for viewers gives no more than the new role and
  // keeps working.
  await anna.ask(`PUT ${path}/members/${boris.userId}`, { role: 'viewer' });
  await boris.ask(`POST ${path}/leave`, {});
  for (const guest of [boris, await signIn('Борис 2')]) {
    expect((await join(guest, forEditors)).status).toBe(404);
    expect((await join(guest, forViewers)).body.room.role).toBe('viewer');
  }
});

test('a project keeps 100 states, also when many are kept at once', async () => {
  const { anna, boris, path } = await openTestRoom();
  // All 130 requests are started before any is awaited, half from each account. Exactly 100 may
  // succeed, so no other request may slip in between counting the states and adding one.
  const answers = Array.from({ length: 130 }, (_, number) =>
    [anna, boris][number % 2].ask(`POST ${path}/checkpoints`, { name: `${number}` }),
  );
  expect((await Promise.all(answers)).filter(({ status }) => status === 204)).toHaveLength(100);
  expect((await anna.ask(`GET ${path}/checkpoints`)).body.checkpoints).toHaveLength(100);
});

test('what a restored state replaces is kept beside the 100 that people have named, the newest five times', async () => {
  const { anna, boris, path, connect } = await openTestRoom(star);
  const socket = await connect(boris);
  await Promise.all(Array.from({ length: 100 }, (_, k) => anna.ask(`POST ${path}/checkpoints`, { name: `${k}` })));
  const list = async () => (await anna.ask(`GET ${path}/checkpoints`)).body.checkpoints;
  // All 100 checkpoints hold the same starting state, so it does not matter which of them comes
  // first.
  const [{ id }] = await list();
  for (let x = 1; x <= 7; x++) {
    socket.send({ type: 'operation', operation: operation(`${x}`, star, withLayer(star, 'star', { x })) });
    await socket.next('operation');
    // Each round adds two revisions, the edit and then the restoring. In round 1 the edit is
    // revision 1 and the restoring 2; in round 7 they are 13 and 14.
    const expectedRevision = 2 * x - 1;
    expect((await anna.ask(`POST ${path}/checkpoints/${id}/restore`, { expectedRevision })).status).toBe(204);
    // The restoring reaches the socket as an operation too. Unless it is taken here, the next
    // round would mistake it for its own edit.
    await socket.next('operation');
  }
  // Seven restorings replaced the revisions 1, 3, 5, 7, 9, 11 and 13. The newest five of them stay
  // and 3 and 1 are dropped, which together with revision 0 and the 100 named states makes 106.
  const kept = (await list()).filter(({ isAutomatic }: { isAutomatic: number }) => isAutomatic);
  expect(await list()).toHaveLength(106);
  // The last one was kept when somebody went on.
  expect(kept.map(({ revision }: { revision: number }) => revision)).toEqual([13, 11, 9, 7, 5, 0]);
  expect((await anna.ask(`GET ${path}/checkpoints/${kept[0].id}`)).body.project.layers[0].x).toBe(7);
  // The automatic states do not count towards the limit, but the 100 named ones have reached it,
  // so one more is refused.
  expect((await anna.ask(`POST ${path}/checkpoints`, { name: '101' })).status).toBe(400);
});

test('a kept state comes back as an operation, which can be undone like any other', async () => {
  const { anna, boris, path, connect } = await openTestRoom(star);
  const socket = await connect(boris);
  await anna.ask(`POST ${path}/checkpoints`, { name: 'Начало' });
  const moved = withLayer(star, 'star', { x: 5 });
  // This operation names itself in `undoOf`, which must not make it count as undone.
  socket.send({ type: 'operation', operation: { ...operation('move', star, moved), undoOf: 'move' } });
  await socket.next('operation');
  socket.send({ type: 'operation', operation: { ...operation('undo', moved, star), undoOf: 'move' } });
  await socket.next('operation');
  socket.send({ type: 'operation', operation: { ...operation('redo', star, moved), undoOf: 'undo' } });
  await socket.next('operation');

  const { checkpoints } = (await anna.ask(`GET ${path}/checkpoints`)).body;
  const { id } = checkpoints.find(({ name }: { name: string }) => name === 'Начало');
  expect((await anna.ask(`GET ${path}/checkpoints/${id}`)).body.project).toEqual(star);
  const restored = await anna.ask(`POST ${path}/checkpoints/${id}/restore`, { expectedRevision: 3 });
  expect(restored.status).toBe(204);
  // Three operations came before, so this is revision 4. Its single change starts from x at 5, the
  // value that 'redo' had brought back.
  expect(await socket.next('operation')).toMatchObject({ revision: 4, operation: { changes: [{ before: 5 }] } });
  const { history, hasMore } = (await boris.ask(`GET ${path}/history`)).body;
  expect(hasMore).toBe(false);
  expect(history).toMatchObject([
    { revision: 4, label: 'Восстановление контрольной версии', author: { displayName: 'Анна' } },
    { id: 'redo', undoOf: 'undo', author: { displayName: 'Борис' } },
    { id: 'undo', undone: true },
    { id: 'move' },
  ]);
  // 'undo' took 'move' back, but 'redo' then took 'undo' back, so 'undo' is the one marked and
  // 'move' is in effect again.
  expect(history[3]).not.toHaveProperty('undone');
});

test('a state is restored in the middle of what others do, and all that it replaces is kept', async () => {
  const { anna, boris, path, connect } = await openTestRoom(star);
  const socket = await connect(boris);
  await anna.ask(`POST ${path}/checkpoints`, { name: 'Начало' });
  const [{ id }] = (await anna.ask(`GET ${path}/checkpoints`)).body.checkpoints;
  const at = (y: number) => withLayer(star, 'star', { y });
  const move = (y: number) => socket.send({ type: 'operation', operation: operation(`${y}`, at(y - 1), at(y)) });
  const first = (star.layers[0].y ?? 0) + 1;
  move(first);
  await socket.next('operation');
  // Started without waiting for the answer, and from revision 0 although the first move has
  // already made it 1. Being behind in this way must not make it fail.
  const restoring = anna.ask(`POST ${path}/checkpoints/${id}/restore`, { expectedRevision: 0 });
  for (let step = 1; step < 200; step++) {
    move(first + step);
    // The short pause after every tenth move lets the server work in between, so that the
    // restoring can fall among the moves instead of after them all.
    if (step % 10 === 0) await new Promise((resolve) => setTimeout(resolve, 1));
  }
  expect((await restoring).status).toBe(204);
  const { history } = (await anna.ask(`GET ${path}/history`)).body;
  const { revision } = history.find(({ label }: { label: string }) => label.startsWith('Восстановление'));
  const [kept] = (await anna.ask(`GET ${path}/checkpoints`)).body.checkpoints;
  // The list begins with the newest state, which must be the one directly before the restoring,
  // with no move lost in between.
  expect(kept.revision).toBe(revision - 1);
  const { project } = (await anna.ask(`GET ${path}/checkpoints/${kept.id}`)).body;
  // Move n has revision n and puts y at first + n - 1. If the restoring is revision 12, the kept
  // state is revision 11 with y at first + 10, which is first + 12 - 2.
  expect(project.layers[0].y).toBe(first + revision - 2);
});

test('a state too different for one operation comes with a new connection', async () => {
  // The last of the 4500 keyframes is at 4499 / 60, just under 75 and so within the duration of
  // 90. The name is part of each id, so the tracks of 'a' and 'b' have no keyframe in common.
  const track = (name: string) =>
    Array.from({ length: 4500 }, (_, k) => ({ id: name + k, time: k / 60, value: 1, easing: 'linear' as const }));
  const keyed = (name: string) => ({ x: track(name), y: track(name), rotation: track(name) });
  const still = withLayer({ ...star, duration: 90, fps: 60 }, 'star', { tracks: {} });
  const [before, after] = [
    withLayer(still, 'star', { tracks: keyed('a') }),
    withLayer(still, 'star', { tracks: keyed('b') }),
  ];
  const { anna, boris, path, connect } = await openTestRoom(before);
  await anna.ask(`POST ${path}/checkpoints`, { name: 'Начало' });
  const socket = await connect(boris);
  // The change is made in two operations, first removing the 13,500 old keyframes and then adding
  // as many new ones. The restoring would have to do both in one.
  socket.send({ type: 'operation', operation: operation('empty', before, still) });
  socket.send({ type: 'operation', operation: operation('fill', still, after) });
  await socket.next('operation');
  await socket.next('operation');
  const [{ id }] = (await anna.ask(`GET ${path}/checkpoints`)).body.checkpoints;
  const restored = await anna.ask(`POST ${path}/checkpoints/${id}/restore`, { expectedRevision: 2 });
  // The answer says that no operation was sent. The sockets are closed with 1012, the code for a
  // service restart, and the restored project comes with the 'ready' of the next connection, as
  // revision 3 after the two edits.
  expect(restored.body).toEqual({ isStep: false });
  expect(await socket.closed).toBe(1012);
  const { room } = await (await connect(boris, ['fill'])).next('ready');
  expect(room).toMatchObject({ revision: 3, project: before });
});

test('a variant of a layer or of one property takes the layer’s place', async () => {
  const { anna, boris, vera, path, connect } = await openTestRoom(star);
  const socket = await connect(vera);
  await boris.ask(`POST ${path}/variants`, { name: 'Слой', scope: { layerId: 'star' } });
  await boris.ask(`POST ${path}/variants`, { name: 'Икс', scope: { layerId: 'star', property: 'x' } });
  // The newest variant comes first, so the one for a property, made second, is the first in the
  // list.
  const [{ id: property }, { id: whole }] = (await vera.ask(`GET ${path}/variants`)).body.variants;
  const { savedLayer, version } = (await boris.ask(`GET ${path}/variants/${whole}`)).body;
  const edited = { savedLayer: { ...savedLayer, x: 77, opacity: 50, tracks: {} }, expectedVersion: version };
  expect((await anna.ask(`PUT ${path}/variants/${whole}`, edited)).status).toBe(204);
  // The owner's save has raised the version, so the same `expectedVersion` is out of date now and
  // the editor would overwrite a change without having seen it.
  expect((await boris.ask(`PUT ${path}/variants/${whole}`, edited)).status).toBe(409);
  expect((await boris.ask(`PUT ${path}/variants/${property}`, { ...edited, savedLayer: {} })).status).toBe(400);
  // Succeeds with the version read before, so the refused save above has not raised it.
  expect((await boris.ask(`PUT ${path}/variants/${property}`, edited)).status).toBe(204);

  const apply = async (id: string, expectedRevision: number) =>
    (await boris.ask(`POST ${path}/variants/${id}/apply`, { expectedRevision, expectedVariantVersion: 2 })).status;
  expect(await apply(property, 0)).toBe(204);
  // The operation touches nothing of the layer but x and what belongs to its track. The opacity of
  // 50 that was saved with the variant is left out, so the layer still has 100 afterwards.
  expect(
    (await socket.next('operation')).operation.changes.map(({ path }: { path: string[] }) => path.slice(4)),
  ).toEqual(expect.arrayContaining([['x'], ['tracks', 'x', 'first'], ['tracks', 'x', 'second']]));
  expect((await vera.ask(`GET ${path}`)).body.room.project.layers[0]).toMatchObject({ x: 77, opacity: 100 });
  // The project has moved on since revision 0, but the variant is applied all the same. As it
  // covers the whole layer, the opacity becomes 50 this time.
  expect(await apply(whole, 0)).toBe(204);
  expect((await vera.ask(`GET ${path}`)).body.room.project.layers[0]).toMatchObject({ x: 77, opacity: 50 });
});

test('a variant still fits after its film has become shorter, and keeps all that it had', async () => {
  const track = [0, 2].map((time) => ({ id: `at-${time}`, time, value: time * 100, easing: 'linear' as const }));
  const moving = withLayer(star, 'star', { tracks: { y: track } });
  const { boris, path, connect } = await openTestRoom(moving);
  await boris.ask(`POST ${path}/variants`, { name: 'Слой', scope: { layerId: 'star' } });
  const [{ id }] = (await boris.ask(`GET ${path}/variants`)).body.variants;
  const socket = await connect(boris);
  const shorter = withDuration(moving, { duration: 1, fps: moving.fps }, moving);
  socket.send({ type: 'operation', operation: operation('shorter', moving, shorter) });
  await socket.next('operation');

  // The layer still has its old outPoint and the keyframe at 2, past the end of the film that now
  // lasts 1. It is stored and returned unchanged, since fitting it in is left to applying.
  const savedLayer = { ...moving.layers[0], x: 7 };
  expect((await boris.ask(`PUT ${path}/variants/${id}`, { savedLayer, expectedVersion: 1 })).status).toBe(204);
  expect((await boris.ask(`GET ${path}/variants/${id}`)).body.savedLayer).toEqual(savedLayer);
  const applying = { expectedRevision: 1, expectedVariantVersion: 2 };
  expect((await boris.ask(`POST ${path}/variants/${id}/apply`, applying)).status).toBe(204);
  const { duration, layers } = (await boris.ask(`GET ${path}`)).body.room.project;
  // Applying cuts the layer to the film. The track rises in a straight line from 0 at 0 to 200 at
  // 2, so a keyframe of 100 stands at the new end, 1.
  expect([duration, layers[0]]).toMatchObject([
    1,
    { x: 7, outPoint: 1, tracks: { y: [{ value: 0 }, { value: 100 }] } },
  ]);
});

test('a comment stays at its moment when the film gets another frame rate', async () => {
  const { boris, path, connect } = await openTestRoom(star);
  // One second in ticks. They count parts of a frame, so the same moment has half as many at half
  // the frame rate: the comment from second 1 to 2 moves from ticks `second` and 2 * `second` to
  // half of each.
  const second = star.fps * ticksPerFrame;
  await boris.ask(`POST ${path}/comments`, { text: 'Тише', anchor: { timeTick: second, endTick: 2 * second } });
  const socket = await connect(boris);
  socket.send({ type: 'operation', operation: operation('slower', star, { ...star, fps: star.fps / 2 }) });
  await socket.next('operation');
  const [{ anchor }] = (await boris.ask(`GET ${path}/comments`)).body.comments;
  expect(anchor).toEqual({ timeTick: second / 2, endTick: second });
});

test('whoever has the comments already gets them again only once something is new', async () => {
  const { anna, boris, path } = await openTestRoom(star);
  const anchor = { compositionId: null, timeTick: 0 };
  await anna.ask(`POST ${path}/comments`, { text: 'Ярче', anchor });
  const { state, comments } = (await boris.ask(`GET ${path}/comments`)).body;
  expect(comments).toHaveLength(1);
  // Sends back the `state` that came with the comments. As long as it is current the answer holds
  // nothing else, and a reply to an old comment is enough to get the comments again.
  const ask = async () => (await boris.ask(`GET ${path}/comments?known=${state}`)).body;
  expect(await ask()).toEqual({ state });
  await anna.ask(`POST ${path}/comments/${comments[0].id}/replies`, { text: 'Хорошо' });
  expect(await ask()).toMatchObject({ comments: [{ replies: [{ text: 'Хорошо' }] }] });
});

test('nobody can fill the comments so that the others have no room left', async () => {
  const { anna, boris, path } = await openTestRoom();
  const say = async ({ ask }: typeof anna) =>
    (await ask(`POST ${path}/comments`, { text: 'Ярче', anchor: { compositionId: null, timeTick: 0 } })).status;
  // One more than a single person may write. They are sent together, and exactly one is turned
  // away with 429, while the owner can still comment afterwards.
  const statuses = await Promise.all(Array.from({ length: 301 }, () => say(boris)));
  expect(statuses.filter((status) => status === 429)).toHaveLength(1);
  expect(await say(anna)).toBe(204);
});

test('comments stay with their replies when their author is blocked, takes them back or is gone', async () => {
  const { anna, boris, vera, path, dataFolder } = await openTestRoom();
  const anchor = { compositionId: null, timeTick: 5_000_000, layerId: 'star' };
  const comments = async ({ ask }: typeof anna) => (await ask(`GET ${path}/comments`)).body.comments;
  await boris.ask(`POST ${path}/comments`, { text: 'Ярче', anchor });
  const [{ id }] = await comments(anna);
  await anna.ask(`POST ${path}/comments/${id}/replies`, { text: 'Хорошо' });
  await anna.ask(`PUT ${path}/comments/${id}`, { resolved: true });
  await vera.ask(`PUT ${path}/discussion-blocks/${anna.userId}`, { blocked: true });
  // The block hides the owner's reply from the viewer but keeps its place, and the editor's
  // comment above it stays readable. The block also appears in the list for the whole account.
  expect(await comments(vera)).toMatchObject([
    { text: 'Ярче', anchor, resolved: true, blocked: false, replies: [{ text: '', blocked: true }] },
  ]);
  expect((await vera.ask('GET /api/blocked-authors')).body.authors).toMatchObject([{ id: anna.userId }]);
  expect((await vera.ask(`DELETE ${path}/discussion/comment/${id}`)).status).toBe(403);
  expect((await vera.ask(`POST ${path}/discussion/comment/${id}/report`, { reason: 'spam' })).status).toBe(204);
  const database = openDatabase(dataFolder);
  // The report puts the comment on the list for review with its reason, text and author. Approving
  // it clears the list and leaves the comment where it is.
  expect(review(database, dataFolder, ['review'])).toBe(`${id}  comment, reported: spam\n  Ярче\n  by Борис, @Борис`);
  expect(review(database, dataFolder, ['approve', id])).toBe('The comment stays.');
  expect(review(database, dataFolder, ['review'])).toBe('Nothing waits for review.');
  database.close();
  await boris.ask(`DELETE ${path}/discussion/comment/${id}`);
  await boris.ask('DELETE /api/account', { confirmation: 'DELETE' });
  // The comment is emptied and its author replaced by 'deleted', but the entry stays because the
  // owner's reply hangs on it.
  expect(await comments(anna)).toMatchObject([
    { text: '', removed: true, author: { id: 'deleted' }, replies: [{ text: 'Хорошо' }] },
  ]);
});

test('nothing that somebody wrote can be read once their account has ended, and what they kept stays', async () => {
  const { anna, boris, path } = await openTestRoom(star);
  await anna.ask(`POST ${path}/comments`, { text: 'Ярче?', anchor: { timeTick: 0 } });
  const [{ id }] = (await anna.ask(`GET ${path}/comments`)).body.comments;
  await boris.ask(`POST ${path}/comments/${id}/replies`, { text: 'Личное' });
  await boris.ask(`POST ${path}/checkpoints`, { name: 'Личное' });
  await boris.ask(`POST ${path}/variants`, { name: 'Личное', scope: { layerId: star.layers[0].id } });
  await boris.ask('DELETE /api/account', { confirmation: 'DELETE' });
  const lists = ['comments', 'checkpoints', 'variants'].map(
    async (list) => (await anna.ask(`GET ${path}/${list}`)).body,
  );
  const [{ comments }, { checkpoints }, { variants }] = await Promise.all(lists);
  expect(comments).toMatchObject([{ text: 'Ярче?', replies: [{ text: '', removed: true }] }]);
  // The name was the editor's own text and gives way to a neutral one. The state still counts as
  // named by a person, with `isAutomatic` at 0, and its project can still be opened.
  expect(checkpoints).toMatchObject([{ name: 'Версия без названия', author: { id: 'deleted' }, isAutomatic: 0 }]);
  expect(variants).toMatchObject([{ name: 'Вариант без названия', author: { id: 'deleted' } }]);
  expect((await anna.ask(`GET ${path}/checkpoints/${checkpoints[0].id}`)).body.project).toEqual(star);
});

test('a picture arrives in parts, each as often as the network likes, and is checked', async () => {
  const { boris, vera, path } = await openTestRoom();
  // Parts hold up to 196,608 bytes, so these 250,000 need two, the second with 53,392.
  const bytes = randomBytes(250_000);
  const sha256 = createHash('sha256').update(bytes).digest('hex');
  const picture = { sha256, mime: 'image/png', size: bytes.length };
  const start = async () => (await boris.ask(`POST ${path}/media/uploads`, picture)).body;
  const part = (offset: number, source = bytes) =>
    boris.ask(`PUT ${path}/media/uploads/${sha256}`, {
      offset,
      data: source.subarray(offset, offset + 196_608).toString('base64'),
    });
  const complete = () => boris.ask(`POST ${path}/media/uploads/${sha256}/complete`, {});

  await start();
  // A first part from other bytes makes the size right and the hash wrong, so completing has to
  // fail. The upload then begins again at offset 0.
  await part(0, randomBytes(250_000));
  await part(196_608);
  expect((await complete()).status).toBe(400);

  expect(await start()).toEqual({ complete: false, uploadId: sha256, offset: 0 });
  // The second part cannot come before the first. A part that has arrived already may be sent
  // again, though, and gets the same answer as the first time.
  expect((await part(196_608)).status).toBe(409);
  expect((await part(0)).body).toEqual({ offset: 196_608 });
  expect((await part(0)).body).toEqual({ offset: 196_608 });
  // Starting again in the middle tells where to go on, so a broken upload does not have to begin
  // anew.
  expect((await start()).offset).toBe(196_608);
  await part(196_608);
  expect((await complete()).body).toEqual(picture);
  // Completing twice gives the same answer, which helps when the first one was lost on the way.
  expect((await complete()).body).toEqual(picture);
  expect((await start()).complete).toBe(true);

  expect((await vera.ask(`GET ${path}/media/${sha256}`)).body).toEqual(picture);
  // Asks for more than is left. Only the last 53,392 bytes come, and `nextOffset` equals the size,
  // which marks the end.
  const { data, ...place } = (await vera.ask(`GET ${path}/media/${sha256}/chunks?offset=196608&length=196608`)).body;
  expect(place).toEqual({ offset: 196_608, nextOffset: 250_000 });
  expect(Buffer.from(data, 'base64')).toEqual(bytes.subarray(196_608));
  // One byte more than a part may hold.
  expect((await vera.ask(`GET ${path}/media/${sha256}/chunks?offset=0&length=196609`)).status).toBe(400);
});

test('whoever takes part can publish a shared project, again as the same work, until their access ends', async () => {
  const { anna, boris, room, path } = await openTestRoom();
  await boris.ask('POST /api/community/terms', { version: termsVersion });
  const publish = (title: string) => boris.ask('POST /api/community', { projectId: room.id, title, description: '' });
  const { work } = (await publish('Звезда')).body;
  expect(work).toMatchObject({ author: { id: boris.userId }, project: { title: 'Звезда', layers: star.layers } });
  // Publishing the same project again changes the existing work instead of adding another one.
  expect((await publish('Большая звезда')).body.work).toMatchObject({ id: work.id, title: 'Большая звезда' });
  // Publishing leaves no copy among the editor's own projects.
  expect((await boris.ask('GET /api/projects')).body.projects).toEqual([]);
  await anna.ask(`DELETE ${path}/members/${boris.userId}`);
  expect((await publish('Чужая звезда')).status).toBe(404);
});
