/*
 * Drives the live connections of a shared project from outside, with test browsers that ask over
 * HTTP and talk over sockets, and checks what each page is told and with which code it is closed.
 * Every test opens a room of its own, in which Anna is the owner, Boris an editor and Vera a
 * viewer. A test sends through one socket and awaits the answer with `next(type)`, or the end with
 * `closed`; these waits also fix the order in which the server sees things. What the tests share
 * is a starting project and a helper that moves its one star.
 */
import { randomBytes } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import { expect, test, vi } from 'vitest';
import { createLayer } from '#animation/document';
import { archivedReason, sharedLimits } from '#collaboration/document';
import { sharedStar, withLayer } from '#collaboration/document/testing';
import { plainBodySize } from '../../answers/bodySizes';
import type { TestBrowser } from '../../testing/openTestServer';
import { openTestRoom, operation } from '../testing/openTestRoom';

const star = sharedStar();
/**
 * `from` has to be the project as the server has it by then. Once x has changed, a move made from
 * the untouched star is a conflict.
 */
const move = (id: string, x: number, from = star) => operation(id, from, withLayer(from, 'star', { x }));

test('an operation goes to everybody as the next revision, and one that is known only gets its receipt again', async () => {
  const { anna, boris, connect } = await openTestRoom(star);
  const [one, other] = [await connect(anna), await connect(boris)];
  expect(await one.next('ready')).toMatchObject({ room: { revision: 0, role: 'owner' }, acknowledgedOperationIds: [] });
  await other.next('ready');
  one.send({ type: 'operation', operation: move('first', 5) });
  for (const socket of [one, other])
    expect(await socket.next('operation')).toMatchObject({ operation: { id: 'first' }, revision: 1 });

  // The same id again is a repeat, not an edit: the revision stays 1, and the receipt goes to the
  // sender alone.
  one.send({ type: 'operation', operation: move('first', 5) });
  expect(await one.next('operation')).toMatchObject({ operation: { id: 'first' }, revision: 1 });
  // Made from the star before it moved, while the server already has x at 5, hence 409 and not
  // 400.
  other.send({ type: 'operation', operation: move('late', 7) });
  expect(await other.next('error')).toMatchObject({ status: 409, operationId: 'late' });
  // A change that no state of the project would allow is refused with 400. The id comes along, so
  // that the page can tell which operation it was.
  other.send({ type: 'operation', operation: { ...move('odd', 7), changes: [{ path: ['owner'] }] } });
  expect(await other.next('error')).toMatchObject({ status: 400, operationId: 'odd' });
  other.send({ type: 'operation', operation: move('second', 6, withLayer(star, 'star', { x: 5 })) });
  expect(await one.next('operation')).toMatchObject({ operation: { id: 'second' }, revision: 2 });

  // The list holds what the page still awaits receipts for. "never" was not sent to the server, so
  // only "first" is acknowledged.
  const back = await connect(anna, ['first', 'never']);
  expect(await back.next('ready')).toMatchObject({ room: { revision: 2 }, acknowledgedOperationIds: ['first'] });
});

test('a large project comes packed to all who open it at once, and as it is by then', async () => {
  const layers = Array.from({ length: 100 }, (_, k) => createLayer('star', star, { id: `star${k}` }));
  const large = { ...star, layers };
  const { anna, boris, vera, connect } = await openTestRoom(large);
  const sockets = [await connect(anna), await connect(boris)];
  for (const socket of sockets) {
    expect((await socket.next('ready')).room.project.layers).toEqual(layers);
    // Less than a quarter of the layers' plain JSON can only come over the wire if the message was
    // packed.
    expect(socket.bytesRead()).toBeLessThan(JSON.stringify(layers).length / 4);
  }
  sockets[0].send({ type: 'operation', operation: operation('first', large, withLayer(large, 'star0', { x: 5 })) });
  await sockets[0].next('operation');
  // Vera joins after the edit. A text of the project kept from revision 0 would still give her the
  // old x.
  const late = await connect(vera);
  expect((await late.next('ready')).room.project.layers[0].x).toBe(5);
});

test('what a backup lacks comes back as one operation that stands for all that were lost, unless somebody has gone on', async () => {
  const { anna, path, connect } = await openTestRoom(star);
  const one = await connect(anna);
  // The two lost operations count as revisions too: 0 + 2 lost + 1 sent = 3.
  one.send({ type: 'operation', operation: move('third', 5), lostIds: ['first', 'second'] });
  expect(await one.next('operation')).toMatchObject({ operation: { id: 'third' }, revision: 3 });
  const back = await connect(anna, ['first', 'second', 'fourth']);
  expect(await back.next('ready')).toMatchObject({
    room: { revision: 3, operationId: 'third', earlierOperationIds: ['first', 'second'] },
    acknowledgedOperationIds: ['first', 'second'],
  });
  // Revisions 1 and 2 have no entries of their own; the history lists just the operation that
  // stands for them.
  const { history } = (await anna.ask(`GET ${path}/history`)).body;
  expect(history.map(({ id }: { id: string }) => id)).toEqual(['third']);

  // An empty list is still a list, so this takes the way of restored operations as well. The
  // project has moved on from the plain star, which makes it a conflict.
  one.send({ type: 'operation', operation: move('other', 7), lostIds: [] });
  expect(await one.next('error')).toMatchObject({ status: 409, operationId: 'other' });
});

