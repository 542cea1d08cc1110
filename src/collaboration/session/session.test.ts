/*
 * Runs whole sessions of several people against one test room and checks what each window shows,
 * what the room holds and which receipts it gave. A test joins windows, starts their sessions,
 * edits, and lets the messages through with settle; a window's own clock has to be moved before
 * its waits end. Failures come from the switches on room.server, from hang, which cuts a window's
 * line, and from goBackTo, which puts the room back to an earlier revision. Windows that share a
 * device map share their records, so a page that is opened again starts from what the closed one
 * wrote there.
 */
import { expect, test } from 'vitest';
import { type AnimationProject, applyMotionPreset, createLayer, propertyValueAt } from '#animation/document';
import { archivedReason, type CollaborationOperation, diffProjects } from '#collaboration/document';
import { sharedStar, withLayer } from '#collaboration/document/testing';
import { createChance } from '#platform/testing';
import { hasWork } from './device/collaborationCache';
import type { CollaborationCacheEntry } from './SessionState';
import { shareProject } from './shareProject';
import { createTestRoom } from './testing/createTestRoom';

/**
 * Returns a function, so that it can be handed to edit, which applies it to the window's current
 * project. Called in full, as in move(id, change)(project), it only computes a changed project,
 * and no edit takes place.
 */
const move =
  (id: string, change: Partial<AnimationProject['layers'][number]>) =>
  (project: AnimationProject): AnimationProject =>
    withLayer(project, id, change);

/**
 * Only the beginning of a picture: a test appends letters to it, which sets its length and lets
 * its last character tell one picture from another.
 */
const pictureStart = 'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJ';

/**
 * Both sessions have started and the room has settled, so a test begins with two connected windows
 * and without a receipt.
 */
async function twoPeople() {
  const room = createTestRoom(sharedStar());
  const anna = room.join('anna');
  const boris = room.join('boris');
  await Promise.all([anna.session.start(), boris.session.start()]);
  await room.settle();
  return { room, anna, boris };
}

test('what one does the other sees, and both see the same', async () => {
  const { room, anna, boris } = await twoPeople();
  anna.edit(move('star', { x: 10 }));
  boris.edit(move('star', { y: 20 }));
  await room.settle();
  // Both edits were made before either window had heard of the other. They touch different values
  // of the same layer, so both are kept.
  expect(anna.project().layers[0]).toMatchObject({ x: 10, y: 20 });
  expect(boris.project()).toEqual(anna.project());
  expect([anna.status(), boris.status()]).toEqual(['synced', 'synced']);
  // No action was begun, so each label is derived from the property that the edit changed.
  expect(room.receipts.map(({ operation }) => operation.label)).toEqual(['Позиция X', 'Позиция Y']);
});

test('a layer that brings more along than shared projects take comes without that', async () => {
  const { room, anna, boris } = await twoPeople();
  const [star] = anna.project().layers;
  // The field note is none that a shared layer has. The layer itself has to arrive, equal to the
  // star but for its id.
  const pasted = { ...star, id: 'pasted', note: 'of a later version' };
  anna.edit((project) => ({ ...project, layers: [...project.layers, pasted] }));
  await room.settle();
  expect(boris.project().layers.at(-1)).toEqual({ ...star, id: 'pasted' });
  // Anna's own window has to drop the field as well, or the two projects would differ from here
  // on.
  expect(anna.project()).toEqual(boris.project());
});

test('sharing leaves behind what a file has brought along', async () => {
  const sent: unknown[] = [];
  const star = sharedStar();
  // The result is a new object, so star itself doesn't get the field and can serve as the expected
  // value below.
  const withMore = Object.assign({ camera: 1 }, star);
  await shareProject(withMore, async (_, { body }) => {
    // The project is compared as it is after JSON, which is what the server would get.
    sent.push(JSON.parse(`${body}`).project);
    return { room: {} };
  });
  expect(sent).toEqual([star]);
});

test('all edits of one action are one step, which its author alone can undo', async () => {
  const { room, anna, boris } = await twoPeople();
  anna.session.beginAction('Движение');
  anna.edit(move('star', { x: 10 }));
  anna.edit(move('star', { x: 30 }));
  // Both edits wait for endAction. They then go out as one operation that sets x to 30, so nobody
  // else is sent the 10 in between.
  expect(room.receipts).toHaveLength(0);
  anna.session.endAction();
  boris.edit(move('box', { x: 1 }));
  await room.settle();
  anna.session.undo();
  await room.settle();
  // Undo takes back Anna's last action and not the last one in the room: the box keeps the x of 1
  // that Boris gave it later.
  expect(boris.project()).toEqual(withLayer(sharedStarOf(room), 'box', { x: 1 }));
  anna.session.redo();
  await room.settle();
  expect(boris.project().layers[0].x).toBe(30);
  // Undo and redo are operations of their own, named after the step with a prefix. Two edits
  // therefore end up as four receipts.
  expect(room.receipts.map(({ operation }) => operation.label)).toEqual([
    'Движение',
    'Позиция X',
    'Undo: Движение',
    'Redo: Движение',
  ]);

  boris.edit(move('star', { x: 99 }));
  await room.settle();
  // Boris has changed the very x that this undo would put back. It is refused with an exception,
  // while the session stays synced and the step can still be undone later.
  expect(() => anna.session.undo()).toThrow('Элемент изменён другим участником.');
  expect(anna.session.getSnapshot()).toMatchObject({ status: 'synced', canUndo: true });
});

/** The room's project with its star where it began. */
function sharedStarOf(room: ReturnType<typeof createTestRoom>): AnimationProject {
  // Everything but the star's x is taken as the room has it now, so the comparison is about that x
  // and the box's value alone.
  const [star] = sharedStar().layers;
  return withLayer(room.project(), 'star', { x: star.x });
}

test('what was done without a connection is there on both sides after the page was closed and opened again', async () => {
  const { room, anna, boris } = await twoPeople();
  // The server has to be out of reach before the line is cut, or the window could connect again
  // and send the edit.
  room.server.isReachable = false;
  anna.hang();
  anna.edit(move('star', { x: 10 }));
  expect(anna.session.getSnapshot()).toMatchObject({ status: 'offline', pending: 1 });
  // At this moment the edit exists only in this window and in the device's record. The closed
  // session takes no more edits, so the record can't be changed by it afterwards.
  await anna.session.close();
  expect(() => anna.edit(move('star', { x: 11 }))).toThrow('Совместная сессия закрыта.');
  boris.edit(move('box', { x: 5 }));

  room.server.isReachable = true;
  // The shared device map is what makes this the same page opened again. With a map of its own the
  // window would know nothing of the x of 10.
  const again = room.join('anna', { device: anna.device });
  await again.session.start();
  await room.settle();
  expect(again.project()).toEqual(boris.project());
  expect(
    again
      .project()
      .layers.map(({ x }) => x)
      .slice(0, 2),
  ).toEqual([10, 5]);
  // The step back is restored along with the edit: this window has made no edit itself, and still
  // canUndo is true.
  expect(again.session.getSnapshot()).toMatchObject({ status: 'synced', pending: 0, canUndo: true });
});

test('a long name that is typed without a network takes one place in the queue, and each letter is a step back', async () => {
  const { room, anna, boris } = await twoPeople();
  const type = (name: string) => {
    for (let k = 1; k <= name.length; k++) anna.edit(move('star', { name: name.slice(0, k) }));
  };
  type('Ко');
  room.server.isReachable = false;
  anna.hang();
  for (let x = 0; x < 61; x++) anna.edit(move('star', { x }));
  type('Большая жёлтая луна');
  // The 61 moves and the 19 letters are 80 edits. They fit into 64 places only because edits share
  // a place while they wait.
  expect(anna.session.getSnapshot().pending).toBeLessThanOrEqual(64);
  anna.edit(move('star', { y: 7 }));
  // The star's y still found room, but a value of another layer doesn't. The refusal is an
  // exception and no conflict, so the window stays offline with its queue as it was.
  expect(() => anna.edit(move('box', { y: 7 }))).toThrow('Очередь заполнена.');
  expect(anna.status()).toBe('offline');

  room.server.isReachable = true;
  anna.events.dispatchEvent(new Event('online'));
  // One round isn't counted on to empty a queue of this length.
  for (let k = 0; k < 30; k++) await room.settle();
  expect(boris.project().layers[0]).toMatchObject({ name: 'Большая жёлтая луна', y: 7 });
  // The first step takes back the y, the other two a letter each, so луна becomes лу. Sharing a
  // place in the queue must not join the steps of the undo. The redo then returns only the н.
  for (let k = 0; k < 3; k++) anna.session.undo();
  await room.settle();
  expect(boris.project().layers[0].name).toBe('Большая жёлтая лу');
  anna.session.redo();
  await room.settle();
  expect(boris.project().layers[0].name).toBe('Большая жёлтая лун');
});

test('an operation whose receipt got lost is not applied twice', async () => {
  const { room, anna } = await twoPeople();
  room.server.losesAnswers = true;
  anna.edit(move('star', { x: 10 }));
  await room.settle();
  expect(anna.status()).toBe('syncing');
  // The first wait is over while answers are still being lost, so the line is given up. The second
  // one brings the new connection, by which Anna learns what became of her operation.
  anna.clock.pass(15_000);
  room.server.losesAnswers = false;
  anna.clock.pass(1100);
  await room.settle();
  expect(anna.status()).toBe('synced');
  // The server already had the operation when the window came back with it. A second receipt would
  // mean that it was applied again.
  expect(room.receipts).toHaveLength(1);
});

test('whoever only watches notices a connection that died without a word', async () => {
  const { room, anna, boris } = await twoPeople();
  room.server.losesAnswers = true;
  boris.edit(move('box', { x: 5 }));
  await room.settle();
  // Anna has nothing under way whose receipt could be overdue, so only the long silence tells her
  // that the line is dead. That takes more time than the 15 seconds after which an unanswered edit
  // does it.
  anna.clock.pass(75_000);
  room.server.losesAnswers = false;
  anna.clock.pass(1100);
  await room.settle();
  expect(anna.project()).toEqual(room.project());
  expect(anna.project().layers[1].x).toBe(5);
});

test('with a server that says no more than it has to, the line stays, and whoever lost it or the page comes back in peace', async () => {
  const { room, anna, boris } = await twoPeople();
  room.server.isTerse = true;
  // Both lines are cut once the switch is set, so the connections that the rest of the test looks
  // at have begun with the terse server.
  for (const { hang, clock } of [anna, boris]) {
    hang();
    clock.pass(1100);
    await room.settle();
  }
  const socket = anna.socket();
  for (const x of [1, 2]) {
    anna.edit(move('star', { x }));
    await room.settle();
  }
  // Five quiet minutes pass in steps, with a settle after each, so that whatever the window asks
  // in between can be answered. The socket must be the same afterwards: a server that says little
  // isn't a dead one.
  for (let minute = 0; minute < 5; minute++) {
    anna.clock.pass(60_000);
    await room.settle();
  }
  expect(anna.socket()).toBe(socket);

  anna.hang();
  anna.edit(move('star', { y: 3 }));
  boris.edit(move('box', { x: 5 }));
  await room.settle();
  anna.clock.pass(1100);
  await room.settle();
  // Boris leaves before the name is changed, so his record lacks it and he has to get it from the
  // server when he returns.
  await boris.session.close();
  anna.edit(move('star', { name: 'Солнце' }));
  await room.settle();
  const again = room.join('boris', { device: boris.device });
  await again.session.start();
  await room.settle();
  for (const { session } of [anna, again])
    expect(session.getSnapshot()).toMatchObject({ status: 'synced', error: '', project: room.project() });
  // In toMatchObject an empty object asks for nothing but that a layer is there, and the length of
  // the list has to be right. The other tests use {} in the same way.
  expect(room.project().layers).toMatchObject([{ x: 2, y: 3, name: 'Солнце' }, { x: 5 }, {}]);
});

/** Anna’s device takes nothing until `write` is called. */
async function slowDevice() {
  const room = createTestRoom(sharedStar());
  const boris = room.join('boris');
  const device = new Map<string, CollaborationCacheEntry>();
  const waiting: (() => void)[] = [];
  const anna = room.join('anna', {
    device,
    async writeCache(key, entry) {
      // Copied when the write is asked for. Otherwise the record would show what the session did
      // to the entry while the write was waiting.
      const kept = structuredClone(entry);
      await new Promise<void>((resolve) => void waiting.push(resolve));
      device.set(key, kept);
    },
  });
  await Promise.all([anna.session.start(), boris.session.start()]);
  await room.settle();
  const write = async () => {
    // The splice empties the list before the writes go on, so a write that begins meanwhile waits
    // for the next call of write.
    for (const take of waiting.splice(0)) take();
    await room.settle();
  };
  return { room, anna, boris, write };
}

