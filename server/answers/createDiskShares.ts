import { ExpiringMap } from '../accounts/ExpiringMap';
import type { Place } from './createTurns';
import { Refusal } from './Refusal';

export interface DiskShares {
  /**
   * Counts bytes that are about to be stored for somebody, and refuses them where too little would be left for all others. What takes the
   * place of more counts less than none, and is never refused.
   */
  take(place: Place, bytes: number): void;
  /** Counts them without refusing any. */
  count(place: Place, bytes: number): void;
  /** Bytes that were stored for the account are gone. */
  giveBack(account: string, bytes: number): void;
}

/** What a party may take of the free space in a day. Who has much already can still save their work. */
const shareOfParty = 1 / 10;

/** Bytes that it may take in any case, if they are there: saved work grows a little. */
const leastShare = 1024 * 1024;

/** Whoever has taken less can save, whatever others of their party have taken: all accounts that one address can make in a day get no more by it than a party. */
const shareOfAnybody = 1 / 10_000;

const dayMs = 24 * 60 * 60 * 1000;

/** Shares out what is left of the disk so that nobody can fill it alone. */
export function createDiskShares(readFreeSpace: () => number, now?: () => number): DiskShares {
  const parties = new ExpiringMap<Count>(dayMs, now);
  const accounts = new ExpiringMap<Count & { party: Count }>(dayMs, now);

  /** The account's count. Its day begins with the first byte, and until the end of that it counts for the same party. */
  function countOf({ party, account }: Place) {
    const name = account || party;
    const known = accounts.get(name);
    if (known?.bytes) return known;
    const ofParty = parties.get(party) ?? { bytes: 0 };
    if (!ofParty.bytes) parties.set(party, ofParty);
    const count = { bytes: 0, party: ofParty };
    accounts.set(name, count);
    return count;
  }

  function giveBack(account: string, bytes: number): void {
    const count = accounts.get(account);
    if (!count) return;
    const less = Math.min(bytes, count.bytes);
    count.bytes -= less;
    count.party.bytes -= less;
  }

  function count(place: Place, bytes: number): void {
    if (bytes < 0) {
      giveBack(place.account, -bytes);
      return;
    }
    const own = countOf(place);
    own.bytes += bytes;
    own.party.bytes += bytes;
  }

  function mayTake(place: Place, bytes: number): boolean {
    const free = readFreeSpace();
    const own = countOf(place);
    const ofParty = own.party.bytes + bytes;
    return ofParty <= Math.max(free * shareOfParty, leastShare) || own.bytes + bytes <= free * shareOfAnybody;
  }

  return {
    count,
    giveBack,
    take(place, bytes) {
      if (bytes > 0 && !mayTake(place, bytes))
        throw new Refusal(507, 'На сервере осталось мало места, а вы сегодня заняли уже много. Повторите завтра.');
      count(place, bytes);
    },
  };
}

/** Bytes that were taken since the day began. */
interface Count {
  bytes: number;
}
