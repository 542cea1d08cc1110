/*
 * Steps through the retries of the main fonts with fake timers and a mocked loadFont, and watches
 * what becomes of one exhausted demand.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { faceDemand, fontManager, fontResolver } from '#design/text';
import { prepareTexts } from './prepareTexts';

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('a text shows as soon as the studio’s font has come, also when a server was busy at first', async () => {
  const load = vi.spyOn(fontManager, 'loadFont').mockResolvedValue(null);
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await prepareTexts();
  const demand = faceDemand('Inter', 'Given up');
  fontResolver.exhaust(demand);
  await vi.advanceTimersByTimeAsync(5000);
  // The second try fails as well, so nothing is forgotten yet: that takes a late load in which no
  // file is null.
  expect(fontResolver.state(demand).state).toBe('exhausted');
  load.mockResolvedValue(new Uint8Array());
  await vi.advanceTimersByTimeAsync(5000);
  expect(fontResolver.state(demand).state).toBe('idle');
});