test('what others do shows while the device still writes, and only own edits wait for that', async () => {
  const { room, anna, boris, write } = await slowDevice();
  anna.edit(move('star', { x: 10 }));
  for (let x = 1; x <= 50; x++) {
    boris.edit(move('box', { x }));
    await room.settle();
    expect(anna.project().layers).toMatchObject([{ x: 10 }, { x }, {}]);
    anna.clock.pass(100);
  }
  // All fifty are edits by Boris. Anna's own shows in her window from the start, but it goes out
  // only when the device has it, so that an edit the server knows is also one the device knows.
  expect(room.receipts).toHaveLength(50);
  for (let k = 0; k < 2; k++) await write();
  expect(room.project().layers).toMatchObject([{ x: 10 }, { x: 50 }, {}]);
});

test('a page that ends before the device has what others did goes on with its own edits on top of that', async () => {
  const { room, anna, boris, write } = await slowDevice();
  anna.clock.pass(300);
  await room.settle();
  await write();
  boris.edit(move('box', { x: 5 }));
  await room.settle();
  const [[key, older]] = anna.device;
  // The record was written before Boris's edit came and still has the older project, while the
  // window already shows the newer one.
  expect(older.project.layers[1].x).not.toBe(5);
  room.server.losesAnswers = true;
  anna.edit(move('box', { x: 6 }));
  await write();
  // The one write brings both: the revision that came from Boris and the edit that was made on top
  // of it. With the older project below it, the edit to 6 would seem to start from another value
  // than it did.
  expect(anna.device.get(key)).toMatchObject({ room: { revision: 1 }, pending: [{}] });

  room.server.losesAnswers = false;
  // A deep copy, since the first window is still open and would go on writing to the map that the
  // new one starts from.
  const again = room.join('anna', { device: new Map(structuredClone([...anna.device])) });
  await again.session.start();
  await room.settle();
  expect(again.status()).toBe('synced');
  expect(again.project().layers[1].x).toBe(6);
  // One receipt for the edit by Boris and one for Anna's, although hers was also in the record
  // that the new window took over.
  expect(room.receipts).toHaveLength(2);
});

/** Anna’s network is so slow that what Boris does reaches her only after `finish`. */
async function slowPicture() {
  const room = createTestRoom(sharedStar());
  let finish = () => {};
  const loaded = new Promise<void>((resolve) => {
    finish = resolve;
  });
  const boris = room.join('boris');
  const anna = room.join('anna', {
    async decodeOperation(operation) {
      // All operations wait for the same promise, so one call of finish lets everything through,
      // and what comes later isn't held up any more.
      await loaded;
      return operation;
    },
  });
  await Promise.all([anna.session.start(), boris.session.start()]);
  await room.settle();
  return { room, anna, boris, finish };
}

test('a picture that loads for long doesn’t end the connection, though the receipt has to wait behind it', async () => {
  const { room, anna, boris, finish } = await slowPicture();
  const socket = anna.socket();
  boris.edit(move('box', { x: 5 }));
  await room.settle();
  anna.edit(move('star', { x: 10 }));
  await room.settle();
  // Anna's receipt stands in line behind the operation by Boris that is still being decoded. Forty
  // seconds are more than an unanswered edit is otherwise given, and yet the line must stay,
  // because the server did answer.
  anna.clock.pass(40_000);
  finish();
  await room.settle();
  expect(anna.socket()).toBe(socket);
  expect(anna.status()).toBe('synced');
  expect(anna.project()).toEqual(boris.project());
});

test('not all is saved as long as the page lacks what the server has told of', async () => {
  const { room, anna, boris, finish } = await slowPicture();
  boris.edit(move('box', { x: 5 }));
  await room.settle();
  anna.clock.pass(500);
  // Anna has no edit of her own. The status comes from the operation that has arrived and isn't in
  // her project yet.
  expect(anna.status()).toBe('syncing');
  finish();
  await room.settle();
  expect(anna.status()).toBe('synced');
});

test('a page that is too slow for what the others do starts over with the newest state, and its own edit gets there', async () => {
  const room = createTestRoom(sharedStar());
  const boris = room.join('boris');
  const handled: (() => void)[] = [];
  const anna = room.join('anna', {
    async decodeOperation(operation) {
      // Each operation gets its own release here, unlike in slowPicture, so the test decides how
      // quickly this page works.
      await new Promise<void>((resolve) => void handled.push(resolve));
      return operation;
    },
  });
  await Promise.all([anna.session.start(), boris.session.start()]);
  await room.settle();
  const socket = anna.socket();
  for (let x = 1; x <= 8; x++) boris.edit(move('box', { x }));
  await room.settle();
  anna.edit(move('star', { x: 10 }));
  // Boris makes twenty more edits, and only the seconds 0, 4, 8, 12 and 16 release one. Five
  // against twenty means that the page falls further and further behind.
  for (let second = 0; second < 20; second++) {
    await room.settle();
    anna.clock.pass(1000);
    if (second % 4 === 0) handled.shift()?.();
    boris.edit(move('box', { y: second }));
  }
  await room.settle();
  // Another socket shows that the page gave up on the backlog and connected anew, to begin with
  // the state that the server has now.
  expect(anna.socket()).not.toBe(socket);
  // Repeated until the list stays empty, as the end of one decoding can let the next one begin.
  while (handled.length) {
    handled.shift()?.();
    await room.settle();
  }
  expect(anna.project()).toEqual(room.project());
  expect(anna.status()).toBe('synced');
});

test('a picture that loads until the next connection has begun is no sign that the server lost something', async () => {
  const { room, anna, boris, finish } = await slowPicture();
  boris.edit(move('box', { x: 5 }));
  await room.settle();
  anna.edit(move('star', { x: 10 }));
  anna.hang();
  boris.edit(move('box', { x: 6 }));
  anna.clock.pass(2000);
  await room.settle();
  // The operation came by the old line and is done only after the new one has begun. The gap that
  // it left must not be taken for a server that went back to an earlier state, which would show as
  // a conflict.
  finish();
  await room.settle();
  expect(anna.session.getSnapshot()).toMatchObject({ status: 'synced', error: '' });
  expect(anna.project()).toEqual(boris.project());
});

test('what was in the hand while another changed the same is kept for a copy', async () => {
  const { room, anna, boris } = await twoPeople();
  // This is the project as it was when the gesture began. It is handed to edit as the base,
  // although Boris has changed the same x meanwhile.
  const held = anna.project();
  boris.edit(move('star', { x: 20 }));
  await room.settle();
  expect(() => anna.session.edit(held, move('star', { x: 10 })(held))).toThrow('Элемент изменён другим участником.');
  // The edit didn't become an operation, so nothing is pending. The window shows the server's
  // project, and the result of the gesture is set apart as recovery.
  expect(anna.session.getSnapshot()).toMatchObject({
    status: 'conflict',
    isOverlap: true,
    pending: 0,
    recovery: { layers: [{ x: 10 }, {}, {}] },
    project: boris.project(),
  });
  // The conflict is part of the device's record, so the copy is still offered after the page was
  // closed, until acceptServer gives it up.
  await anna.session.close();
  const again = room.join('anna', { device: anna.device });
  await again.session.start();
  await room.settle();
  expect(again.session.getSnapshot()).toMatchObject({
    status: 'conflict',
    isOverlap: true,
    recovery: { layers: [{ x: 10 }, {}, {}] },
  });
  await again.session.acceptServer();
  expect(again.session.getSnapshot()).toMatchObject({ status: 'synced', project: boris.project() });
});

test('a drag that outlasts what others have shortened meanwhile is kept for a copy', async () => {
  const { room, anna, boris } = await twoPeople();
  const held = anna.project();
  boris.edit((project) => ({
    ...project,
    duration: 1,
    layers: project.layers.map((each) => ({ ...each, outPoint: 1 })),
  }));
  await room.settle();
  // The new star is made for the duration that held still has, while the composition has been cut
  // to 1. No value was changed by both, but the layer no longer fits.
  const next = { ...held, layers: [...held.layers, createLayer('star', held, { id: 'new' })] };
  expect(() => anna.session.edit(held, next)).toThrow('Элемент изменён другим участником.');
  // The copy is the whole project as the user had it, with the old duration, and not the new layer
  // laid over the shortened one.
  expect(anna.session.getSnapshot().recovery).toEqual(next);
});

test('what the queue has no room for is refused at once, and all before it reaches the others', async () => {
  const { room, anna, boris } = await twoPeople();
  room.server.isReachable = false;
  anna.hang();
  const show = (letter: string) => (project: AnimationProject) => {
    // Three pictures of 2.6 million letters make nearly 8 million characters in each step. So the
    // queue is filled by size: eight steps are far from the number of operations that it takes.
    const image = { source: `${pictureStart}${letter.repeat(2_600_000)}`, width: 1, height: 1 };
    const pictures = ['1', '2', '3'].map((id) => createLayer('rectangle', project, { id, image, points: [] }));
    // The first three layers stay and the pictures of the letter before are replaced. The project
    // keeps its size, and only the queue grows.
    return { ...project, layers: [...project.layers.slice(0, 3), ...pictures] };
  };
  const letters = ['A', 'B', 'C', 'D', 'E', 'F', 'G', 'H'];
  // The search ends with the first letter that is refused. If none were, the result would be -1,
  // and the check below would fail for that as well.
  const refused = letters.findIndex((letter) => {
    anna.session.beginAction();
    try {
      anna.edit(show(letter));
      return false;
    } catch (failure) {
      expect(failure).toEqual(new Error('Очередь заполнена. Подключитесь к серверу или сохраните локальную копию.'));
      return true;
    } finally {
      // The action has to end after a refusal, too, since edits of an open action are held back
      // and the queue couldn't be sent completely.
      anna.session.endAction();
    }
  });
  expect(refused).toBeGreaterThan(2);
  expect(anna.status()).toBe('offline');
  room.server.isReachable = true;
  anna.events.dispatchEvent(new Event('online'));
  await room.settle();
  expect(anna.status()).toBe('synced');
  // The last letter that was accepted is the one before the refused. The final character of the
  // last picture tells that this step, the newest in the queue, has reached Boris.
  expect(boris.project().layers.at(-1)?.image?.source.at(-1)).toBe(letters[refused - 1]);
});

test('a device that loses its network says so at once, and goes on where it was', async () => {
  const { room, anna, boris } = await twoPeople();
  room.server.isReachable = false;
  anna.hang();
  // No time passes on the clock here, so the status can't have come from an attempt that failed
  // after a wait.
  anna.events.dispatchEvent(new Event('offline'));
  expect(anna.status()).toBe('offline');
  anna.edit(move('star', { x: 10 }));
  room.server.isReachable = true;
  // The clock stands still here, too: the event itself makes the session connect, where otherwise
  // its pause would have to pass.
  anna.events.dispatchEvent(new Event('online'));
  await room.settle();
  expect([anna.status(), boris.project()]).toEqual(['synced', anna.project()]);
});

test.each([
  ['refused', 0],
  ['silent', 15_000],
] as const)(
  'where only sockets don’t get through (%s), the third in a row tells why, until one does',
  async (sockets, waitMs) => {
    const { room, anna } = await twoPeople();
    const error = () => anna.session.getSnapshot().error;
    room.server.sockets = sockets;
    anna.hang();
    const errors = [];
    // The pauses between the attempts grow. After each one waitMs passes, which a silent socket
    // needs before it counts as failed, while a refused one needs nothing.
    for (const pause of [1100, 1800, 3300]) {
      anna.clock.pass(pause);
      await room.settle();
      anna.clock.pass(waitMs);
      await room.settle();
      errors.push(error());
    }
    // Two failures in a row leave the error empty. Only the third gives the reason.
    expect(errors).toEqual(['', '', expect.stringContaining('не пропускает WebSocket')]);
    anna.edit(move('star', { x: 10 }));
    room.server.sockets = 'open';
    // The pause has grown once more. The first socket that opens takes the message away and
    // delivers the edit made in the meantime.
    anna.clock.pass(6300);
    await room.settle();
    expect([anna.status(), error(), room.project()]).toEqual(['synced', '', anna.project()]);
  },
);

test('two edits of the same value are a conflict, in which nothing is lost until the server’s version is accepted', async () => {
  const { room, anna, boris } = await twoPeople();
  room.server.isReachable = false;
  anna.hang();
  anna.edit(move('star', { x: 10 }));
  boris.edit(move('star', { x: 20 }));
  room.server.isReachable = true;
  let alarms = 0;
  anna.session.subscribe(() => {
    // A conflict that is neither queued on the device nor being written would look as if the
    // device had failed. It might last for a moment only, so every announced snapshot is looked at
    // and not just the last.
    const { status, localQueued, isWriting } = anna.session.getSnapshot();
    if (status === 'conflict' && !localQueued && !isWriting) alarms++;
  });
  anna.events.dispatchEvent(new Event('online'));
  await room.settle();
  expect(alarms, 'times that the device seemed to have failed').toBe(0);
  expect(anna.session.getSnapshot()).toMatchObject({
    status: 'conflict',
    localQueued: true,
    error: 'Элемент изменён другим участником.',
    recovery: { layers: [{ x: 10 }, {}, {}] },
  });
  // The box has nothing to do with the conflict, but edits are refused until it is decided, so
  // nothing is built on a project that may be given up.
  expect(() => anna.edit(move('box', { x: 1 }))).toThrow('Сначала сохраните локальную копию или согласуйте конфликт.');

  await anna.session.close();
  const again = room.join('anna', { device: anna.device });
  await again.session.start();
  await room.settle();
  expect(again.session.getSnapshot()).toMatchObject({ status: 'conflict', recovery: { layers: [{ x: 10 }, {}, {}] } });
  await again.session.acceptServer();
  expect(again.session.getSnapshot()).toMatchObject({ status: 'synced', error: '', project: boris.project() });
});

