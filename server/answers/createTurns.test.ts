/*
 * Checks in which order `createTurns` lets waiting work run, and how it weighs the time that each
 * party has had. Work notes itself in a list or a sum when it runs, and the order or the balance
 * is compared at the end. Where time itself matters, `performance` is faked and the work moves it
 * on, so a piece takes exactly as long as it says.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { createTurns } from './createTurns';

test('a crowd holds nobody else up, neither another party nor another account, and a failure ends its turn', async () => {
  const takeTurn = createTurns(2);
  const done: string[] = [];
  let running = 0;
  const come = (place: string) => {
    const [party, account = ''] = place.split('/');
    return takeTurn({ party, account }, async () => {
      expect(++running).toBeLessThanOrEqual(2);
      await new Promise(setImmediate);
      running--;
      done.push(place);
      // The `catch` below also swallows a failed `expect` above, but then the place is missing
      // from `done` and the count of 13 fails.
      if (account === 'pupil') throw new Error('wrong');
    }).catch(() => {});
  };
  const crowd = Array(10).fill('school/pupil');
  await Promise.all([...crowd, 'school/teacher', 'home', 'home'].map(come));
  expect(done).toHaveLength(13);
  expect(done.indexOf('home')).toBeLessThan(4);
  expect(done.lastIndexOf('home')).toBeLessThan(6);
  expect(done.indexOf('school/teacher')).toBeLessThan(6);
});

test('while two wait, both get as much time, however long one of them had been alone', async () => {
  vi.useFakeTimers({ toFake: ['performance'] });
  onTestFinished(() => void vi.useRealTimers());
  const takeTurn = createTurns(1);
  const had = { school: 0, monitor: 0 };
  const differences: number[] = [];
  const work = (party: 'school' | 'monitor', ms: number) =>
    takeTurn({ party, account: '' }, async () => {
      vi.advanceTimersByTime(ms);
      had[party] += ms;
      // Leaves out the 200 ms that the school had alone. Once the monitor has all its 120 ms, the
      // school goes on alone and the difference means nothing any more.
      if (had.monitor && had.monitor < 120) differences.push(Math.abs(had.school - 200 - had.monitor));
    });
  const many = (count: number, party: 'school' | 'monitor', ms: number) =>
    Promise.all(Array.from({ length: count }, () => work(party, ms)));
  await many(20, 'school', 10);
  await Promise.all([many(100, 'school', 2), many(12, 'monitor', 10)]);
  expect(had).toEqual({ school: 400, monitor: 120 });
  expect(Math.max(...differences)).toBeLessThan(15);
});

test('one slow moment sets nobody back by more than seconds, however many wait', async () => {
  vi.useFakeTimers({ toFake: ['performance'] });
  onTestFinished(() => void vi.useRealTimers());
  const takeTurn = createTurns(1);
  let isOver = false;
  const work = (party: string, ms: number) =>
    takeTurn({ party, account: '' }, async () => void vi.advanceTimersByTime(ms));
  const keepAsking = async (party: string) => {
    while (!isOver) await work(party, 10);
  };
  const crowd = Array.from({ length: 80 }, (_, number) => keepAsking(`${number}`));
  // With about 80 waiting, this sets `unlucky` back by 10,000 / 80 = 125 ms at most, not by 2000.
  // The others need about 80 × 125 = 10,000 ms to catch up; with the cap of 1000 ms alone it would
  // be 80,000.
  await work('unlucky', 2000);
  const begin = performance.now();
  await work('unlucky', 10);
  // Ends the loops of the crowd, without which the last line would wait forever.
  isOver = true;
  expect(performance.now() - begin).toBeLessThan(12_000);
  await Promise.all(crowd);
});

test('a party that may not start is passed over until it may', async () => {
  let mayStart = false;
  const takeTurn = createTurns(1, (party) => mayStart || party !== 'busy');
  const done: string[] = [];
  const come = (party: string) => takeTurn({ party, account: '' }, async () => void done.push(party));
  const waiting = come('busy');
  await come('free');
  expect(done).toEqual(['free']);
  // Nothing tells `takeTurn` of this: its own timer looks again every 10 ms while somebody waits
  // and a turn is free.
  mayStart = true;
  await waiting;
  expect(done).toEqual(['free', 'busy']);
});

test('what has begun is finished before others begin, though whoever wants it has had more', async () => {
  const takeTurn = createTurns(1);
  const done: string[] = [];
  const come = (what: string, hasBegun?: boolean) =>
    takeTurn({ party: what.split(' ')[0], account: '' }, async () => void done.push(what), hasBegun);
  // Holds the only turn until all others are queued, and leaves the saver with about 20 ms had, so
  // that what they newly begin comes after anna and boris.
  const saving = takeTurn({ party: 'saver', account: '' }, () => new Promise((resolve) => setTimeout(resolve, 20)));
  const waiting = ['anna', 'boris'].map((what) => come(what));
  await Promise.all([saving, ...waiting, come('saver begins'), come('saver goes on', true)]);
  expect(done).toEqual(['saver goes on', 'anna', 'boris', 'saver begins']);
});
