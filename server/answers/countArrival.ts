import { pipeline, type Readable, Transform } from 'node:stream';
import { plainBodySize } from './bodySizes';
import type { MemoryShare } from './createMemoryShares';

/**
 * Passes on what a request brings, up to `size` bytes, as it arrives. What hasn't come takes no memory, except for what will within moments
 * at this pace. A body may take as long as it moves.
 */
export function countArrival(body: Readable, size: number, brought: MemoryShare, breakOff: () => void): Readable {
  let begin = performance.now();
  let came = 0;
  let cameEarlier = 0;
  let movedAt = begin;
  let state: 'small' | 'waiting' | 'counted' = 'small';

  function expected(): number {
    const passed = Math.max(1, performance.now() - begin);
    return memoryPerByte * Math.min(size, came * (1 + momentsMs / passed));
  }

  const count = () => state === 'counted' && brought.hold(expected(), movedAt);

  const watch = setInterval(() => {
    count();
    if (state !== 'waiting' && performance.now() - movedAt > longestStallMs) breakOff();
  }, 1000).unref();

  const counted = new Transform({
    transform(chunk: Buffer, _, pass) {
      came += chunk.length;
      if (came - cameEarlier >= leastMove) {
        cameEarlier = came;
        movedAt = performance.now();
      }
      count();
      if (state === 'counted' || came <= plainBodySize) return pass(null, chunk);
      state = 'waiting';
      const waitsSince = performance.now();
      brought.enter(expected()).then(() => {
        state = 'counted';
        movedAt = performance.now();
        begin += movedAt - waitsSince; // whoever waited isn't slow
        pass(null, chunk);
      });
    },
    flush(end) {
      if (state === 'counted') brought.hold(memoryPerByte * came, Number.POSITIVE_INFINITY);
      end();
    },
  });
  pipeline(body, counted, () => clearInterval(watch));
  return counted.on('error', () => {}); // whoever reads it hears of it, too, while there is somebody
}

/** Breaks off a body, as it comes from the network, that comes in so many tiny pieces that these take a hundred times the server's time. */
export function refuseCrumbs(body: Readable, breakOff: () => void): void {
  let pieces = 0;
  let bytes = 0;
  body.on('data', (piece: Buffer) => {
    bytes += piece.length;
    if (++pieces >= mostCrumbs && bytes < pieces * crumbSize) breakOff();
  });
}

const mostCrumbs = 2000;
const crumbSize = 64;

/** What a body takes in memory once it has been read as JSON. */
const memoryPerByte = 3;

const momentsMs = 10_000;

/** Less than that isn't moving: whoever sends a byte now and then would hold a connection for ever. */
const leastMove = 16 * 1024;
const longestStallMs = 60_000;