test('nobody fills the history with operations that a backup would have lost', async () => {
  const { anna, connect } = await openTestRoom(star);
  const one = await connect(anna);
  let project = star;
  for (let k = 0; k < 6; k++) {
    const next = withLayer(project, 'star', { x: k + 1000 });
    // Each round takes 1000 lost ids and the operation itself, so the next one builds on a
    // revision 1001 higher: 0, 1001, 2002 and so on.
    const sent = { ...operation(`made-up-${k}`, project, next), baseRevision: k * 1001 };
    one.send({
      type: 'operation',
      operation: sent,
      lostIds: Array.from({ length: 1000 }, (_, id) => `lost-${k}-${id}`),
    });
    // Five rounds pass, up to revision 5005. The sixth is turned down, though it is built just
    // like the others.
    if (k < 5) expect(await one.next('operation')).toMatchObject({ revision: (k + 1) * 1001 });
    project = next;
  }
  expect(await one.next('error')).toMatchObject({ status: 409, operationId: 'made-up-5' });
});

test('an operation that the project has no room for any more is a conflict, and one that never fitted is refused', async () => {
  const { anna, connect } = await openTestRoom(star);
  const one = await connect(anna);
  // Everything is cut to a length of 1, so a layer made for the longer project no longer fits.
  const shorter = { ...star, duration: 1, layers: star.layers.map((layer) => ({ ...layer, outPoint: 1, tracks: {} })) };
  const added = { ...star, layers: [...star.layers, createLayer('star', star, { id: 'new' })] };
  one.send({ type: 'operation', operation: operation('shorter', star, shorter) });
  one.send({ type: 'operation', operation: operation('added', star, added) });
  expect(await one.next('error')).toMatchObject({ status: 409, operationId: 'added' });
  // The same change now claims to have been made from the shortened project. There it never
  // fitted, so no edit by others excuses it: 400 instead of 409.
  one.send({ type: 'operation', operation: { ...operation('added', star, added), baseRevision: 1 } });
  expect(await one.next('error')).toMatchObject({ status: 400, operationId: 'added' });
});

test('a ticket admits once, and only members get one', async () => {
  const { anna, vera, path, room, ticketOf, connect } = await openTestRoom();
  const ticket = await ticketOf(anna);
  await (await connect(ticket)).next('ready');
  // Redeeming a ticket deletes it, so the second greeting with it fails.
  expect(await (await connect(ticket)).closed).toBe(1008);
  // Sent in place of a ticket, both are too long for a socket that hasn't been admitted yet, and
  // it closes with 1009, "message too big".
  for (const long of [randomBytes(100_000).toString('hex'), '['.repeat(100_000)])
    expect(await (await connect(long)).closed).toBe(1009);
  await anna.ask(`DELETE ${path}/members/${vera.userId}`);
  expect((await vera.ask('POST /api/collaboration/ticket', { projectId: room.id })).status).toBe(403);
});

test('whoever is admitted may say more than others, but not without end', async () => {
  const { anna, connect } = await openTestRoom();
  const socket = await connect(anna);
  await socket.next('ready');
  const odd = (length: number) => ({ type: 'operation', operation: { id: 'odd', label: 'a'.repeat(length) } });
  // The answer is a refusal of the content, which shows that a message of this size was read.
  socket.send(odd(2 * plainBodySize));
  expect(await socket.next('error')).toMatchObject({ status: 400, operationId: 'odd' });
  // The label alone fills the whole limit, and the JSON around it goes beyond.
  socket.send(odd(sharedLimits.message));
  expect(await socket.closed).toBe(1009);
});

test('rights are those of the moment, and a connection ends with them', async () => {
  const { anna, boris, vera, path, invite, connect } = await openTestRoom(star);
  const [owner, editor, viewer] = [await connect(anna), await connect(boris), await connect(vera)];
  await viewer.next('ready');
  viewer.send({ type: 'operation', operation: move('viewer', 5) });
  expect(await viewer.next('error')).toMatchObject({ status: 403, operationId: 'viewer' });
  await anna.ask(`PUT ${path}/members/${boris.userId}`, { role: 'viewer' });
  await editor.next('metadata');
  // The connection outlasts the change of role, but the role is looked up anew for each operation.
  editor.send({ type: 'operation', operation: move('former editor', 5) });
  expect(await editor.next('error')).toMatchObject({ status: 403 });

  await anna.ask(`DELETE ${path}/members/${boris.userId}`);
  expect(await editor.closed).toBe(4003);
  await vera.ask('POST /api/logout');
  expect(await viewer.closed).toBe(4001);
  expect((await invite(boris, 'viewer')).status).toBe(200);

  const guest = await connect(boris);
  await guest.next('ready');
  // Anna loses both her session and the project. The session is checked first, so she gets 4001,
  // while the guest, still signed in, gets 4003.
  await anna.ask('DELETE /api/account', { confirmation: 'DELETE' });
  expect(await owner.closed).toBe(4001);
  expect(await guest.closed).toBe(4003);
});

