/*
 * Checks with fake timers both ways in which a meeting ends: everybody has arrived, or the
 * patience of 1000 ms has run out.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { createMeeting } from './createMeeting';

test('those who are on the way at the same time go on together, and nobody waits for ever', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const withOthers = createMeeting(1000);
  const arrived: string[] = [];
  const send = (name: string, ms: number) =>
    withOthers(new Promise((resolve) => setTimeout(resolve, ms))).then(() => arrived.push(name));
  send('quick', 10);
  send('slow', 500);
  await vi.advanceTimersByTimeAsync(499);
  expect(arrived).toEqual([]);
  await vi.advanceTimersByTimeAsync(1);
  expect(arrived).toEqual(['quick', 'slow']);
  send('next', 10);
  send('lost', 1e9);
  // 'next' is ready after 10 ms and starts the timer, which lets it go on at 10 + 1000 = 1010
  // without 'lost'.
  await vi.advanceTimersByTimeAsync(1010);
  expect(arrived).toEqual(['quick', 'slow', 'next']);
});
