import { AsyncLocalStorage } from 'node:async_hooks';
import type { Visit } from './createVisits';

const current = new AsyncLocalStorage<Visit>();

/** Does the work for the visit: whatever of it Node's threads do waits its turn for them. */
export function workFor<Result>(visit: Visit, work: () => Result): Result {
  return current.run(visit, work);
}

/** Says how many bytes are about to be stored for whoever the server works for. Throws where that leaves too little for the others (`createDiskShares`). */
export function takeDisk(bytes: number): void {
  current.getStore()?.takeDisk(bytes);
}

/** The same for what has to be stored in any case. */
export function countDisk(bytes: number): void {
  current.getStore()?.countDisk(bytes);
}

/** Says that bytes which were stored for the account are gone: it may take as many again. */
export function giveBackDisk(account: string, bytes: number): void {
  current.getStore()?.giveBackDisk(account, bytes);
}

/**
 * Has Node's threads do something that takes them a while, for which so many bytes lie in memory. What follows is done in another turn of whoever
 * asked for it.
 */
export async function inThreads<Result>(bytes: number, work: () => Promise<Result>): Promise<Result> {
  const visit = current.getStore();
  if (!visit) return work();
  const result = await visit.inThreads(work, bytes);
  await visit.goOn();
  return result;
}

/**
 * Does a long work in pieces, each in a turn of its own, as others would wait for all of it otherwise. What it works on lies in memory
 * meanwhile: it belongs into `inMemory`.
 */
export async function inPieces<Result>(work: Generator<void, Result>): Promise<Result> {
  for (;;) {
    await current.getStore()?.take();
    const end = performance.now() + pieceMs;
    do {
      const step = work.next();
      if (step.done) return step.value;
    } while (performance.now() < end);
  }
}

const pieceMs = 2;

/** Does what takes so many bytes of memory in place of those that were sent, which may be few. */
export function inMemory<Result>(bytes: number, work: () => Promise<Result>): Promise<Result> {
  const visit = current.getStore();
  // When its turn comes, the server works for somebody else.
  return visit ? visit.inMemory(bytes, () => workFor(visit, work)) : work();
}
