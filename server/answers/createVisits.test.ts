/*
 * Runs whole visits through the queues for turns, threads and memory together, with the address as
 * the party and a disk that does nothing or only notes accounts. The tests hold work open, by a
 * timer or by a promise that they settle themselves, and look at who gets through meanwhile. The
 * limits belong to each `createVisits`, so every test starts with empty queues.
 */
import { expect, test } from 'vitest';
import { createVisits } from './createVisits';
import { inMemory, inPieces, takeDisk, workFor } from './currentVisit';

const megabytes = (count: number) => count * 1024 * 1024;

test('whoever waits to get more into memory keeps counting what they sent, and all get through as themselves', async () => {
  const stored: string[] = [];
  const disk = { take: ({ account }: { account: string }) => void stored.push(account), count() {}, giveBack() {} };
  const beginVisit = createVisits({ partyOf: (address) => address }, disk);
  const names = Array.from({ length: 20 }, (_, k) => `pupil ${k}`);
  let held = 0;
  let mostHeld = 0;
  const uploads = names.map(async (name) => {
    const visit = beginVisit('school', () => {});
    visit.signIn(name);
    await visit.brought.enter(megabytes(30));
    held++;
    mostHeld = Math.max(mostHeld, held);
    await workFor(visit, () =>
      inMemory(megabytes(36), async () => {
        // `takeDisk` is told no visit, so the account that it stores shows as whom the work runs.
        // Nothing is awaited in between, so no other upload can add to the list.
        const before = stored.length;
        takeDisk(1);
        expect(stored.slice(before)).toEqual([name]);
        await new Promise((resolve) => setTimeout(resolve, 5));
      }),
    );
    held--;
    visit.end();
  });
  await Promise.all(uploads);
  expect(stored.toSorted()).toEqual(names.toSorted());
  // Five enter, at 0, 30, 60, 90 and 120 megabytes; at 150 the sixth waits. If those who wait in
  // `inMemory` stopped counting, more would come in.
  expect(mostHeld).toBe(5);
});

test('others have their turns while somebody’s long work goes on', async () => {
  const beginVisit = createVisits({ partyOf: (address) => address }, { take() {}, count() {}, giveBack() {} });
  function* longWork() {
    // Each `yield` is a point at which the work can be interrupted; there is only one turn at
    // once, so the others depend on it.
    for (const end = performance.now() + 200; performance.now() < end; ) yield;
    return 'done';
  }
  const work = workFor(
    beginVisit('author', () => {}),
    () => inPieces(longWork()),
  );
  let turns = 0;
  const others = Array.from({ length: 10 }, async (_, k) => {
    await beginVisit(`visitor ${k}`, () => {}).take();
    turns++;
  });
  expect(await Promise.race([work, Promise.all(others)])).not.toBe('done');
  expect(turns).toBe(10);
  expect(await work).toBe('done');
});

test('what waits for a thread counts until it is done, and so does what was brought, also when the visitor has gone', async () => {
  const beginVisit = createVisits({ partyOf: (address) => address }, { take() {}, count() {}, giveBack() {} });
  let finish = () => {};
  const finished = new Promise<void>((resolve) => {
    finish = resolve;
  });
  // Only two copies of a party get a thread at once. If just those counted, it would be 80
  // megabytes and `next` would enter; with all four it is 160, above the 128 for a party.
  const copies = Array.from({ length: 4 }, () => {
    const visit = beginVisit('copier', () => {});
    visit.brought.hold(megabytes(40), Number.POSITIVE_INFINITY);
    const copy = visit.inThreads(() => finished, megabytes(40));
    // Frees nothing yet, since the visit still waits for its thread.
    visit.end();
    return copy;
  });
  const next = beginVisit('copier', () => {});
  const waiting = [next.take(megabytes(36)), next.brought.enter(megabytes(1))];
  await beginVisit('anna', () => {}).take(megabytes(36));
  const all = Promise.all(waiting).then(() => 'entered');
  // Checks both one by one, as what is brought and what is sent have limits of their own.
  for (const entered of waiting)
    expect(await Promise.race([entered, new Promise((resolve) => setTimeout(resolve, 50, 'waits'))])).toBe('waits');
  finish();
  await Promise.all(copies);
  expect(await all).toBe('entered');
});

test('while many save at once, what others say is unpacked all the same', async () => {
  const beginVisit = createVisits({ partyOf: (address) => address }, { take() {}, count() {}, giveBack() {} });
  // These never finish. With `bytes` given they pass the queue for long work, which lets two run
  // and leaves the third thread to anna, who gives none. Each is a party of its own, so the limit
  // for one party doesn't hold them back.
  for (let k = 0; k < 5; k++) void beginVisit(`saver ${k}`, () => {}).inThreads(() => new Promise(() => {}), 1000);
  expect(await beginVisit('anna', () => {}).inThreads(async () => 'heard')).toBe('heard');
});
