import { existsSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** A file that keeps some space of the disk for what must go on when it is full. */
export interface SpaceReserve {
  fill(): void;
  /** Frees the space. Tells whether there was any. */
  giveUp(): boolean;
  /** Does the work, and once more with the reserve's space where the disk has none for it. */
  support<Result>(work: () => Result): Result;
}

export function createSpaceReserve(dataFolder: string): SpaceReserve {
  const path = join(dataFolder, 'reserve');

  function giveUp(): boolean {
    const isThere = existsSync(path);
    rmSync(path, { force: true });
    return isThere;
  }

  return {
    fill() {
      if (existsSync(path)) return;
      try {
        writeFileSync(path, Buffer.alloc(reserveSize, 1));
      } catch {
        // There is no room yet; half a reserve would only take more of it.
        rmSync(path, { force: true });
      }
    },
    giveUp,
    support(work) {
      try {
        return work();
      } catch (failure) {
        // The files beside the database fail in their own ways when they can't grow.
        if (!/^SQLITE_(FULL|IOERR)/.test(Object(failure).code) || !giveUp()) throw failure;
        return work();
      }
    },
  };
}

/** Bytes. The database's journal, which must fit in as well, seldom grows beyond half of it. */
const reserveSize = 8 * 1024 * 1024;
