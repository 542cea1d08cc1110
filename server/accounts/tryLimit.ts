import { hashSecret } from './secrets';

export interface TryLimit {
  /** Counts a try; false, without counting, when there were too many. */
  take(key: string): boolean;
  /** Takes back one counted try. */
  giveBack(key: string): void;
  /** Forgets the key's tries after one that succeeded. */
  forget(key: string): void;
}

/** Allows each key so many tries within a time that begins with its first one. Keys may be long: only their hashes are kept. */
export function createTryLimit(allowed: number, periodMs: number, now = () => performance.now()): TryLimit {
  const tries = new Map<string, { count: number; until: number }>();

  /** All keys wait equally long, so the oldest stand first. */
  function dropExpired() {
    for (const [hash, { until }] of tries) {
      if (until > now()) return;
      tries.delete(hash);
    }
  }

  return {
    take(key) {
      dropExpired();
      const hash = hashSecret(key);
      const entry = tries.get(hash) ?? { count: 0, until: now() + periodMs };
      if (entry.count >= allowed) return false;
      entry.count++;
      tries.set(hash, entry);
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
