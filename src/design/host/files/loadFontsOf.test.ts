import { afterEach, expect, test, vi } from 'vitest';
import { SceneGraph } from '#design/scene';
import { loadFontsOf } from './loadFontsOf';

afterEach(() => {
  vi.useRealTimers();
});

test.each([
  [10, 'resolves'],
  [3600, 'rejects'],
] as const)('an export whose fonts take %i seconds %s', async (seconds, outcome) => {
  vi.useFakeTimers();
  const loadFontsForNodes = () => new Promise<[]>((resolve) => setTimeout(resolve, 1000 * seconds, []));
  const loaded = expect(loadFontsOf({ graph: new SceneGraph(), loadFontsForNodes }, []))[outcome];
  const done = outcome === 'resolves' ? loaded.toBeUndefined() : loaded.toThrow('Шрифты ещё загружаются');
  await vi.advanceTimersByTimeAsync(60_000);
  await done;
});
