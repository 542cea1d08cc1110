import { createTurns, type Place } from './createTurns';

/** What lies in the server's memory for one request or connection. */
export interface MemoryShare {
  /** Waits until its address may have more, and holds so many bytes. Whoever has nothing yet needn't wait. */
  enter(bytes: number): Promise<void>;
  /** Says how many bytes it is now. */
  hold(bytes: number): void;
  end(): void;
}

/** Begins a share for somebody. `breakOff` ends their request or connection, if others need the memory. */
export type OpenShare = (place: Place, breakOff?: () => void) => MemoryShare;

const megabyte = 1024 * 1024;

/** Bytes with which an address, and all together, begin nothing more. */
const mostOfAddress = 128 * megabyte;
const mostOfAll = 384 * megabyte;

/** What has begun may grow: from twice as much on it ends, whoever has taken nothing for the longest time first. */
const mostGrowth = 2;

/** Shares out memory so that no address can fill it alone. */
export function createMemoryShares(): OpenShare {
  const crowds = new Map<string, Crowd>();
  let total = 0;
  const takeRoom = createTurns(Number.POSITIVE_INFINITY, (address) => {
    const held = crowds.get(address)?.bytes ?? 0;
    return held === 0 || (held < mostOfAddress && total < mostOfAll);
  });

  function endSlowest({ shares }: Crowd): boolean {
    const [slowest] = [...shares].filter(({ breakOff }) => breakOff).sort((a, b) => a.movedAt - b.movedAt);
    slowest?.end();
    slowest?.breakOff?.();
    return slowest !== undefined;
  }

  function keepLimits(crowd: Crowd): void {
    while (crowd.bytes > mostGrowth * mostOfAddress && endSlowest(crowd));
    const fullest = () => [...crowds.values()].reduce((most, next) => (next.bytes > most.bytes ? next : most));
    while (total > mostGrowth * mostOfAll && endSlowest(fullest()));
  }

  return (place, breakOff) => {
    const { address } = place;
    let held = 0;
    let hasEnded = false;

    const share = {
      breakOff,
      movedAt: performance.now(),
      enter: (bytes: number) => takeRoom(place, async () => share.hold(bytes)),
      hold(bytes: number) {
        if (hasEnded || bytes === held) return;
        const crowd = crowds.get(address) ?? { bytes: 0, shares: new Set() };
        const more = bytes - held;
        crowd.bytes += more;
        total += more;
        held = bytes;
        if (held) crowd.shares.add(share);
        else crowd.shares.delete(share);
        if (crowd.shares.size) crowds.set(address, crowd);
        else crowds.delete(address);
        if (more > 0) return keepLimits(crowd);
        share.movedAt = performance.now();
        takeRoom.retry();
      },
      end() {
        share.hold(0);
        hasEnded = true;
      },
    };
    return share;
  };
}

interface Crowd {
  bytes: number;
  shares: Set<MemoryShare & { breakOff: (() => void) | undefined; movedAt: number }>;
}
