import type { Database } from '../database/openDatabase';
import { createRenewal } from './createRenewal';

/**
 * Renews what earlier versions have left, one publication after another, and tells the terminal how far it is. Returns how to end that; the next start
 * goes on from there.
 */
export function renewBesideWork(database: Database): () => void {
  const renewal = createRenewal(database);
  const waiting = renewal.list();
  if (!waiting.length) return () => {};
  console.log(
    `Publications from an earlier version are checked for photos that tell where they were taken: ${waiting.length}. The studio is open meanwhile.`,
  );
  let [done, toldAt, hasRoom] = [0, performance.now(), true];
  let timer = setTimeout(goOn);

  function goOn(): void {
    const start = performance.now();
    const restMs = renewNext();
    if (done === waiting.length) {
      console.log('The publications from an earlier version are checked.');
      return;
    }
    if (start - toldAt > minuteMs) {
      toldAt = start;
      console.log(`Checked: ${done} of ${waiting.length} publications.`);
    }
    // Everybody waits while the server works on one, and has as much time before the next.
    timer = setTimeout(goOn, restMs + performance.now() - start);
  }

  /** Returns for how long it rests. */
  function renewNext(): number {
    try {
      const hadRoom = hasRoom;
      hasRoom = renewal.renew(waiting[done]);
      if (!hasRoom) {
        if (hadRoom) console.warn('The disk is nearly full. Publications are checked further once it has more room.');
        return 10 * minuteMs;
      }
    } catch (failure) {
      // Somebody else writes for long, such as a command of the studio's owner.
      if (Object(failure).code?.startsWith('SQLITE_BUSY')) return minuteMs;
      // The fault lies in that one alone, which goes to nobody as it is.
      console.warn('A publication can’t be checked:', failure);
    }
    done++;
    return 0;
  }

  return () => clearTimeout(timer);
}

const minuteMs = 60 * 1000;
