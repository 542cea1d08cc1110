/*
 * Checks that a pause ends by whichever comes first, the message or the timer, when the other one
 * fails to come.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { createPauses } from './createPauses';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('long work goes on while the timers of a hidden page rest', async () => {
  // `MessageChannel` stays real, so messages arrive while the timers stand still.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] });
  const pause = createPauses();
  for (let frame = 0; frame < 10; frame++) {
    // More than the 12 ms below which `pause` returns without waiting.
    vi.advanceTimersByTime(100);
    await pause();
  }
  expect(vi.getTimerCount()).toBe(0);
});

test('long work goes on when the user comes back to a page whose message was dropped', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] });
  vi.stubGlobal(
    'MessageChannel',
    class {
      port1 = { close() {} };
      port2 = { postMessage() {} };
    },
  );
  const pause = createPauses();
  vi.advanceTimersByTime(100);
  const paused = pause();
  // Sets off the timer, which alone can end this pause.
  vi.advanceTimersByTime(1000);
  await paused;
});
