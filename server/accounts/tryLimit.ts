import { ExpiringMap } from './ExpiringMap';
import { hashSecret } from './secrets';

export interface TryLimit {
  /** Counts a try; false, without counting, when there were too many. */
  take(key: string): boolean;
  /** Takes back one counted try. */
  giveBack(key: string): void;
  /** Forgets the key's tries after one that succeeded, and says whether there were any. */
  forget(key: string): boolean;
}

/** Allows each key so many tries within a time that begins with its first one. Keys may be long: only their hashes are kept. */
export function createTryLimit(allowed: number, periodMs: number, now?: () => number): TryLimit {
  const tries = new ExpiringMap<{ count: number }>(periodMs, now);

  return {
    take(key) {
      const hash = hashSecret(key);
      const entry = tries.get(hash);
      if (!entry) tries.set(hash, { count: 1 });
      else if (entry.count < allowed) entry.count++;
      else return false;
      return true;
    },
    giveBack(key) {
      const hash = hashSecret(key);
      const entry = tries.get(hash);
      if (entry && --entry.count === 0) tries.delete(hash);
    },
    forget: (key) => tries.delete(hashSecret(key)),
  };
}