test.each([
  ['moves and fades', { x: 300, opacity: 50 }],
  ['trims', { inPoint: 0.5, outPoint: 2.5 }],
])('a layer that one %s and the other one sets in motion has both, whoever was away', async (_, change) => {
  // Each pair runs both ways round, so that the one who was away is once who changes the box and
  // once who sets it in motion.
  for (const [ofAnna, ofBoris] of [
    [move('box', change), inMotion],
    [inMotion, move('box', change)],
  ]) {
    const { room, anna, boris } = await twoPeople();
    const start = room.project();
    room.server.isReachable = false;
    anna.hang();
    anna.edit(ofAnna);
    anna.edit(move('star', { y: 7 }));
    boris.edit(ofBoris);
    await room.settle();
    room.server.isReachable = true;
    anna.events.dispatchEvent(new Event('online'));
    await room.settle();
    // Anna has edited the box and the star and Boris the box, so three receipts mean that no edit
    // was dropped and none was done twice.
    expect(room.receipts).toHaveLength(3);
    // The expected way is the motion laid over the changed box, no matter which of the two edits
    // reached the server first.
    const both = wayOfBox(inMotion(move('box', change)(start)));
    for (const { project, status } of [anna, boris]) expect([status(), wayOfBox(project())]).toEqual(['synced', both]);

    anna.session.undo();
    // The first undo takes back the star's y and the second Anna's edit of the box. What remains
    // must look as if only Boris had touched the box since the start.
    anna.session.undo();
    await room.settle();
    expect(wayOfBox(boris.project())).toEqual(wayOfBox(ofBoris(start)));
    anna.session.redo();
    anna.session.redo();
    await room.settle();
    expect(wayOfBox(boris.project())).toEqual(both);
  }
});

test.each([
  ['moved', move('box', { x: 300 }), inMotion, true],
  ['set in motion', inMotion, move('box', { x: 300 }), false],
])(
  'whoever comes back in the middle of a drag has what they %s before, and can go on',
  async (_, ofAnna, ofBoris, isMoved) => {
    const { room, anna, boris } = await twoPeople();
    const start = room.project();
    anna.hang();
    anna.edit(ofAnna);
    boris.edit(ofBoris);
    await room.settle();
    // Anna's line is down, so held has her own edit of the box but not the one by Boris. The drag
    // goes on from this project even after his edit has come.
    const held = anna.project();
    anna.session.beginAction();
    anna.edit(move('star', { x: 1 }));
    // The new connection begins while the action is open, so what the server tells arrives between
    // the beginning and the end of the drag.
    anna.clock.pass(1100);
    await room.settle();
    // Where Anna had moved the box, the motion by Boris is laid over her x. Where she had set it
    // in motion herself, the box goes the way of that motion from the start.
    const moving = inMotion(isMoved ? ofAnna(start) : start);
    expect(wayOfBox(anna.project())).toEqual(wayOfBox(moving));
    // Built on the project from before the connection: the box as it was at the start, but with
    // the x that it has in held. The session has to accept it although its own project has gone on
    // since.
    anna.session.edit(held, { ...held, layers: held.layers.with(1, { ...start.layers[1], x: held.layers[1].x }) });
    anna.session.endAction();
    await room.settle();
    // Her first edit, the one by Boris and the whole drag as one step make three receipts.
    expect([anna.status(), boris.status(), room.receipts.length]).toEqual(['synced', 'synced', 3]);
  },
);

/** From now on what a window sends waits until the result lets the next message through. */
function holdMessages({ socket }: ReturnType<ReturnType<typeof createTestRoom>['join']>) {
  const held = socket();
  const send = held?.send;
  const messages: string[] = [];
  // Only the socket that is open now is changed. After a reconnection the window sends directly
  // again.
  Object.assign(held ?? {}, { send: (text: string) => messages.push(text) });
  return () => {
    // One message goes out per call, in the order in which they were sent. A call with none
    // waiting does nothing.
    for (const text of messages.splice(0, 1)) send?.(text);
  };
}

test('whoever nudges a layer while another one gives it its first motion goes on, and both did no more than that', async () => {
  const { room, anna, boris } = await twoPeople();
  const [ofAnna, ofBoris] = [anna, boris].map(holdMessages);
  const [, { x }] = anna.project().layers;
  anna.edit(inMotion);
  for (const step of [1, 2]) boris.edit(move('box', { x: x + step }));
  // The first nudge reaches the server before the motion and the second after it, so each side's
  // operation passes one of the other's on the way. Further rounds let through what is sent in
  // answer.
  for (const pass of [ofBoris, ofAnna, ofBoris, ofAnna, ofBoris, ofAnna]) {
    await room.settle();
    pass();
  }
  await room.settle();
  // Two nudges and one motion. Another receipt would mean that one of the windows had added a
  // correction to make things meet.
  expect([anna.status(), boris.status(), room.receipts.length]).toEqual(['synced', 'synced', 3]);
  expect(anna.project()).toEqual(boris.project());
});

test('a move that the server has heard of late, as it was before a break, can be taken back', async () => {
  const { room, boris } = await twoPeople();
  let pack = () => {};
  const encodeOperation = (operation: CollaborationOperation) =>
    new Promise<CollaborationOperation>((resolve) => {
      // Every operation that is packed puts its own release here, so a call of pack lets the
      // latest one go.
      pack = () => resolve(operation);
    });
  const vera = room.join('vera', { encodeOperation });
  await vera.session.start();
  await room.settle();
  const passOn = holdMessages(vera);
  vera.edit(move('box', { x: 300 }));
  await room.settle();
  pack();
  await room.settle();
  vera.hang();
  boris.edit(inMotion);
  await room.settle();
  vera.clock.pass(1100);
  await room.settle();
  // The move is from before the break, but the server hears of it only now, after the motion that
  // Boris made and after the new connection has begun.
  passOn();
  await room.settle();
  vera.session.undo();
  await room.settle();
  // The undo is an operation as well and can't be sent until it is packed, hence another call.
  pack();
  await room.settle();
  expect([vera.status(), boris.project().layers[1].x]).toEqual(['synced', 256]);
  expect(vera.project()).toEqual(boris.project());
});

test.each([
  ['is slow', false],
  ['hangs up before its receipt', true],
])(
  'what one does alone, a way there and back and then a motion, stays as it is when the server %s',
  async (_, breaks) => {
    const { room, anna } = await twoPeople();
    const [, { x }] = anna.project().layers;
    room.server.losesAnswers = breaks;
    anna.edit(move('box', { x: 300 }));
    // In this case the first move has reached the server, which applied it, before the way back
    // and the motion are made. In the other one all three are made before anything is answered.
    if (breaks) await room.settle();
    anna.edit(move('box', { x }));
    anna.edit(inMotion);
    // Taken before anything is settled. What the window showed at this moment has to be what the
    // server ends up with, keyframe by keyframe and not just in its effect.
    const { layers } = anna.project();
    room.server.losesAnswers = false;
    if (breaks) {
      anna.hang();
      anna.events.dispatchEvent(new Event('online'));
    }
    await room.settle();
    expect([anna.status(), room.project().layers]).toEqual(['synced', layers]);
  },
);

/**
 * Compares what the box shows at five moments and not how its motion is stored, so that layers
 * that are built differently but move alike count as equal. Three decimals leave out the noise of
 * rounding.
 */
const wayOfBox = ({ layers: [, box] }: AnimationProject) =>
  [0, 0.2, 0.7, 1, 2.5].flatMap((time) =>
    (['x', 'opacity'] as const).map((property) => propertyValueAt(box, property, time).toFixed(3)),
  );

/**
 * The box is taken by its place, so this fits only projects in which it is the second layer. The
 * layer is replaced in a new project, and the given one stays as it was.
 */
function inMotion(project: AnimationProject): AnimationProject {
  const [star, box, ...others] = project.layers;
  return { ...project, layers: [star, applyMotionPreset(box, 'slide-in-left', project.duration), ...others] };
}

test.each<[string, (project: AnimationProject) => AnimationProject, (project: AnimationProject) => AnimationProject]>([
  [
    'a layer that outlasts a composition made shorter',
    (project) => ({ ...project, layers: [...project.layers, createLayer('star', project, { id: 'new' })] }),
    (project) => ({ ...project, duration: 1, layers: project.layers.map((layer) => ({ ...layer, outPoint: 1 })) }),
  ],
  [
    'a view of a composition that was deleted',
    (project) => ({ ...project, layers: [...project.layers, { ...project.layers[2], id: 'new' }] }),
    (project) => ({ ...project, layers: project.layers.slice(0, 2), compositions: [] }),
  ],
])('edits that are valid by themselves and not together are a conflict: %s', async (_, ofAnna, ofBoris) => {
  const { room, anna, boris } = await twoPeople();
  room.server.isReachable = false;
  anna.hang();
  anna.edit(ofAnna);
  // Anna's new layer lasts longer than the composition that Boris shortens, or shows the one that
  // he deletes. Neither has changed a value of the other, so only checking the joined project
  // reveals the conflict.
  boris.edit(ofBoris);
  await room.settle();
  room.server.isReachable = true;
  anna.events.dispatchEvent(new Event('online'));
  await room.settle();
  expect(anna.session.getSnapshot()).toMatchObject({ status: 'conflict', error: 'Элемент изменён другим участником.' });
  await anna.session.acceptServer();
  expect(anna.project()).toEqual(boris.project());
});

test.each([
  ['refuses', 'star', 20],
  ['takes', 'box', 10],
])(
  'an edit on its way to the server when it is given up is no new conflict when the server %s it',
  async (_, sent, x) => {
    const { room, anna, boris } = await twoPeople();
    const socket = anna.socket();
    const send = socket?.send;
    const underWay: string[] = [];
    // What Anna sends is caught before it gets to the server, and is passed on by hand once she
    // has given her edits up.
    Object.assign(socket ?? {}, { send: (text: string) => underWay.push(text) });
    anna.edit(move(sent, { x: 10 }));
    anna.edit(move('star', { x: 11 }));
    await room.settle();
    boris.edit(move('star', { x: 20 }));
    await room.settle();
    expect(anna.status()).toBe('conflict');
    await anna.session.acceptServer();
    // In the star's case the server refuses the late edit, as the 20 by Boris came first. In the
    // box's case it takes the edit, and the 10 comes back to Anna as anyone's change would.
    // Neither may start a conflict about something that she has already decided.
    for (const text of underWay) send?.(text);
    await room.settle();
    expect(anna.session.getSnapshot()).toMatchObject({ status: 'synced', error: '' });
    expect(anna.project()).toEqual(boris.project());
    expect(anna.project().layers.find(({ id }) => id === sent)).toMatchObject({ x });
  },
);

test.each([
  ['a viewer', 'viewer' as const, 'Права изменились. Сохраните локальную копию изменений.'],
  ['an editor', 'editor' as const, ''],
])('whoever comes back with edits as %s', async (_, role, error) => {
  const { room, anna } = await twoPeople();
  room.server.isReachable = false;
  anna.hang();
  anna.edit(move('star', { x: 10 }));
  // The role changes while the line is down, so Anna learns of it only from the state that the new
  // connection begins with.
  room.roles.set('anna', role);
  room.server.isReachable = true;
  anna.events.dispatchEvent(new Event('online'));
  await room.settle();
  expect(anna.session.getSnapshot()).toMatchObject({ error, status: error ? 'conflict' : 'synced' });
});

test('whoever was made a viewer with unsent edits and an editor again goes on with them', async () => {
  const { room, anna, boris } = await twoPeople();
  // The room's record and the window are changed together. The session hears of it by
  // updateMembership and needs no new connection for that.
  const becomes = (role: 'viewer' | 'editor') => {
    room.roles.set('anna', role);
    anna.session.updateMembership({ id: 'room', role, archived: false, members: [] });
  };
  room.server.losesAnswers = true;
  anna.edit(move('star', { x: 10 }));
  becomes('viewer');
  // Without the right to edit, the unconfirmed edit can't be sent again, so it is offered as a
  // copy at once.
  expect(anna.session.getSnapshot()).toMatchObject({ status: 'conflict', recovery: { layers: [{ x: 10 }, {}, {}] } });
  boris.edit(move('box', { x: 5 }));
  becomes('editor');
  room.server.losesAnswers = false;
  // First the wait for the lost answer ends and then the pause before the next connection. Both
  // clocks have to move, as each window waits by its own.
  for (const ms of [15_000, 1100]) {
    anna.clock.pass(ms);
    boris.clock.pass(ms);
    await room.settle();
  }
  expect(anna.session.getSnapshot()).toMatchObject({ status: 'synced', error: '' });
  // The copy disappears without acceptServer: the edit is in the project again, so there is
  // nothing left to decide.
  expect(anna.session.getSnapshot().recovery).toBeUndefined();
  expect(boris.project().layers.slice(0, 2)).toMatchObject([{ x: 10 }, { x: 5 }]);
});