test('nobody can keep the others out by opening window after window, however many they are', async () => {
  const { anna, boris, vera, signIn, invite, connect } = await openTestRoom();
  const open = async (who: TestBrowser) => {
    const socket = await connect(who);
    // A window that is turned away never gets "ready", so its end has to settle the wait too.
    await Promise.race([socket.next('ready'), socket.closed]);
    return socket;
  };
  const windows = [];
  for (let guest = 0; guest < 10; guest++) {
    const browser = await signIn(`Гость ${guest}`);
    await invite(browser, 'viewer');
    // Ten guests with 20 windows each make 200, which fills the project. Twenty is also the most
    // for one person, so a guest's next window is refused.
    for (let window = 0; window < 20; window++) windows.push(await open(browser));
    expect(await (await connect(browser)).closed).toBe(1013);
  }
  // Anna gets in as the owner, the others because a guest with 19 or 20 windows has at least two
  // more than they would. Each of the three costs one guest window.
  for (const newcomer of [anna, boris, vera]) await open(newcomer);
  const ended: number[] = [];
  for (const { closed } of windows) closed.then((code) => ended.push(code));
  await vi.waitFor(() => expect(ended).toEqual([1013, 1013, 1013]));
});

test('everybody sees where the others are, at most four times a second', async () => {
  const { anna, boris, connect } = await openTestRoom();
  const [one, other] = [await connect(anna), await connect(boris)];
  for (const socket of [one, other]) await socket.next('ready');
  const start = performance.now();
  for (let timeTick = 1; timeTick <= 5; timeTick++) {
    one.send({ type: 'presence', state: { compositionId: null, timeTick } });
    // Waiting for each view before sending the next keeps them apart: five views have four gaps
    // between them, of about 250 ms each. The limit below allows a little less.
    const { participants } = await other.next('presence');
    expect(participants).toMatchObject([{ user: { displayName: 'Анна' }, color: /#\w{6}/, state: { timeTick } }]);
  }
  expect(performance.now() - start).toBeGreaterThan(4 * 240);
});

test.each([
  ['a property', { property: { text: 'x' } }],
  ['a layer', { selectedLayerId: [] }],
  ['a part of the timeline', { timeline: { mode: {} } }],
])('%s that the pages of the others can’t show reaches none of them', async (_, state) => {
  const { anna, vera, connect } = await openTestRoom();
  const [owner, viewer] = [await connect(anna), await connect(vera)];
  for (const socket of [owner, viewer]) await socket.next('ready');
  // The odd part replaces or joins an otherwise valid state, so it alone makes the message
  // unreadable.
  viewer.send({ type: 'presence', state: { compositionId: null, timeTick: 0, ...state } });
  expect(await viewer.closed).toBe(1008);
  // This view comes from the viewer's leaving; the bad state was never stored.
  expect(await owner.next('presence')).toMatchObject({ participants: [] });
});

test('a page that loads pictures gets no more than it lets wait, and the rest in order afterwards', async () => {
  const { anna, boris, path, connect } = await openTestRoom(star);
  // With `true` the page doesn't answer by itself, so the test has to send each "pong" below.
  const [one, busy] = [await connect(anna), await connect(boris, [], true)];
  for (const socket of [one, busy]) await socket.next('ready');
  one.send({ type: 'presence', state: { compositionId: null, timeTick: 1 } });
  let project = star;
  for (let x = 1; x <= 40; x++) {
    one.send({ type: 'operation', operation: move(`step${x}`, x, project) });
    await one.next('operation');
    project = withLayer(star, 'star', { x });
  }
  await anna.ask(`GET ${path}`);
  // Of 40 operations fewer than 15 have arrived, as the page has confirmed nothing yet.
  expect(busy.waiting.length).toBeLessThan(15);
  for (let revision = 1; revision <= 40; revision++) {
    expect(await busy.next('operation')).toMatchObject({ revision });
    // Without these answers the rest would stay on the server. The revisions must come from 1 to
    // 40 with no gap.
    busy.send({ type: 'pong' });
  }
});

test('the end of a project puts all others out at once; its owner may stay, and has a moment to delete it', async () => {
  const { anna, boris, path, connect } = await openTestRoom();
  const [owner, editor] = [await connect(anna), await connect(boris)];
  for (const socket of [owner, editor]) await socket.next('ready');
  await anna.ask(`POST ${path}/archive`, {});
  expect(await editor.closed).toBe(4003);
  expect(editor.closeReason()).toBe(archivedReason);
  expect((await boris.ask(`GET ${path}`)).body.error).toContain('Владелец архивировал этот проект.');
  await owner.next('metadata');
  // The owner gives up the project here, so the connection gets its two seconds of grace: open
  // after 200 ms, then closed like any other without access.
  await anna.ask(`DELETE ${path}/archive`);
  expect(await Promise.race([owner.closed, wait(200, 'still open')])).toBe('still open');
  expect(await owner.closed).toBe(4003);
});
