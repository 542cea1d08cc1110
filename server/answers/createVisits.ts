import type { DiskShares } from './createDiskShares';
import { createMemoryShares, type MemoryShare } from './createMemoryShares';
import type { Parties } from './createParties';
import { createTurns, type Place } from './createTurns';

/** One request, or one connection that stays: all that it costs the server is done in the turn of whoever makes it. */
export interface Visit {
  /** Says whose it is, once that is known. */
  signIn(userId: string): void;
  /** What it brings, and what it gets, as long as that lies in memory: also when the visitor has gone, while the visit waits for anything here. */
  readonly brought: MemoryShare;
  readonly sent: MemoryShare;
  /** Waits until the server may work for it; whoever waited goes on from there. With `growth` there is also room for so many bytes that this makes. */
  take(growth?: number): Promise<void>;
  /** The same for what it has begun, which goes before all that others have yet to begin. */
  goOn(): Promise<void>;
  /** Has Node's threads do something when they have time for it. Until it is done, `bytes` lie in memory for it, also when the visitor has gone. */
  inThreads<Result>(work: () => Promise<Result>, bytes?: number): Promise<Result>;
  /**
   * Does something for which so many bytes lie in memory in place of those that it brought. Only a few do so at once, and whoever waits
   * keeps counting what they brought: it lies there meanwhile.
   */
  inMemory<Result>(bytes: number, work: () => Promise<Result>): Promise<Result>;
  /** Count what is stored for it (`DiskShares`), and what is gone, whoever had it. */
  takeDisk(bytes: number): void;
  countDisk(bytes: number): void;
  giveBackDisk: DiskShares['giveBack'];
  end(): void;
}

/** `breakOff` ends the request or connection when others need its memory. */
export type BeginVisit = (address: string, breakOff: () => void) => Visit;

/** The one place where everybody waits who costs the server time or memory. */
export function createVisits({ partyOf }: Pick<Parties, 'partyOf'>, disk: DiskShares): BeginVisit {
  /** The server works on one thing after another and looks in between at who else has come. */
  const takeTurn = createTurns(1);
  const takeThread = createTurns(threads, (_, running) => running < threads - 1);
  /** What people say in shared projects is unpacked there, too, and mustn't wait until all others have saved. */
  const takeLongThread = createTurns(threads - 1);
  const takeMemory = createTurns(largeWorks, (_, running) => running < largeWorks - 1);
  const openBrought = createMemoryShares();
  const openSent = createMemoryShares();

  return (address, breakOff) => {
    const place: Place = { party: address, account: '' };
    const brought = openBrought(place, breakOff);
    const sent = openSent(place, breakOff);

    /** How much the visit waits for. */
    let waits = 0;
    let hasGone = false;

    function endShares(): void {
      if (!hasGone || waits) return;
      brought.end();
      sent.end();
    }

    async function waitFor<Result>(result: Promise<Result>): Promise<Result> {
      waits++;
      try {
        return await result;
      } finally {
        waits--;
        setImmediate(endShares); // by then it waits for the next thing, if there is one
      }
    }

    const takeWork = (hasBegun = false) =>
      new Promise<void>((start) => {
        const work = async () => {
          start();
          await nextRound();
        };
        takeTurn(place, work, hasBegun);
      });

    async function takeWorkWithRoom(growth: number): Promise<void> {
      const room = openSent(place);
      await room.enter(growth);
      await takeWork();
      // By then it is known what came of it, and that counts itself.
      setImmediate(room.end);
    }

    function takeThreadWith<Result>(bytes: number, work: () => Promise<Result>): Promise<Result> {
      const waiting = openSent(place);
      waiting.hold(bytes, Number.POSITIVE_INFINITY);
      const thread = bytes ? takeLongThread(place, () => takeThread(place, work)) : takeThread(place, work);
      return thread.finally(waiting.end);
    }

    return {
      signIn(userId) {
        place.party = partyOf(address, userId);
        place.account = userId;
      },
      brought,
      sent,
      take: (growth) => waitFor(growth ? takeWorkWithRoom(growth) : takeWork()),
      goOn: () => waitFor(takeWork(true)),
      inThreads: (work, bytes = 0) => waitFor(takeThreadWith(bytes, work)),
      inMemory: (bytes, work) =>
        waitFor(
          takeMemory(place, async () => {
            brought.hold(bytes, Number.POSITIVE_INFINITY); // it is the server that has something to do now
            await takeWork();
            return work();
          }),
        ),
      takeDisk: (bytes) => disk.take(place, bytes),
      countDisk: (bytes) => disk.count(place, bytes),
      giveBackDisk: disk.giveBack,
      end() {
        hasGone = true;
        endShares();
      },
    };
  };
}

/** Of the four that Node has; passwords and the studio's files need them, too. One is left for others, as some work there takes long. */
const threads = 3;

/** How many may grow in memory at once, one of them for others. */
const largeWorks = 4;

/** By then the server has read what came in the meantime. */
const nextRound = () => new Promise<void>((resolve) => setImmediate(resolve));