test('whoever was a viewer for as long as an edit was packed sends it as an editor again', async () => {
  const { room, boris } = await twoPeople();
  let pack = () => {};
  const encodeOperation = (operation: CollaborationOperation) =>
    new Promise<CollaborationOperation>((resolve) => {
      pack = () => resolve(operation);
    });
  const vera = room.join('vera', { encodeOperation });
  await vera.session.start();
  await room.settle();
  vera.edit(move('star', { x: 10 }));
  await room.settle();
  // The first round lets the packing end while Vera is a viewer, when its result can't be sent,
  // and the second when she may edit again. Calling pack for an operation that is already released
  // does nothing, as a promise settles only once.
  for (const role of ['viewer', 'editor'] as const) {
    vera.session.updateMembership({ id: 'room', role, archived: false, members: [] });
    pack();
    await room.settle();
  }
  pack();
  await room.settle();
  expect(vera.session.getSnapshot()).toMatchObject({ status: 'synced', error: '' });
  expect(boris.project().layers[0]).toMatchObject({ x: 10 });
});

test.each([
  ['is open', false],
  ['was closed', true],
])('what the server lost with an older backup comes back from a window where the project %s', async (_, isClosed) => {
  const { room, anna, boris } = await twoPeople();
  // A function, because a closed project must be opened again only after the server has gone back
  // and Vera has seen the result. The open window is simply returned.
  const window = isClosed ? () => room.join('anna', { device: anna.device }) : () => anna;
  for (const x of [1, 2]) {
    anna.edit(move('star', { x }));
    await room.settle();
  }
  await boris.session.close();
  anna.edit(move('star', { x: 3 }));
  await room.settle();
  if (isClosed) await anna.session.close();
  // Revision 1 has an x of 1. Boris left when it was 2, and only Anna has seen the 3, so the three
  // of them know histories of different lengths.
  room.goBackTo(1);
  const vera = room.join('vera');
  await vera.session.start();
  await room.settle();
  expect(vera.project().layers[0].x).toBe(1);
  const back = window();
  await back.session.start();
  back.clock.pass(2000);
  await room.settle();
  back.edit(move('box', { x: 5 }));
  await room.settle();
  // Whoever knew only a part of it finds all.
  const again = room.join('boris', { device: boris.device });
  await again.session.start();
  vera.clock.pass(2000);
  await room.settle();
  // Revision 4 is made of the three edits of the star and the one of the box. What came back has
  // its old place in the count and was not added on top as something new.
  for (const { session } of [back, vera, again])
    expect(session.getSnapshot()).toMatchObject({
      status: 'synced',
      room: { revision: 4 },
      project: { layers: [{ x: 3 }, { x: 5 }, {}] },
    });
});

test('everybody who comes back to an older backup at once finds what the one of them had who knew most', async () => {
  const { room, anna, boris } = await twoPeople();
  anna.edit(move('star', { x: 1 }));
  await room.settle();
  await boris.session.close();
  anna.edit(move('star', { x: 2 }));
  await room.settle();
  await anna.session.close();
  // The server now has none of the edits. Boris's record knows the 1 and Anna's the 2 as well.
  room.goBackTo(0);
  // Both see the backup before either has said what it lacks.
  const people = [boris, anna].map(({ device, session: { userId } }) => room.join(userId, { device }));
  await Promise.all(people.map(({ session }) => session.start()));
  // More than one round, since the one who knows less may restore a part first, and the other has
  // to add the rest to that.
  for (let k = 0; k < 3; k++) {
    await room.settle();
    for (const { clock } of people) clock.pass(2000);
  }
  await room.settle();
  for (const { session } of people)
    expect(session.getSnapshot()).toMatchObject({ status: 'synced', project: { layers: [{ x: 2 }, {}, {}] } });
});

test('while somebody still sends what a backup lacks, others may go on from it; then there are two versions', async () => {
  const { room, anna, boris } = await twoPeople();
  await boris.session.close();
  anna.edit(move('star', { x: 1 }));
  await room.settle();
  await anna.session.close();
  room.goBackTo(0);
  let upload = () => {};
  const uploaded = new Promise<void>((resolve) => {
    upload = resolve;
  });
  // Anna's operation can't be sent until it is packed, so she is still bringing it back while Vera
  // edits the older state.
  const encodeOperation = (operation: CollaborationOperation) => uploaded.then(() => operation);
  const back = room.join('anna', { device: anna.device, encodeOperation });
  const vera = room.join('vera');
  for (const { session } of [back, vera]) await session.start();
  await room.settle();
  for (const change of [{ x: 5 }, { y: 5 }]) {
    vera.edit(move('box', change));
    await room.settle();
  }
  expect(back.status()).toBe('syncing');
  upload();
  for (let k = 0; k < 3; k++) {
    await room.settle();
    back.clock.pass(2000);
  }
  // Vera's two edits have taken the revisions that follow the backup, the first of which was once
  // Anna's. So Anna's x of 1 isn't put on top of them but offered for a copy.
  expect(back.session.getSnapshot()).toMatchObject({ status: 'conflict', recovery: { layers: [{ x: 1 }, {}, {}] } });
});

test('an edit that doesn’t fit what a backup lacks goes to the server, and the rest is kept for a copy', async () => {
  const { room, anna, boris } = await twoPeople();
  // Vera has joined but not started, so she will first hear of the project when the server has
  // gone back, and doesn't know the x of 1.
  const [closed, other] = [boris.device, room.join('vera')];
  boris.edit(move('star', { x: 1 }));
  await room.settle();
  for (const { session } of [anna, boris]) await session.close();
  room.goBackTo(0);
  await other.session.start();
  for (const x of [2, 3]) {
    await room.settle();
    other.edit(move('star', { x }));
  }
  await room.settle();
  room.server.isReachable = false;
  const back = room.join('boris', { device: closed });
  await back.session.start();
  // Made without a connection, on a project whose star still has the x of 1. The session doesn't
  // know yet that the server has lost that and gone on to 3.
  back.edit(move('star', { x: 4 }));
  room.server.isReachable = true;
  back.events.dispatchEvent(new Event('online'));
  for (let k = 0; k < 3; k++) {
    await room.settle();
    back.clock.pass(2000);
  }
  await room.settle();
  // The user's latest edit is applied over what Vera did. The lost 1 has no place among the
  // revisions any more and remains as the copy.
  expect(room.project()).toMatchObject({ layers: [{ x: 4 }, {}, {}] });
  expect(back.session.getSnapshot()).toMatchObject({ status: 'conflict', recovery: { layers: [{ x: 1 }, {}, {}] } });
});

test('what was done after one backup and what after another one are two versions, of which none is lost', async () => {
  const { room, anna, boris } = await twoPeople();
  await boris.session.close();
  for (const x of [1, 2]) {
    anna.edit(move('star', { x }));
    await room.settle();
  }
  await anna.session.close();
  room.goBackTo(0);
  const vera = room.join('vera');
  await vera.session.start();
  for (const y of [1, 2, 3]) {
    await room.settle();
    vera.edit(move('box', { y }));
  }
  await room.settle();
  room.goBackTo(0);
  vera.clock.pass(2000);
  await room.settle();
  // Vera's window was open all the time and knew the three edits after revision 0, so it has
  // brought them back after the second time.
  expect(room.project().layers).toMatchObject([{}, { y: 3 }, {}]);
  const again = room.join('anna', { device: anna.device });
  await again.session.start();
  await room.settle();
  // Anna's edits once were the revisions 1 and 2, and so were Vera's. The server is at 3, which
  // looks further than Anna's record, so the numbers alone don't show that her history is another
  // one.
  expect(again.session.getSnapshot()).toMatchObject({ status: 'conflict', recovery: { layers: [{ x: 2 }, {}, {}] } });
});

test.each([
  ['is open', false],
  ['was closed', true],
])('what the server lost is kept for a copy where others have gone on and the project %s', async (_, isClosed) => {
  const { room, anna, boris } = await twoPeople();
  for (const x of [1, 2]) {
    anna.edit(move('star', { x }));
    await room.settle();
  }
  if (isClosed) await anna.session.close();
  await boris.session.close();
  room.goBackTo(1);
  const vera = room.join('vera');
  await vera.session.start();
  for (const y of [0, 1, 2]) {
    await room.settle();
    vera.edit(move('box', { y }));
  }
  await room.settle();
  // The window that was left open has to find this out by itself, the other one from the device's
  // record. Both must end with the same offer.
  const window = isClosed ? room.join('anna', { device: anna.device }) : anna;
  await window.session.start();
  window.clock.pass(2000);
  await room.settle();
  expect(window.session.getSnapshot()).toMatchObject({
    status: 'conflict',
    error: 'Сервер вернулся к более раннему состоянию проекта. Сохраните свою версию как копию.',
    recovery: { layers: [{ x: 2 }, {}, {}] },
  });
  await window.session.acceptServer();
  // The star goes back to 1, which is what the server has, and the 2 is gone only now that the
  // user has decided so.
  expect(window.session.getSnapshot()).toMatchObject({ status: 'synced', project: { layers: [{ x: 1 }, {}, {}] } });
});

test('what the server lost with an older backup comes back together with what was done since without it', async () => {
  const { room, anna } = await twoPeople();
  anna.edit(move('star', { x: 1 }));
  await room.settle();
  await anna.session.close();
  room.server.isReachable = false;
  const again = room.join('anna', { device: anna.device });
  await again.session.start();
  again.edit(move('box', { y: 2 }));
  room.goBackTo(0);
  room.server.isReachable = true;
  again.events.dispatchEvent(new Event('online'));
  await room.settle();
  expect(again.status()).toBe('synced');
  // The box was edited on a project that had the x of 1. Both reach the server, so the edit isn't
  // left standing on something that only this device knows.
  expect(room.project()).toMatchObject({ layers: [{ x: 1 }, { y: 2 }, {}] });
});

/** The device's record is as old as the first window, which was closed. What has been done since only the second one knows. */
async function secondWindow() {
  const room = createTestRoom(sharedStar());
  const { device, session } = room.join('anna');
  await session.start();
  const second = room.join('anna', { device });
  await second.session.start();
  await room.settle();
  await session.close();
  second.edit(move('star', { x: 10 }));
  await room.settle();
  return { room, device, second };
}

test('what only a second window knew comes back, too, when the server’s data are those of an older backup', async () => {
  const { room, device, second } = await secondWindow();
  await second.session.close();
  room.goBackTo(0);
  const next = room.join('anna', { device });
  await next.session.start();
  next.clock.pass(2000);
  await room.settle();
  expect(next.status()).toBe('synced');
  expect(room.project()).toMatchObject({ layers: [{ x: 10 }, {}, {}] });
  await next.session.close();
  const last = room.join('anna', { device });
  // One more window starts from the device, to see that the restored state was written there and
  // doesn't raise the question again.
  await last.session.start();
  await room.settle();
  expect(last.status()).toBe('synced');
});

test('what a closed window knew earlier doesn’t hide from an older backup what an open one knows', async () => {
  const { room, device, second } = await secondWindow();
  await second.session.close();
  // A Map keeps the order in which its keys were added, so the first key is that of the record
  // that was written first.
  const [closed] = device.keys();
  let read = () => {};
  const hasRead = new Promise<void>((resolve) => {
    read = resolve;
  });
  let isSlow = false;
  const readCache = async (key: string) => {
    // Only this one record is slow, and only once the test has set the flag. The windows that
    // start before that read everything at once.
    if (isSlow && key === closed) await hasRead;
    return device.get(key);
  };
  const holder = room.join('anna', { device });
  await holder.session.start();
  const open = room.join('anna', { device, readCache });
  await open.session.start();
  await room.settle();
  await holder.session.close();
  open.edit(move('star', { x: 20 }));
  await room.settle();
  isSlow = true;
  // It looks for what others left as soon as it is connected, and is cut off meanwhile.
  open.hang();
  open.clock.pass(2000);
  await room.settle();
  room.goBackTo(0);
  // The old record is read to its end only after the server has gone back. What it tells of an
  // earlier state must not replace what the open window knows itself.
  read();
  for (let k = 0; k < 3; k++) {
    await room.settle();
    open.clock.pass(2000);
  }
  await room.settle();
  const { recovery, project } = open.session.getSnapshot();
  // Whether the 20 was restored or is offered for a copy is left open. It only has to be in front
  // of the user.
  expect(recovery ?? project).toMatchObject({ layers: [{ x: 20 }, {}, {}] });
});

