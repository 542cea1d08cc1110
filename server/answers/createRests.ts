import { ExpiringMap } from '../accounts/ExpiringMap';

export interface Rests {
  mayWork(address: string): boolean;
  /** The server has worked for the address for so long. */
  note(address: string, ms: number): void;
}

/** An address that has others beside it can keep the server busy for this long at once, and from then on for a third of the time. */
const mostAtOnceMs = 1000;
const restingTimes = 2;
const longestRestMs = mostAtOnceMs * restingTimes;

/** Whoever hasn't asked for so long isn't there any more. */
const presenceMs = 60_000;

/** Whoever comes meets a server that is free most of the time, however much somebody else wants of it. Who is alone with it never rests. */
export function createRests(now = () => performance.now()): Rests {
  /** Until when each address should rest by what it has had. */
  const rests = new ExpiringMap<number>(presenceMs, now);

  return {
    mayWork: (address) => (rests.get(address) ?? 0) - now() < longestRestMs || rests.size < 2,
    note(address, ms) {
      const begin = now() - ms;
      // What it did while it was alone took nothing from anybody.
      const left = Math.min(Math.max(rests.get(address) ?? 0, begin), begin + longestRestMs);
      rests.set(address, left + ms * (1 + restingTimes));
    },
  };
}
