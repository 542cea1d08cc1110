/*
 * Drives `createRests` with a clock that moves only when the test moves it, so the shares of time
 * come out the same on any machine.
 */
import { expect, test } from 'vitest';
import { createRests } from './createRests';

test('an address that keeps the server busy leaves others most of the time, but rests for nobody who isn’t there', () => {
  let now = 0;
  const rests = createRests(() => now);
  let worked = 0;
  const work = (ms: number) => {
    for (const end = now + ms; now < end; now += 10)
      if (rests.mayWork('busy')) {
        worked += 10;
        rests.note('busy', 10);
      }
    return worked;
  };
  expect(work(10_000)).toBe(10_000);
  worked = 0;
  // Longer than the 60 seconds of presence, so the busy time before is forgotten.
  now += 100_000;
  for (let minute = 0; minute < 3; minute++) {
    // Noted every 30 seconds, anna stays present; otherwise `busy` would be alone again and never
    // rest.
    rests.note('anna', 1);
    work(30_000);
  }
  expect(worked / 90_000).toBeCloseTo(1 / 3, 1);
});

test('whoever worked long while they were alone goes on at once when somebody comes', () => {
  let now = 0;
  const rests = createRests(() => now);
  for (; now < 600_000; now += 20) rests.note('office', 20);
  rests.note('anna', 1);
  const begin = now;
  // The cap leaves 2020 ms of rest due, so work goes on after 21 ms; uncapped it would be
  // 1,200,000.
  while (!rests.mayWork('office')) now += 1;
  expect(now - begin).toBeLessThan(100);
});