/** Somebody changes the project, and leaves it. */
async function visit({ join, settle }: ReturnType<typeof createTestRoom>, changes: readonly ReturnType<typeof move>[]) {
  const window = join('vera');
  await window.session.start();
  for (const change of changes) {
    // The room settles before each change, so that one has been sent before the next is made.
    await settle();
    window.edit(change);
  }
  await settle();
  await window.session.close();
}

/** All that the user has before their eyes until nothing is left to decide: the project, and what is offered for a copy. */
async function versionsIn(
  { settle }: ReturnType<typeof createTestRoom>,
  { clock, session }: ReturnType<ReturnType<typeof createTestRoom>['join']>,
): Promise<AnimationProject[]> {
  const versions: AnimationProject[] = [];
  // Accepting the server's version can bring up the next conflict, so several rounds are made, and
  // each version is noted before it is given up. The check after the loop fails if six rounds were
  // too few.
  for (let k = 0; k < 6; k++) {
    clock.pass(2000);
    await settle();
    const { status, recovery, project } = session.getSnapshot();
    versions.push(recovery ?? project);
    if (status === 'conflict') await session.acceptServer();
  }
  expect(session.getSnapshot().status).toBe('synced');
  return versions;
}

/**
 * They change only the width, so they can't be mistaken for the x of 3 and the y of 5 that the
 * tests look for. Five are more than a server that remembers one can tell of.
 */
const fiveEdits = [1, 2, 3, 4, 5].map((width) => move('star', { width }));

test.each([
  ['nobody has gone on from it', []],
  ['others have gone on from it for longer than the server remembers', fiveEdits],
])('what a closed window knew hides nothing that an open one did from an older backup, where %s', async (_, since) => {
  const room = createTestRoom(sharedStar());
  room.server.remembers = 1;
  await visit(
    room,
    [1, 2, 3].map((x) => move('star', { x })),
  );
  const closed = room.join('anna');
  await closed.session.start();
  await room.settle();
  room.goBackTo(0);
  const open = room.join('anna', { device: closed.device });
  await open.session.start();
  await room.settle();
  // Made after the server went back for the first time, so the window that is still open beside
  // this one doesn't have it. That one in turn has seen the x of 3.
  open.edit(move('box', { y: 5 }));
  await room.settle();
  await closed.session.close();
  // It finds what the other one left, and connects anew to ask about that.
  open.events.dispatchEvent(new Event('focus'));
  await room.settle();
  room.goBackTo(0);
  await visit(room, since);
  const versions = await versionsIn(room, open);
  // The 3 comes from the closed window's record and the 5 from the open one's own edit. Each may
  // turn up in any of the versions and in either order, as long as both do.
  expect(versions.flatMap(({ layers: [star, box] }) => [star.x, box.y])).toEqual(expect.arrayContaining([3, 5]));
});

test.each([
  ['went back to an older backup', undefined],
  ['doesn’t know the project any more', 403],
  ['can’t be reached', 0],
])(
  'what a second window knew beside its unsent edit is there for the next one when the server %s',
  async (_, status) => {
    const { room, device, second } = await secondWindow();
    room.server.isReachable = false;
    second.hang();
    second.edit(move('box', { y: 5 }));
    await second.session.close();
    room.goBackTo(0);
    room.server.isReachable = true;
    const request = async () => {
      throw Object.assign(new Error('Этот совместный проект вам недоступен.'), { status });
    };
    // An undefined status stands for the server that answers, so request isn't passed at all
    // there. Passing it as undefined could hide the room's own.
    const next = room.join('anna', { device, ...(status !== undefined && { request }) });
    await next.session.start();
    await room.settle();
    next.clock.pass(2000);
    await room.settle();
    const { recovery, project } = next.session.getSnapshot();
    expect(recovery ?? project).toMatchObject({ layers: [{ x: 10 }, { y: 5 }, {}] });
    await next.session.close();
    // What the user sees must also be in one of the device's records after closing, or it would be
    // gone with this window.
    expect([...device.values()].map((entry) => entry.project)).toContainEqual(recovery ?? project);
  },
);

/** A window whose line is cut, and one of the same device that has gone on since. */
async function cutOffWindow() {
  const room = createTestRoom(sharedStar());
  const first = room.join('anna');
  await first.session.start();
  await room.settle();
  first.hang();
  const second = room.join('anna', { device: first.device });
  await second.session.start();
  await room.settle();
  second.edit(move('star', { x: 10 }));
  await room.settle();
  return { room, first, second };
}

test.each([
  ['knew more', {}],
  ['knew more and left an unsent edit', { y: 5 }],
])('a window that was cut off while another one %s brings that back, too, after an older backup', async (_, unsent) => {
  const { room, first, second } = await cutOffWindow();
  second.hang();
  // An empty change leaves the project as it is. So the same steps also cover the case in which
  // the second window closes without an unsent edit.
  second.edit(move('box', unsent));
  await second.session.close();
  room.goBackTo(0);
  first.events.dispatchEvent(new Event('online'));
  await room.settle();
  // Minutes pass instead of seconds, so even pauses that have grown after failed attempts are
  // over.
  for (let k = 0; k < 4; k++) {
    first.clock.pass(60_000);
    await room.settle();
  }
  expect(first.session.getSnapshot()).toMatchObject({
    status: 'synced',
    project: { layers: [{ x: 10 }, unsent, {}] },
  });
});

test('what only a closed window knew is kept for a copy, though others have gone on from an older backup since', async () => {
  const { room, first: open, second: closed } = await cutOffWindow();
  await closed.session.close();
  room.goBackTo(0);
  const boris = room.join('boris');
  await boris.session.start();
  for (const y of [1, 2]) {
    await room.settle();
    boris.edit(move('box', { y }));
  }
  await room.settle();
  open.events.dispatchEvent(new Event('online'));
  for (let k = 0; k < 3; k++) {
    await room.settle();
    open.clock.pass(2000);
  }
  await room.settle();
  // Boris has made two revisions since the server went back, where the closed window knew one
  // other. The x of 10 therefore can't take its old place and is offered instead.
  expect(open.session.getSnapshot()).toMatchObject({ status: 'conflict', recovery: { layers: [{ x: 10 }, {}, {}] } });
  await open.session.acceptServer();
  await room.settle();
  expect(open.session.getSnapshot()).toMatchObject({ status: 'synced', project: { layers: [{}, { y: 2 }, {}] } });
});

test('what a backup lacks outlasts a page that was edited and closed before it had a connection', async () => {
  const { room, anna, boris } = await twoPeople();
  await boris.session.close();
  anna.edit(move('star', { x: 10 }));
  await room.settle();
  await anna.session.close();
  room.goBackTo(0);
  room.server.isReachable = false;
  const open = async () => {
    const window = room.join('anna', { device: anna.device });
    await window.session.start();
    await room.settle();
    return window;
  };
  const next = await open();
  // This page doesn't get a connection before it closes, so it can't find out that the server lost
  // something. Its record must carry the x of 10 on as well as its own edit.
  next.edit(move('box', { y: 5 }));
  await next.session.close();
  room.server.isReachable = true;
  const last = await open();
  last.clock.pass(2000);
  await room.settle();
  expect(last.session.getSnapshot()).toMatchObject({
    status: 'synced',
    project: { layers: [{ x: 10 }, { y: 5 }, {}] },
  });
});

test('what a backup lacks outlasts such a page, too, where others have gone on for longer than the server remembers', async () => {
  const room = createTestRoom(sharedStar());
  room.server.remembers = 1;
  const first = room.join('anna');
  await first.session.start();
  await room.settle();
  first.edit(move('star', { x: 10 }));
  await room.settle();
  await first.session.close();
  room.goBackTo(0);
  await visit(room, fiveEdits);
  // Five revisions have followed and the server can tell of the last one only, so it can't be
  // asked what became of the x of 10. It is enough if the 10 and the 5 each turn up in one of the
  // versions.
  room.server.isReachable = false;
  const next = room.join('anna', { device: first.device });
  await next.session.start();
  next.edit(move('box', { y: 5 }));
  await next.session.close();
  room.server.isReachable = true;
  const last = room.join('anna', { device: first.device });
  await last.session.start();
  const versions = await versionsIn(room, last);
  expect(versions.flatMap(({ layers: [star, box] }) => [star.x, box.y])).toEqual(expect.arrayContaining([10, 5]));
});

test('who was away for long hears of no backup, though the device reads its records late', async () => {
  const room = createTestRoom(sharedStar());
  room.server.remembers = 1;
  const device = new Map<string, CollaborationCacheEntry>();
  const closed = [room.join('anna', { device }), room.join('anna', { device })];
  for (const { session } of closed) await session.start();
  for (const { session, edit } of closed) {
    await room.settle();
    // The count of receipts is 0 for the first window and 1 for the second, so they set x to 1 and
    // to 2. Each leaves a record of another revision.
    edit(move('star', { x: room.receipts.length + 1 }));
    await room.settle();
    await session.close();
  }
  const boris = room.join('boris');
  await boris.session.start();
  for (const x of [1, 2, 3, 4, 5]) {
    await room.settle();
    boris.edit(move('box', { x }));
  }
  await room.settle();
  let [read, decode] = [() => {}, () => {}];
  const [hasRead, hasDecoded] = [
    new Promise<void>((resolve) => {
      read = resolve;
    }),
    new Promise<void>((resolve) => {
      decode = resolve;
    }),
  ];
  const [, later] = device.keys();
  const next = room.join('anna', {
    device,
    async readCache(key) {
      // The second record stays unread until the test says so, while the first one is there at
      // once.
      if (key === later) await hasRead;
      return device.get(key);
    },
    decodeRoom: (decoded) => hasDecoded.then(() => decoded),
  });
  const started = next.session.start();
  await room.settle();
  next.events.dispatchEvent(new Event('focus'));
  // First the device answers and then the server's state is decoded, with the room settled before
  // each, so the late record is read before the session has its state.
  for (const goOn of [read, decode]) {
    await room.settle();
    goOn();
  }
  await started;
  for (let k = 0; k < 3; k++) {
    await room.settle();
    next.clock.pass(2000);
  }
  await room.settle();
  // The server is five revisions further and can't tell of the old ones. That alone is no sign of
  // a backup: both edits are in its project, and nothing may be offered for a copy.
  expect(next.status()).toBe('synced');
});

test('an unsent edit keeps what a backup lacks below it, though another window has gone on from that backup', async () => {
  const room = createTestRoom(sharedStar());
  const work = async (...changes: ReturnType<typeof move>[]) => {
    const window = room.join('anna');
    await window.session.start();
    for (const change of changes) {
      await room.settle();
      window.edit(change);
    }
    await room.settle();
    return window;
  };
  const first = await work(move('star', { x: 10 }));
  first.hang();
  first.edit(move('box', { y: 5 }));
  await first.session.close();
  room.goBackTo(0);
  // Two revisions follow the backup, where the first window knew only one. Judged by the number,
  // the server would seem to be ahead of that window's record.
  const second = await work(move('star', { y: 1 }), move('star', { y: 2 }));
  await second.session.close();
  const [[key, left]] = second.device;
  // The second window had a device of its own. Its record is put beside the first one's under a
  // longer key, as if another window of the same device had left it.
  const next = room.join('anna', { device: new Map([...first.device, [`${key}~second`, left]]) });
  await next.session.start();
  for (let k = 0; k < 3; k++) {
    await room.settle();
    next.clock.pass(2000);
  }
  await room.settle();
  // The unsent y of 5 was made on top of the x of 10, so the copy has to hold both. With the y
  // alone it would hide that something below it was lost.
  expect(next.session.getSnapshot()).toMatchObject({ recovery: { layers: [{ x: 10 }, { y: 5 }, {}] } });
});

test('whoever takes the server’s version while the server’s first word is lost gets it by the next connection', async () => {
  const { room, anna, boris } = await twoPeople();
  anna.hang();
  anna.edit(move('star', { x: 10 }));
  boris.edit(move('star', { x: 20 }));
  await room.settle();
  anna.events.dispatchEvent(new Event('online'));
  await room.settle();
  anna.hang();
  // The line opens again, but the server's first message gets lost. At acceptServer the session
  // therefore has no newer state that it could show.
  room.server.losesAnswers = true;
  anna.clock.pass(2000);
  await room.settle();
  await anna.session.acceptServer();
  room.server.losesAnswers = false;
  // The first wait ends the connection that stays silent, and the second one leads to the next.
  // The decision made before must still hold then, without another question.
  for (const ms of [15_000, 2000]) {
    anna.clock.pass(ms);
    await room.settle();
  }
  expect(anna.session.getSnapshot()).toMatchObject({ status: 'synced', project: { layers: [{ x: 20 }, {}, {}] } });
});

