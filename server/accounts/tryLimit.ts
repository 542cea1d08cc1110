export interface TryLimit {
  /** Counts a try; false when there were too many. */
  take(key: string): boolean;
  /** Forgets the key's tries after one that succeeded. */
  forget(key: string): void;
}

/** Allows each key so many tries within a time that begins with its first one. */
export function createTryLimit(allowed: number, periodMs: number, now = Date.now): TryLimit {
  const tries = new Map<string, { count: number; until: number }>();

  /** All keys wait equally long, so the oldest stand first. */
  function dropExpired() {
    for (const [key, { until }] of tries) {
      if (until > now()) return;
      tries.delete(key);
    }
  }

  return {
    take(key) {
      dropExpired();
      const entry = tries.get(key) ?? { count: 0, until: now() + periodMs };
      tries.set(key, entry);
      entry.count++;
      return entry.count <= allowed;
    },
    forget: (key) => tries.delete(key),
  };
}
