import { createTurns, type Place } from './createTurns';

/** What lies in the server's memory for one request or connection. */
export interface MemoryShare {
  /** Waits until its address may have more, and holds so many bytes. */
  enter(bytes: number): Promise<void>;
  /**
   * Says how many bytes it is now. `movedAt` is when the visitor last did their part, by the clock of `performance`, and never comes
   * while it is the server that has to do something. Without it, whoever takes something does their part.
   */
  hold(bytes: number, movedAt?: number): void;
  end(): void;
}

/** Begins a share for somebody. `breakOff` ends their request or connection, if others need the memory. */
export type OpenShare = (place: Place, breakOff?: () => void) => MemoryShare;

const megabyte = 1024 * 1024;

/** Bytes with which an address, and all together, begin nothing more. */
const mostOfAddress = 128 * megabyte;
const mostOfAll = 384 * megabyte;

/** Bytes with which also those wait who have nothing yet. */
const mostForFirst = mostOfAll + mostOfAddress;

/** What has begun may grow: from twice as much on it ends, whoever has done nothing for the longest time first. */
const mostGrowth = 2;

/** While others wait, whoever does nothing for so long ends. */
const patienceMs = 5000;

/** Shares out memory so that no address can fill it alone. */
export function createMemoryShares(): OpenShare {
  const crowds = new Map<string, Crowd>();
  let total = 0;
  const heldAt = (address: string) => crowds.get(address)?.bytes ?? 0;
  const takeRoom = createTurns(Number.POSITIVE_INFINITY, (address) => {
    const held = heldAt(address);
    return held < mostOfAddress && total < (held ? mostOfAll : mostForFirst);
  });

  /** Ends whoever has done nothing for the longest time, if that began before `latest`. */
  function endSlowest(shares: Iterable<Share>, latest = Number.POSITIVE_INFINITY): boolean {
    let slowest: Share | undefined;
    for (const share of shares) if (share.breakOff && share.movedAt < (slowest?.movedAt ?? latest)) slowest = share;
    slowest?.end();
    slowest?.breakOff?.();
    return slowest !== undefined;
  }

  const fullest = () => [...crowds.values()].reduce((most, next) => (next.bytes > most.bytes ? next : most));

  function keepLimits(crowd: Crowd): void {
    while (crowd.bytes > mostGrowth * mostOfAddress && endSlowest(crowd.shares));
    while (total > mostGrowth * mostOfAll && endSlowest(fullest().shares));
  }

  function endIdle(address: string): void {
    const shares =
      heldAt(address) < mostOfAddress
        ? [...crowds.values()].flatMap((crowd) => [...crowd.shares])
        : crowds.get(address)?.shares;
    endSlowest(shares ?? [], performance.now() - patienceMs);
  }

  return (place, breakOff) => {
    const { address } = place;
    let held = 0;
    let hasEnded = false;

    const share = {
      breakOff,
      movedAt: performance.now(),
      async enter(bytes: number) {
        const impatience = setInterval(endIdle, patienceMs / 10, address).unref();
        await takeRoom(place, async () => share.hold(bytes));
        clearInterval(impatience);
      },
      hold(bytes: number, movedAt?: number) {
        if (hasEnded) return;
        share.movedAt = movedAt ?? (bytes < held ? performance.now() : share.movedAt);
        if (bytes === held) return;
        const crowd = crowds.get(address) ?? { bytes: 0, shares: new Set() };
        const more = bytes - held;
        crowd.bytes += more;
        total += more;
        held = bytes;
        if (held) crowd.shares.add(share);
        else crowd.shares.delete(share);
        if (crowd.shares.size) crowds.set(address, crowd);
        else crowds.delete(address);
        if (more > 0) keepLimits(crowd);
        else takeRoom.retry();
      },
      end() {
        share.hold(0);
        hasEnded = true;
      },
    };
    return share;
  };
}

type Share = MemoryShare & { breakOff: (() => void) | undefined; movedAt: number };

interface Crowd {
  bytes: number;
  shares: Set<Share>;
}