test('what came while a conflict waited is kept for a copy of its own when an older backup comes back', async () => {
  const { room, anna, boris } = await twoPeople();
  anna.hang();
  anna.edit(move('star', { x: 10 }));
  boris.edit(move('star', { x: 20 }));
  await room.settle();
  anna.events.dispatchEvent(new Event('online'));
  await room.settle();
  // This arrives while Anna's conflict is undecided. Boris leaves afterwards, so once the server
  // goes back only her window knows the y of 5.
  boris.edit(move('box', { y: 5 }));
  await room.settle();
  await boris.session.close();
  room.goBackTo(1);
  anna.clock.pass(2000);
  await room.settle();
  const { getSnapshot } = anna.session;
  expect(getSnapshot()).toMatchObject({ status: 'conflict', recovery: { layers: [{ x: 10 }, {}, {}] } });
  await anna.session.acceptServer();
  await room.settle();
  // Revision 1 has the x of 20 but not the y of 5. That is a second matter, brought up once the
  // first is decided, so neither copy covers the other.
  expect(getSnapshot()).toMatchObject({
    status: 'conflict',
    error: 'Сервер вернулся к более раннему состоянию проекта. Сохраните свою версию как копию.',
    recovery: { layers: [{}, { y: 5 }, {}] },
  });
  await anna.session.acceptServer();
  await room.settle();
  expect(anna.status()).toBe('synced');
});

test('a device that can’t be read keeps what it has: nothing connects and nothing is written in its place until it can', async () => {
  const room = createTestRoom(sharedStar());
  const first = room.join('anna');
  // The edit comes even before start. It is kept and ends up in the record that closing leaves.
  first.edit(move('star', { x: 10 }));
  await first.session.start();
  await first.session.close();
  // Cloned, so that the comparison below would also notice an entry that was changed in place.
  const kept = structuredClone([...first.device]);

  let isBroken = true;
  const readCache = async (key: string) => {
    if (isBroken) throw new Error('Нет доступа к хранилищу');
    return first.device.get(key);
  };
  const again = room.join('anna', { device: first.device, readCache });
  await again.session.start();
  again.edit(move('box', { x: 7 }));
  await room.settle();
  expect(again.session.getSnapshot()).toMatchObject({ status: 'offline', localQueued: false });
  // Only as many records are compared as there were before. The new window may add one of its own
  // behind them but not replace any.
  expect([...first.device].slice(0, kept.length)).toEqual(kept);
  // No connection is even begun as long as the record is unread, since the session doesn't know
  // yet what it would have to send.
  expect(again.socket()).toBeUndefined();

  isBroken = false;
  for (let k = 0; k < 2; k++) {
    again.clock.pass(2000);
    await room.settle();
  }
  expect(again.status()).toBe('synced');
  expect(
    room
      .project()
      .layers.map(({ x }) => x)
      .slice(0, 2),
  ).toEqual([10, 7]);
});

/** What a newer page did to a layer, of which this one knows nothing. */
function newerOperation(operation: CollaborationOperation): CollaborationOperation {
  // The last part of each path is exchanged, so the change points to a property that this page
  // doesn't know. The given operation stays as it was.
  const changes = operation.changes.map((change) => ({ ...change, path: change.path.with(-1, 'laterProperty') }));
  return { ...operation, changes };
}

test.each([
  ['outdated gives way to the newer one, which has the edits of both', true, 0],
  ['the newest keeps what it can’t read away from the user’s edits', false, 1],
])('a page that is %s', async (_, isOutdated, conflicts) => {
  const room = createTestRoom(sharedStar());
  const anna = room.join('anna');
  const boris = room.join('boris', {
    // The label picks the one edit that this page can't read. All others come through as they are.
    decodeOperation: async (operation) => (operation.label === 'Наклон' ? newerOperation(operation) : operation),
    // At revision 0 the room is passed on unchanged, so Boris can start. From the first edit on he
    // can't read the project either, and connecting again doesn't help him.
    decodeRoom: async (each) =>
      each.revision ? { ...each, project: withLayer(each.project, 'star', { laterProperty: 1 } as object) } : each,
    leaveIfOutdated: async () => isOutdated,
  });
  await Promise.all([anna.session.start(), boris.session.start()]);
  await room.settle();
  anna.session.beginAction('Наклон');
  anna.edit(move('star', { x: 10 }));
  anna.session.endAction();
  await room.settle();
  // A page that can give way to a newer one leaves the question to that. Where there is none, it
  // has to tell the user.
  expect(boris.status() === 'conflict').toBe(!isOutdated);
  // Made on a page that already can't follow the others. The edit has to reach the newer page by
  // the device's record.
  if (isOutdated) boris.edit(move('box', { y: 7 }));
  for (let k = 0; k < 3; k++) {
    boris.clock.pass(2000);
    await room.settle();
  }
  await boris.session.close();

  const newer = room.join('boris', { device: boris.device });
  await newer.session.start();
  await room.settle();
  expect([...boris.device.values()].filter(({ conflict }) => conflict !== undefined)).toHaveLength(conflicts);
  if (!isOutdated) return;
  expect(newer.status()).toBe('synced');
  expect(newer.project().layers).toMatchObject([{ x: 10 }, { y: 7 }, {}]);
  expect(room.project()).toEqual(newer.project());
});

test('a record that a newer page has written stays as it is until the page is a newer one, too', async () => {
  const { room, anna } = await twoPeople();
  room.server.isReachable = false;
  anna.hang();
  anna.edit(move('star', { x: 10 }));
  await anna.session.close();
  const [[key, entry]] = anna.device;
  // Written as a newer page would have done it, with a property that this one doesn't know and an
  // edit that is still pending.
  const written = { ...entry, project: withLayer(entry.project, 'star', { laterProperty: 1 } as object) };
  anna.device.set(key, written);
  const outdated = room.join('anna', { device: anna.device, leaveIfOutdated: async () => true });
  await outdated.session.start();
  outdated.edit(move('box', { y: 7 }));
  await outdated.session.close();
  expect(outdated.status()).not.toBe('conflict');
  // This asks for the same object and not for an equal one, so even a rewritten copy with the same
  // content would be noticed.
  expect(anna.device.get(key)).toBe(written);
  expect(anna.device.size).toBe(2);
});

test('a full device lets people in and out of a project as long as they change nothing there', async () => {
  const room = createTestRoom(sharedStar());
  const boris = room.join('boris');
  const anna = room.join('anna', { writeCache: () => Promise.reject(new Error('Нет места')) });
  await Promise.all([anna.session.start(), boris.session.start()]);
  await room.settle();
  boris.edit(move('star', { x: 10 }));
  await room.settle();
  // The device couldn't keep what Boris did, and nothing is said about it, as the server has it
  // anyway.
  expect(anna.status()).toBe('synced');
  expect(anna.project().layers[0].x).toBe(10);
  anna.edit(move('star', { x: 20 }));
  // Now there is something that only this window has. The device's error reaches the caller, and
  // the edit is offered for a copy.
  await expect(anna.session.flush()).rejects.toThrow('Нет места');
  expect(anna.session.getSnapshot()).toMatchObject({ status: 'conflict', recovery: { layers: [{ x: 20 }, {}, {}] } });
  // The decision must go through without the device, too. After it no own edit is left, so closing
  // doesn't fail although nothing can be written.
  await anna.session.acceptServer();
  await anna.session.close();
});

test('a project stays open on a device that can neither be read nor written, and is kept once it can be written', async () => {
  const room = createTestRoom(sharedStar());
  const device = new Map<string, CollaborationCacheEntry>();
  let canWrite = false;
  const anna = room.join('anna', {
    device,
    readCache: () => Promise.reject(new Error('Нет доступа к хранилищу')),
    writeCache: async (key, entry) => {
      if (!canWrite) throw new Error('Нет места');
      device.set(key, structuredClone(entry));
    },
  });
  await anna.session.start();
  anna.edit(move('star', { x: 10 }));
  anna.session.beginAction();
  // The write fails while an action is open. The edit made next belongs to that action, so the
  // record that succeeds later has to hold a finished step and an unfinished one.
  await expect(anna.session.flush()).rejects.toThrow('Нет места');
  anna.edit(move('box', { x: 7 }));

  canWrite = true;
  await anna.session.flush();
  await anna.session.close();
  // This window reads the map in the usual way. Whatever it finds there was written after canWrite
  // was set.
  const next = room.join('anna', { device });
  await next.session.start();
  await room.settle();
  next.clock.pass(2000);
  await room.settle();
  expect(next.session.getSnapshot()).toMatchObject({ status: 'synced', pending: 0 });
  expect(room.project().layers).toMatchObject([{ x: 10 }, { x: 7 }, {}]);
});

test('what is done before the device’s record was read outlasts a window that closes then, and so does the record', async () => {
  const room = createTestRoom(sharedStar());
  const first = room.join('anna');
  first.edit(move('star', { x: 10 }));
  await first.session.start();
  await first.session.close();

  let answer = () => {};
  const promise = new Promise<void>((resolve) => {
    answer = resolve;
  });
  const readCache = async (key: string) => {
    await promise;
    return first.device.get(key);
  };
  const hasty = room.join('anna', { device: first.device, readCache });
  const started = hasty.session.start();
  // The window doesn't know yet that the record has an x of 10 waiting. Neither this edit nor the
  // closing may write over it.
  hasty.edit(move('box', { x: 7 }));
  // Not awaited here, because closing may depend on the read that is answered only in the next
  // line. Awaiting it now could block the test for good.
  const closed = hasty.session.close();
  answer();
  await Promise.all([started, closed]);

  const next = room.join('anna', { device: first.device });
  await next.session.start();
  await room.settle();
  next.clock.pass(2000);
  await room.settle();
  expect(next.session.getSnapshot()).toMatchObject({ status: 'synced', pending: 0 });
  expect(room.project().layers).toMatchObject([{ x: 10 }, { x: 7 }, {}]);
});

test.each<[string, Partial<CollaborationCacheEntry>, object]>([
  ['holds a conflict', { conflict: 'Элемент изменён другим участником.' }, { title: 'Мой' }],
  ['knows nothing of what it is about', {}, {}],
  ['can’t be used', { pending: [{}] as never }, { title: 'Мой' }],
])('what is done before the device’s record was read waits when that %s', async (_, kept, recovery) => {
  const room = createTestRoom(sharedStar());
  const boris = room.join('boris');
  await boris.session.start();
  const earlier = room.join('anna');
  await earlier.session.start();
  await room.settle();
  await earlier.session.close();
  // Each record is given an unsent change of the title. What the table names comes last and wins,
  // so the record holds a conflict, stays usable, or has an operation that can't be read.
  for (const [key, entry] of earlier.device) {
    const before = entry.project;
    const changes = diffProjects(before, { ...before, title: 'Мой' });
    const operation = { id: 'earlier', baseRevision: 0, changes, label: 'Название' };
    earlier.device.set(key, { ...entry, pending: [{ operation }], project: { ...before, title: 'Мой' }, ...kept });
  }
  // Adds a fourth layer after the record was written, so the record is older than the project on
  // the server.
  boris.edit((project) => ({ ...project, layers: [...project.layers, createLayer('star', project, { id: 'new' })] }));
  await room.settle();

  const anna = room.join('anna', { device: earlier.device });
  const started = anna.session.start();
  // Done before start has finished, while the record is still unread.
  anna.edit((project) => ({ ...project, layers: project.layers.map((layer) => ({ ...layer, y: 5 })) }));
  await started;
  await room.settle();
  if (anna.status() === 'conflict') {
    expect(anna.session.getSnapshot()).toMatchObject({ recovery });
    await anna.session.acceptServer();
  }
  for (let k = 0; k < 3; k++) {
    await room.settle();
    anna.clock.pass(2000);
  }
  await room.settle();
  expect(anna.session.getSnapshot()).toMatchObject({ status: 'synced', pending: 0 });
  // There are four values, as the layer that Boris added has got the y of 5 as well, although the
  // device's record didn't know it.
  expect(room.project().layers.map(({ y }) => y)).toEqual([5, 5, 5, 5]);
});

test('what a closed window left in a conflict can still be reached when the access has ended', async () => {
  const { room, device, windows } = await offlineWindows(2);
  const [first, second] = windows;
  // The base has an x of 8, which this window's project doesn't have. The step to 3 therefore
  // counts as a clash, and its result is kept in the record.
  expect(() =>
    second.session.edit(move('star', { x: 8 })(second.project()), move('star', { x: 3 })(second.project())),
  ).toThrow();
  await Promise.all([first.session.close(), second.session.close()]);
  const request = async () => {
    throw Object.assign(new Error('Этот совместный проект вам недоступен.'), { status: 403 });
  };
  const last = room.join('anna', { device, request });
  await last.session.start();
  await room.settle();
  // The server lets nobody in, but the copy comes from the device alone and can be saved without
  // it.
  expect(last.session.getSnapshot()).toMatchObject({
    status: 'conflict',
    isLockedOut: true,
    recovery: { layers: [{ x: 3 }, {}, {}] },
  });
});

test('a conflict about something that can’t be shared whole says the same when the project is opened again', async () => {
  const { room, anna } = await twoPeople();
  const before = anna.project();
  anna.edit(move('star', { x: 8 }));
  // Starts from the project before the x of 8 and brings a field that a shared project doesn't
  // take. The copy must have that field even so, which it can't get from a list of changes.
  const imported = { ...move('star', { x: 3 })(before), madeWith: 'a later version' };
  expect(() => anna.session.edit(before, imported)).toThrow();
  const { error, recovery } = anna.session.getSnapshot();
  expect(recovery).toEqual(imported);
  await anna.session.close();

  const again = room.join('anna', { device: anna.device });
  await again.session.start();
  await room.settle();
  expect(again.session.getSnapshot()).toMatchObject({ status: 'conflict', error, recovery: imported });
});

