import { ExpiringMap } from '../accounts/ExpiringMap';
import type { Place } from './createTurns';
import { Refusal } from './Refusal';

/**
 * Counts bytes that are about to be stored for somebody, and refuses them where too little would be left for all others.
 * What makes room counts less than none, and is never refused.
 */
export type TakeDisk = (place: Place, bytes: number) => void;

/** What an account, and all of one address, may take of the free space in a day. Who has much already can still save their work. */
const shareOfAccount = 1 / 10;
const shareOfAddress = 1 / 4;

/** Bytes that they may take in any case, if they are there: saved work grows a little. */
const leastShare = 1024 * 1024;

const dayMs = 24 * 60 * 60 * 1000;

/** Shares out what is left of the disk so that nobody can fill it alone. */
export function createDiskShares(readFreeSpace: () => number, now?: () => number): TakeDisk {
  const taken = new ExpiringMap<{ bytes: number }>(dayMs, now);

  function countOf(name: string): { bytes: number } {
    const count = taken.get(name) ?? { bytes: 0 };
    if (!count.bytes) taken.set(name, count); // its day begins with the first byte
    return count;
  }

  return ({ address, account }, bytes) => {
    const counts = [
      { count: countOf(`account ${account}`), share: shareOfAccount },
      { count: countOf(`address ${address}`), share: shareOfAddress },
    ];
    if (bytes > 0) {
      const free = readFreeSpace();
      if (counts.some(({ count, share }) => count.bytes + bytes > Math.max(free * share, leastShare)))
        throw new Refusal(507, 'На сервере осталось мало места, а вы сегодня заняли уже много. Повторите завтра.');
    }
    for (const { count } of counts) count.bytes = Math.max(0, count.bytes + bytes);
  };
}
