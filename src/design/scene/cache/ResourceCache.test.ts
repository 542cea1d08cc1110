/*
 * Checks which values leave the cache, in what order and for what reason, mostly through a log
 * that the release callback writes. The budgets are tiny, so that each eviction can be followed by
 * hand.
 */
import { expect, test } from 'vitest';
import { ResourceCache, type ResourceCacheOptions } from './ResourceCache';

function cacheWithLog(options: ResourceCacheOptions<string, string>) {
  const log: string[] = [];
  return {
    log,
    cache: new ResourceCache<string, string>({
      // The options are spread after it, so a test can put its own release in its place.
      dispose: (value, key, reason) => log.push(`${reason} ${key} ${value}`),
      ...options,
    }),
  };
}

test('what was used the longest ago makes room for the new', () => {
  const { cache, log } = cacheWithLog({ maxEntries: 2 });
  cache.set('a', '1');
  cache.set('b', '2');
  cache.get('a');
  cache.set('c', '3');
  // Storing the very same value releases nothing; only the different one in the next line counts
  // as a replacement.
  cache.set('a', '1');
  cache.set('a', '4');
  cache.delete('c');
  expect(log).toEqual(['evict b 2', 'replace a 1', 'delete c 3']);
  expect([...cache]).toEqual([['a', '4']]);
});

test('weights stay within their budget, and what can never fit changes nothing', () => {
  const { cache, log } = cacheWithLog({ maxWeight: 100, weight: (value) => Number(value) });
  cache.set('a', '60');
  // 60 and 50 exceed 100, so the first goes. 101 could never fit, so it is refused and the old
  // value stays.
  expect([cache.set('b', '50'), cache.weight, cache.set('b', '101'), cache.peek('b')]).toEqual([true, 50, false, '50']);
  cache.set('c', '20');
  cache.set('d', '30');
  // The three before it weigh exactly 100. Even with 30 left there is no room for 90, so all of
  // them go.
  cache.set('e', '90');
  cache.clear();
  expect(log).toEqual(['evict a 60', 'evict b 50', 'evict c 20', 'evict d 30', 'clear e 90']);
  expect([cache.size, cache.weight]).toEqual([0, 0]);
});

test('a release that fails leaves the new value stored', () => {
  const { cache } = cacheWithLog({
    maxEntries: 1,
    dispose: () => {
      throw new Error('busy');
    },
  });
  // The failure surfaces only after the new value is in.
  cache.set('a', '1');
  expect(() => cache.set('b', '2')).toThrow(new AggregateError([new Error('busy')], 'ResourceCache cleanup failed'));
  expect([...cache.values()]).toEqual(['2']);
});

test.each([[{}], [{ maxEntries: -1 }], [{ maxEntries: 3, maxWeight: 1.5 }]])('a budget of %o is refused', (options) => {
  expect(() => new ResourceCache(options)).toThrow(RangeError);
});

test('weightless values need a limit of entries', () => {
  const weight = () => 0;
  expect(new ResourceCache({ maxEntries: 10, weight }).set('a', 1)).toBe(true);
  // Without weight they would never reach the budget.
  expect(() => new ResourceCache({ maxWeight: 10, weight }).set('a', 1)).toThrow(RangeError);
  expect(new ResourceCache({ maxEntries: 0 }).set('a', 1)).toBe(false);
});