/** Windows of one person on one device, without a network. */
async function offlineWindows(count: number) {
  const room = createTestRoom(sharedStar());
  const device = new Map<string, CollaborationCacheEntry>();
  const windows = Array.from({ length: count }, () => room.join('anna', { device }));
  for (const { session } of windows) await session.start();
  await room.settle();
  room.server.isReachable = false;
  for (const window of windows) window.hang();
  return { room, device, windows };
}

test('edits that a closed window left behind are taken over, and those that no longer fit are kept', async () => {
  const { room, device, windows } = await offlineWindows(3);
  // The x of 1 and the y of 2 go together. The third window wants another x, so its edit is the
  // one that no longer fits.
  for (const [k, change] of [{ x: 1 }, { y: 2 }, { x: 3 }].entries()) {
    windows[k].edit(move('star', change));
    await windows[k].session.close();
  }
  room.server.isReachable = true;
  const last = room.join('anna', { device });
  await last.session.start();
  await room.settle();
  last.clock.pass(2000);
  await room.settle();
  expect(last.session.getSnapshot()).toMatchObject({ status: 'conflict', recovery: { layers: [{ x: 3 }, {}, {}] } });
  // Closed without a decision, so the conflict has to remain on the device for the next window.
  await last.session.close();

  // The next window asks the same, and only what didn't fit is dropped then.
  const next = room.join('anna', { device });
  await next.session.start();
  await room.settle();
  next.clock.pass(2000);
  await room.settle();
  expect(next.session.getSnapshot()).toMatchObject({ status: 'conflict', recovery: { layers: [{ x: 3 }, {}, {}] } });
  await next.session.acceptServer();
  await room.settle();
  expect(next.session.getSnapshot()).toMatchObject({ status: 'synced', project: { layers: [{ x: 1, y: 2 }, {}, {}] } });
  // After the decision no record may hold work any more, or the next window would bring up the
  // same question.
  expect([...device.values()].filter(hasWork)).toEqual([]);
});

test('edits that the server refuses are kept for a copy, though what another window left is just offered for one', async () => {
  const { room, anna } = await twoPeople();
  anna.clock.pass(300);
  await room.settle();
  const [[key, entry]] = anna.device;
  const left = move('box', { y: 7 })(anna.project());
  // A second record with a conflict and no operations, under a key of its own, is what another
  // window would have left.
  anna.device.set(`${key}~left`, { ...entry, pending: [], draft: [], conflict: 'Двое изменили одно.', project: left });
  room.server.losesAnswers = true;
  anna.edit(move('star', { x: 10 }));
  await room.settle();
  anna.events.dispatchEvent(new Event('focus'));
  await room.settle();
  const { getSnapshot } = anna.session;
  expect(getSnapshot()).toMatchObject({ status: 'conflict', recovery: { layers: [{}, { y: 7 }, {}] } });
  const [{ operation }] = room.receipts;
  // The room has in fact taken the edit, and only its answer was lost. So a refusal that names
  // this operation is made by hand and put into the window's message handler.
  const refusal = { type: 'error', message: 'Элемент изменён.', status: 409, operationId: operation.id };
  anna.socket()?.onmessage?.call(anna.socket() as never, { data: JSON.stringify(refusal) } as MessageEvent);
  await room.settle();
  // The window's own edit goes first, since it is kept nowhere else. The other copy is still in
  // its record and is offered again once this one is decided.
  expect(getSnapshot()).toMatchObject({ status: 'conflict', recovery: { layers: [{ x: 10 }, {}, {}] } });
  room.server.losesAnswers = false;
  await anna.session.acceptServer();
  await room.settle();
  expect(getSnapshot()).toMatchObject({ status: 'conflict', recovery: { layers: [{}, { y: 7 }, {}] } });
});

test('what a window left behind without a network reaches the server by another one that stayed open', async () => {
  const { room, windows } = await offlineWindows(3);
  const [first, second, third] = windows;
  first.edit(move('star', { x: 1 }));
  await first.session.close();
  third.edit(move('star', { y: 3 }));
  await third.session.close();
  room.server.isReachable = true;
  second.events.dispatchEvent(new Event('online'));
  await room.settle();
  second.clock.pass(2000);
  await room.settle();
  expect(second.session.getSnapshot()).toMatchObject({ status: 'synced', pending: 0 });
  // The two closed windows changed different values, so both edits fit. The window that sent them
  // has made none itself.
  expect(room.project().layers[0]).toMatchObject({ x: 1, y: 3 });
});

test.each([
  ['until the server has told of it', 0],
  ['for longer than that', 3],
  ['without success', undefined],
])('what a closed window left is sent, though the device reads others %s', async (_, waits) => {
  const room = createTestRoom(sharedStar());
  const device = new Map<string, CollaborationCacheEntry>();
  let read = () => {};
  const hasRead = new Promise<void>((resolve) => {
    read = resolve;
  });
  // The record under the second key is the difficult one: it is read late or, without a number in
  // the table, not at all. The first window's edit is under another key.
  const readCache = async (key: string) => {
    const isOther = key === [...device.keys()][1];
    if (isOther && waits === undefined) throw new Error('Часть проектов не читается');
    if (isOther) await hasRead;
    return device.get(key);
  };
  const [edited, idle] = [room.join('anna', { device }), room.join('anna', { device })];
  const open = room.join('anna', { device, readCache });
  for (const { session } of [edited, idle, open]) await session.start();
  await room.settle();
  edited.hang();
  edited.edit(move('star', { x: 10 }));
  for (const { session } of [edited, idle]) await session.close();
  open.events.dispatchEvent(new Event('focus'));
  await room.settle();
  open.clock.pass(2000);
  // With 0 the slow record is released as soon as the clock has moved, with 3 only after the
  // server has had several rounds to answer.
  for (let k = 0; k < (waits ?? 0); k++) await room.settle();
  read();
  for (let k = 0; k < 3; k++) {
    await room.settle();
    open.clock.pass(2000);
  }
  expect(room.project()).toMatchObject({ layers: [{ x: 10 }, {}, {}] });
});

test('an operation of a closed window that the server has without a receipt is not done again', async () => {
  const room = createTestRoom(sharedStar());
  const device = new Map<string, CollaborationCacheEntry>();
  const [first, second] = [room.join('anna', { device }), room.join('anna', { device })];
  for (const { session } of [first, second]) await session.start();
  await room.settle();
  second.edit(move('star', { x: 5 }));
  await room.settle();
  await second.session.close();
  const pending = room.receipts.map(({ operation }) => ({ operation }));
  // Puts the accepted operation back among the unsent ones, as if the window had closed before its
  // receipt came. Only keys with a ~ are changed, so the open window's own record stays as it is.
  for (const [key, entry] of device) if (key.includes('~')) device.set(key, { ...entry, pending });
  first.events.dispatchEvent(new Event('focus'));
  await room.settle();
  first.clock.pass(2000);
  await room.settle();
  expect(first.session.getSnapshot()).toMatchObject({ status: 'synced', pending: 0 });
  expect(room.receipts).toHaveLength(1);
});

test('a device that once fails to read what another window left keeps it until it can', async () => {
  const { room, device, windows } = await offlineWindows(2);
  const [first, second] = windows;
  second.edit((project) => ({ ...project, title: 'Unsent work' }));
  await Promise.all([first.session.close(), second.session.close()]);
  room.server.isReachable = true;
  let failures = 0;
  const readCache = async (key: string) => {
    // The counter moves only for keys with a ~, so just the first of these reads fails and the
    // later ones succeed. Every other record can be read from the start.
    if (!key.includes('~') || failures++ > 0) return device.get(key);
    throw new Error('Нет доступа к хранилищу');
  };
  const again = room.join('anna', { device, readCache });
  await again.session.start();
  await room.settle();
  // Has the window look for left records once more. The failed read must not have marked this one
  // as done.
  again.events.dispatchEvent(new Event('focus'));
  await room.settle();
  again.clock.pass(2000);
  await room.settle();
  expect(again.status()).toBe('synced');
  expect(room.project().title).toBe('Unsent work');
});

test.each([
  ['the network', new TypeError('Failed to fetch'), 'synced'],
  ['what is uploaded', new Error('Shared media exceeds 2 MB'), 'conflict'],
])('pictures that fail because of %s', async (_, failure, status) => {
  const room = createTestRoom(sharedStar());
  let fails = true;
  const anna = room.join('anna', {
    encodeOperation: async (operation) => {
      // A TypeError is what fetch gives when the network fails, so the edit is tried again and
      // arrives. The other error is about the content, which would be the same next time, so it
      // becomes a conflict although the next attempt would work here.
      if (fails) throw failure;
      return operation;
    },
  });
  await anna.session.start();
  await room.settle();
  anna.edit(move('star', { x: 10 }));
  await room.settle();
  fails = false;
  anna.clock.pass(2000);
  await room.settle();
  expect(anna.status()).toBe(status);
});

test.each([
  ['a connection', 'request', false],
  ['a picture', 'encodeOperation', false],
  ['an edit for which the server has no room', 'encodeOperation', true],
])('%s that fails again and again is tried ever more rarely', async (_, service, isFull) => {
  const room = createTestRoom(sharedStar());
  room.server.isFull = isFull;
  let tries = 0;
  const fail = async (operation: unknown) => {
    // Counts the attempts of whichever service the table names. Where the server is full, the
    // packing itself succeeds, and the refusal comes afterwards.
    tries++;
    if (!isFull) throw new TypeError('Нет сети');
    return operation as never;
  };
  const anna = room.join('anna', { [service]: fail });
  await anna.session.start();
  await room.settle();
  anna.edit(move('star', { x: 10 }));
  await room.settle();
  const waits: number[] = [];
  for (let k = 0; k < 7; k++) {
    const before = tries;
    let waited = 0;
    // The clock goes on in steps of 50 until another attempt is counted, so a measured wait can be
    // up to one step too long.
    while (tries === before) {
      anna.clock.pass(50);
      waited += 50;
      await room.settle();
    }
    waits.push(waited);
  }
  // The waits double from 750 up to 24 000 and stay there. The leeway of 350 covers the steps of
  // the clock and a little that may be added to each wait.
  for (const [k, wait] of [750, 1500, 3000, 6000, 12_000, 24_000, 24_000].entries()) {
    expect(waits[k]).toBeGreaterThanOrEqual(wait);
    expect(waits[k]).toBeLessThanOrEqual(wait + 350);
  }
});

test.each([
  ['anybody', true, false],
  ['the user', 'for the user', false],
  ['a picture', true, true],
] as const)(
  'while the server has no room for %s, the line stays and the reason doesn’t flicker',
  async (_, isFull, isPicture) => {
    const room = createTestRoom(sharedStar());
    const anna = room.join('anna', {
      async encodeOperation(operation) {
        // Here it is the picture's upload that finds no room, before the operation gets to the
        // socket. It has to be treated as the same state.
        if (isPicture && room.server.isFull) throw Object.assign(new Error('Нет места'), { status: 507 });
        return operation;
      },
    });
    const boris = room.join('boris');
    await Promise.all([anna.session.start(), boris.session.start()]);
    await room.settle();
    room.server.isFull = isFull;
    anna.edit(move('star', { x: 10 }));
    await room.settle();
    const line = anna.socket();
    const reasons = new Set<string>();
    anna.session.subscribe(() => reasons.add(anna.session.getSnapshot().error));
    // Room is made for each edit by Boris and taken away again before Anna's clock moves on, so
    // his edits arrive while her attempts go on failing.
    for (const y of [1, 2, 3]) {
      room.server.isFull = false;
      boris.edit(move('star', { y }));
      await room.settle();
      room.server.isFull = isFull;
      anna.clock.pass(4000);
      await room.settle();
    }
    expect(anna.project().layers[0]).toMatchObject({ x: 10, y: 3 });
    expect(anna.socket()).toBe(line);
    anna.hang();
    // Without a line nothing is known about the server's room, so only the flag is taken back. The
    // reason stays until the next attempt, or it would flicker.
    expect(anna.session.getSnapshot()).toMatchObject({ status: 'reconnecting', isWithoutRoom: false });
    anna.clock.pass(1100);
    await room.settle();
    expect(anna.session.getSnapshot()).toMatchObject({ status: 'syncing', isWithoutRoom: true, pending: 1 });
    // The set has every error that was shown since the first refusal. Had it been empty for a
    // moment, there would be a second entry.
    expect([...reasons]).toEqual(['Нет места']);
    room.server.isFull = false;
    anna.clock.pass(30_000);
    await room.settle();
    expect(anna.session.getSnapshot()).toMatchObject({ status: 'synced', error: '', isWithoutRoom: false });
    expect(room.project().layers[0]).toMatchObject({ x: 10, y: 3 });
  },
);

