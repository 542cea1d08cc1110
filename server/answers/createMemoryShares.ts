import { createTurns, type Place } from './createTurns';
import { withinHeap } from './withinHeap';

/** What lies in the server's memory for one request or connection. */
export interface MemoryShare {
  /** Waits until its party may have more, and holds so many bytes. */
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

/** Bytes with which a party, and all together, begin nothing more. */
const mostOfParty = withinHeap(128 * megabyte);
const mostOfAll = withinHeap(384 * megabyte);

/** Bytes with which also those wait who have nothing yet. */
const mostForFirst = mostOfAll + mostOfParty;

/** What has begun may grow: from twice as much on it ends, whoever has done nothing for the longest time first. */
const mostGrowth = 2;

/** While others wait, whoever does nothing for so long ends. */
const patienceMs = 5000;

/** Shares out memory so that no party can fill it alone. */
export function createMemoryShares(): OpenShare {
  const crowds = new Map<string, Crowd>();
  let total = 0;
  const heldBy = (party: string) => crowds.get(party)?.bytes ?? 0;
  const takeRoom = createTurns(Number.POSITIVE_INFINITY, (party) => {
    const held = heldBy(party);
    return held < mostOfParty && total < (held ? mostOfAll : mostForFirst);
  });

  /** Ends the first of those who have something to do themselves and have done nothing since then. Says whether there was anybody. */
  function breakOff(shares: Iterable<Share>, since: number, order: (a: Share, b: Share) => number): boolean {
    const [first] = [...shares].filter((share) => share.breakOff && share.movedAt < since).sort(order);
    first?.end();
    first?.breakOff?.();
    return first !== undefined;
  }
  const endSlowest = ({ shares }: Crowd) => breakOff(shares, Number.POSITIVE_INFINITY, (a, b) => a.movedAt - b.movedAt);

  const fullest = () => [...crowds.values()].reduce((most, next) => (next.bytes > most.bytes ? next : most));

  function keepLimits(crowd: Crowd | undefined): void {
    while (crowd && crowd.bytes > mostGrowth * mostOfParty && endSlowest(crowd));
    while (total > mostGrowth * mostOfAll && endSlowest(fullest()));
  }

  /** Somebody of the party waits. */
  function endIdle({ party }: Place): void {
    const isFull = heldBy(party) >= mostOfParty;
    const inTheWay = [...crowds]
      .flatMap(([name, { shares }]) => (isFull && name !== party ? [] : [...shares]))
      .filter(({ held }) => held >= megabyte);
    breakOff(inTheWay, performance.now() - patienceMs, (a, b) => b.held - a.held);
  }

  return (place, breakOff) => {
    let { party } = place;
    let hasEnded = false;

    function count(bytes: number): void {
      const crowd = crowds.get(party) ?? { bytes: 0, shares: new Set() };
      crowd.bytes += bytes - share.held;
      total += bytes - share.held;
      share.held = bytes;
      if (bytes) crowd.shares.add(share);
      else crowd.shares.delete(share);
      if (crowd.shares.size) crowds.set(party, crowd);
      else crowds.delete(party);
    }

    const share: Share = {
      breakOff,
      held: 0,
      movedAt: performance.now(),
      async enter(bytes) {
        // What came while the server was busy is read first: it may be from those who seem to do nothing.
        const impatience = setInterval(() => setImmediate(endIdle, place), patienceMs / 10).unref();
        await takeRoom(place, async () => share.hold(bytes, performance.now()));
        clearInterval(impatience);
      },
      hold(bytes, movedAt) {
        if (hasEnded) return;
        const before = share.held;
        share.movedAt = movedAt ?? (bytes < before ? performance.now() : share.movedAt);
        if (party !== place.party) {
          count(0); // as it is known by now whose it is
          party = place.party;
        }
        if (bytes === share.held) return;
        count(bytes);
        if (bytes > before) keepLimits(crowds.get(party));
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

type Share = MemoryShare & { breakOff: (() => void) | undefined; held: number; movedAt: number };

interface Crowd {
  bytes: number;
  shares: Set<Share>;
}
