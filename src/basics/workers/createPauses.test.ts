import { afterEach, expect, test, vi } from 'vitest';
import { createPauses } from './createPauses';

afterEach(() => void vi.useRealTimers());

test('long work goes on while the timers of a hidden page rest', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'performance'] });
  const pause = createPauses();
  for (let frame = 0; frame < 10; frame++) {
    vi.advanceTimersByTime(100);
    await pause();
  }
  expect(vi.getTimerCount()).toBe(0);
});
