import { existsSync, rmSync, statfsSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** A file that keeps some space of the disk for what must go on when it is full. */
export interface SpaceReserve {
  fill(): void;
  /** Frees the space. Tells whether there was any. */
  giveUp(): boolean;
  /** Does the work, which may take a while, and once more with the reserve's space where the disk has none for it. */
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
      const { bavail, bsize } = statfsSync(dataFolder);
      const size = Math.min(reserveSize, bavail * bsize - journalSize);
      if (size < reserveSize / 4) return;
      try {
        writeFileSync(path, Buffer.alloc(size, 1));
      } catch {
        // Something else was faster; half a reserve would only take more of the room.
        rmSync(path, { force: true });
      }
    },
    giveUp,
    support<Result>(work: () => Result): Result {
      const repeat = (failure: unknown): Result => {
        // The files beside the database fail in their own ways when they can't grow.
        if (!/^(SQLITE_(FULL|IOERR)|ENOSPC)/.test(Object(failure).code) || !giveUp()) throw failure;
        return work();
      };
      try {
        const result = work();
        return result instanceof Promise ? (result.catch(repeat) as Result) : result;
      } catch (failure) {
        return repeat(failure);
      }
    },
  };
}

/** Bytes. */
const reserveSize = 8 * 1024 * 1024;

/** What the database's journal seldom grows beyond. Without room for it nothing could be saved, also where deleted things have left some in the file. */
const journalSize = 5 * 1024 * 1024;