test.each([
  ['has room again', true],
  ['has room again for the user', 'for the user'],
] as const)('once the server %s, whoever loses the line is back at once', async (_, isFull) => {
  const { room, anna } = await twoPeople();
  room.server.isFull = isFull;
  anna.edit(move('star', { x: 10 }));
  for (const ms of [1100, 2000, 4000]) {
    await room.settle();
    anna.clock.pass(ms);
  }
  // The last step of the clock has set off another attempt, which isn't settled yet. It is
  // answered only now that there is room.
  room.server.isFull = false;
  await room.settle();
  expect([anna.status(), room.project().layers[0].x]).toEqual(['synced', 10]);
  // The success must have reset the pauses. The connection is back after 1100, and not after a
  // wait that had grown with the refusals.
  anna.hang();
  anna.clock.pass(1100);
  await room.settle();
  expect(anna.status()).toBe('synced');
});

test.each([
  ['another host', 'https://elsewhere.test/api/collaboration/socket'],
  ['a query', '/api/collaboration/socket?a=1'],
  ['another path', '/api/socket'],
])('a socket at %s is not opened', async (_, socketPath) => {
  const room = createTestRoom(sharedStar());
  const anna = room.join('anna', { request: async () => ({ ticket: 'a', userId: 'anna', socketPath }) });
  await anna.session.start();
  // The path comes with the ticket and is checked before anything is opened. Another host, another
  // path or an added query ends the attempt with an error.
  expect(anna.session.getSnapshot()).toMatchObject({ status: 'offline', error: 'Invalid collaboration endpoint' });
});

test.each([
  [
    'refuses as no studio’s server would',
    () => Promise.reject(Object.assign(new Error(), { status: 403, code: 'foreign-answer' })),
  ],
  ['answers with nothing', async () => ({})],
])('a network that %s locks nobody out', async (_, answer) => {
  const { room, boris } = await twoPeople();
  let isLying = true;
  const carla = room.join('carla', {
    request: () =>
      isLying
        ? answer()
        : Promise.resolve({ ticket: 'ticket', userId: 'carla', socketPath: '/api/collaboration/socket' }),
  });
  await carla.session.start();
  carla.edit(move('star', { x: 10 }));
  await room.settle();
  // Neither a 403 with this code nor an answer without a ticket counts as the server's word. The
  // session treats both like a failed connection and keeps the edit for a later attempt.
  expect(carla.session.getSnapshot()).toMatchObject({ status: 'offline', isLockedOut: false, pending: 1 });
  isLying = false;
  carla.clock.pass(30_000);
  await room.settle();
  expect(carla.session.getSnapshot()).toMatchObject({ status: 'synced', pending: 0 });
  expect(boris.project()).toEqual(carla.project());
});

test('who was removed while the line was down hears of it, and keeps the edits until the door opens again', async () => {
  const { room, anna, boris } = await twoPeople();
  let isRemoved = false;
  const carla = room.join('carla', {
    request: async () => {
      if (isRemoved) throw Object.assign(new Error('Нет доступа к этому совместному проекту.'), { status: 403 });
      return { ticket: 'ticket', userId: 'carla', socketPath: '/api/collaboration/socket' };
    },
  });
  await carla.session.start();
  await room.settle();
  isRemoved = true;
  carla.hang();
  carla.edit(move('star', { x: 10 }));
  carla.clock.pass(2000);
  await room.settle();
  // This 403 has no code that marks it as foreign, so it is believed. The session still goes on
  // asking, or it wouldn't notice that access was given back.
  expect(carla.session.getSnapshot()).toMatchObject({ status: 'offline', isLockedOut: true, pending: 1 });
  isRemoved = false;
  carla.clock.pass(30_000);
  await room.settle();
  expect(carla.session.getSnapshot()).toMatchObject({ status: 'synced', isLockedOut: false, pending: 0 });
  expect([anna.project(), boris.project()]).toEqual([carla.project(), carla.project()]);
});

test.each([
  ['access that was taken away', '', false, 'Сессия закончилась или доступ отозван.'],
  ['the owner’s archiving', archivedReason, false, 'Его копия — среди ваших проектов.'],
  ['the owner’s archiving during an edit', archivedReason, true, 'Последние правки сохраните в локальную копию.'],
])('%s ends the session with a word and keeps the edits', async (_, reason, isEditing, error) => {
  const { room, anna } = await twoPeople();
  // With the answer lost, the edit is still unconfirmed when the server ends the session, which
  // calls for another message than an idle window gets.
  room.server.losesAnswers = isEditing;
  if (isEditing) anna.edit(move('star', { x: 10 }));
  anna.hang(4003, reason);
  await room.settle();
  expect(anna.session.getSnapshot()).toMatchObject({ status: 'conflict', error: expect.stringContaining(error) });
  // A minute would be enough for several attempts. After this kind of end the session doesn't
  // connect again by itself.
  anna.clock.pass(60_000);
  await room.settle();
  expect(anna.status()).toBe('conflict');
});

test.each([
  [
    'goes on where the user has signed in anew in another window',
    true,
    { status: 'synced', isLockedOut: false, pending: 0 },
  ],
  ['has the studio hear that nobody is signed in', false, { status: 'conflict', isLockedOut: true, pending: 1 }],
])('a shared project whose sign-in has ended %s', async (_, isSignedIn, shown) => {
  const room = createTestRoom(sharedStar());
  let asked = 0;
  const anna = room.join('anna', {
    request: async () => {
      // The counter is 0 at the first request, so the session starts in both cases. Only the
      // requests after that are refused where nobody is signed in.
      if (asked++ && !isSignedIn) throw Object.assign(new Error('Войдите в аккаунт.'), { status: 401 });
      return { ticket: 'ticket', userId: 'anna', socketPath: '/api/collaboration/socket' };
    },
  });
  await anna.session.start();
  await room.settle();
  room.server.losesAnswers = true;
  anna.edit(move('star', { x: 10 }));
  await room.settle();
  room.server.losesAnswers = false;
  anna.hang(4001);
  await room.settle();
  // The clock hasn't moved, so the session has asked for a new ticket at once. The answer decides
  // whether it goes on or locks the user out.
  expect(asked).toBeGreaterThan(1);
  expect(anna.session.getSnapshot()).toMatchObject(shown);
});

test('whoever signs in again after their session ended goes on with the edits that the server lacks', async () => {
  const { room, anna } = await twoPeople();
  room.server.losesAnswers = true;
  anna.edit(move('star', { x: 10 }));
  await room.settle();
  // The first edit has reached the server without a receipt, and this one comes on top while it is
  // still open. After the sign-in the first must not be done twice, and the second must not be
  // lost.
  anna.edit(move('star', { y: 20 }));
  await room.settle();
  anna.hang(4001);
  await anna.session.close();
  room.server.losesAnswers = false;
  const again = room.join('anna', { device: anna.device });
  await again.session.start();
  await room.settle();
  expect(again.session.getSnapshot()).toMatchObject({ status: 'synced', pending: 0 });
  expect(room.project().layers.find(({ id }) => id === 'star')).toMatchObject({ x: 10, y: 20 });
});

test('one can follow what another sees, but not in a ring', async () => {
  const { room, anna } = await twoPeople();
  const seen: unknown[] = [];
  anna.session.onFollow = (state) => seen.push(state);
  const participant = (id: string, state: object) => ({ connectionId: `${id}-1`, user: { id }, color: 'red', state });
  const present = (...participants: object[]) => {
    // The list of people goes straight into the window's message handler, so the test sets who is
    // there and what they see, whatever the room itself knows.
    const data = JSON.stringify({ type: 'presence', participants });
    anna.socket()?.onmessage?.call(undefined as never, { data } as MessageEvent);
    return room.settle();
  };
  await present(participant('boris', { timeTick: 1 }), participant('vera', { followingUserId: 'boris' }));
  // Vera already follows somebody, and Anna would follow herself. Refusing anyone who follows
  // keeps chains from forming, and without chains there is no ring.
  expect(() => anna.session.follow('vera')).toThrow('Нельзя создать цикл следования.');
  expect(() => anna.session.follow('anna')).toThrow('Нельзя создать цикл следования.');
  anna.session.setFollowPolicy('pause');
  anna.session.follow('boris');
  await present(participant('boris', { timeTick: 2 }));
  anna.session.manualInteraction();
  await present(participant('boris', { timeTick: 3 }));
  // The 1 is shown by follow itself and the 2 by the next list. The 3 comes after the user did
  // something, when following is paused, so it is left out.
  expect(seen).toEqual([{ timeTick: 1 }, { timeTick: 2 }]);
  expect(anna.session.getSnapshot()).toMatchObject({ following: 'boris', followPaused: true });
  // The new policy also holds for a pause that has already begun: the next interaction ends the
  // following altogether and clears the pause with it.
  anna.session.setFollowPolicy('stop');
  anna.session.manualInteraction();
  expect(anna.session.getSnapshot()).toMatchObject({ following: null, followPaused: false });
  anna.session.follow('boris');
  // In an empty list the followed person can't be found, so the window stops following.
  await present();
  expect(anna.session.getSnapshot().following).toBeNull();
});

test('three people who work at random, with a network that fails, all have the same in the end and lose nothing', async () => {
  for (let seed = 1; seed <= 8; seed++) {
    // The seed fixes the sequence of choices, so a run that fails can be repeated with the same
    // number.
    const chance = createChance(seed);
    const room = createTestRoom(sharedStar());
    const people = ['anna', 'boris', 'vera'].map((name) => room.join(name));
    for (const { session } of people) await session.start();
    // Each has values and layers of their own, so every edit must be there in the end.
    const own = [
      ['x', 'y'],
      ['rotation', 'opacity'],
      ['scaleX', 'scaleY'],
    ] as const;
    /** What each has made of that, step by step. */
    const steps: { values: object; layers: string[] }[][] = own.map(() => [{ values: {}, layers: [] }]);
    for (let step = 0; step < 60; step++) {
      const k = chance.whole(0, 2);
      const person = people[k];
      // The last entry is what this person's edits should come to at present. An edit adds an
      // entry and an undo takes one off, just as in the session's own history.
      const { values, layers } = steps[k][steps[k].length - 1];
      // Of the fifteen outcomes three disturb the network. A 6 without a layer to delete falls
      // through to the undo, and an undo without a step to take back falls through to a plain
      // edit.
      const act = chance.whole(0, 14);
      if (act === 0) person.hang();
      else if (act === 1) room.server.losesAnswers = !room.server.losesAnswers;
      else if (act === 2) room.server.isReachable = !room.server.isReachable;
      else if (act <= 5) {
        const id = `${person.session.userId}-${step}`;
        person.edit((project) => ({
          ...project,
          layers: project.layers.toSpliced(
            chance.whole(0, project.layers.length),
            0,
            createLayer('star', project, { id }),
          ),
        }));
        steps[k].push({ values, layers: [...layers, id] });
      } else if (act === 6 && layers.length) {
        const [gone, ...rest] = layers;
        person.edit((project) => ({ ...project, layers: project.layers.filter(({ id }) => id !== gone) }));
        steps[k].push({ values, layers: rest });
      } else if (act <= 8 && steps[k].length > 1) {
        person.session.undo();
        // The condition above keeps the first, empty entry in place, so there is always a last one
        // to read.
        steps[k].pop();
      } else {
        const property = chance.pick<string>(own[k]);
        // The number of the step is the value, so no two edits of a run set the same one, and an
        // older value in the result would be noticed.
        person.edit(move('star', { [property]: step }));
        steps[k].push({ values: { ...values, [property]: step }, layers });
      }
      if (chance.is(0.5)) await room.settle();
      // Only the clock of whoever acted moves, so the three windows get out of step with their
      // waits and connections.
      person.clock.pass(chance.pick([0, 100, 1000, 20_000]));
    }
    room.server.isReachable = true;
    room.server.losesAnswers = false;
    // Everyone goes through several rounds of a long and a short wait, so that connections which
    // died unnoticed are given up and the queues can empty.
    for (let k = 0; k < 8; k++)
      for (const { clock } of people)
        for (const ms of [25_000, 1100]) {
          clock.pass(ms);
          await room.settle();
        }
    expect(people.map(({ status }) => status())).toEqual(['synced', 'synced', 'synced']);
    for (const { project } of people) expect(project()).toEqual(room.project());
    const made = steps.flatMap((all) => all.slice(-1));
    const star = room.project().layers.find(({ id }) => id === 'star');
    // The property names of the three don't overlap, so the last values of each can be joined
    // without one covering another.
    expect(star).toMatchObject(Object.assign({}, ...made.map(({ values }) => values)));
    const ids = made.flatMap(({ layers }) => layers);
    // Sorted, because the order depends on where each layer was put in. The comparison still
    // notices a layer that is gone, one that was deleted and came back, and one that is there
    // twice.
    expect(
      room
        .project()
        .layers.map(({ id }) => id)
        .sort(),
    ).toEqual([...ids, 'star', 'box', 'instance'].sort());
  }
});
