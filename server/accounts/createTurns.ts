/** Does the work when its turn comes, and returns what it returns. */
export type TakeTurn = <Result>(place: string, work: () => Promise<Result>) => Promise<Result>;

/**
 * Lets so much work run at once. What waits is taken from each place in turn, so that a crowd at one place doesn't hold up the others:
 * whoever comes while it has its turn is the next.
 */
export function createTurns(atOnce: number): TakeTurn {
  const waiting = new Map<string, (() => void)[]>();
  let running = 0;
  let latest = '';

  function startNext() {
    const places = [...waiting.keys()];
    const place = places.find((other) => other !== latest) ?? places[0];
    const starts = waiting.get(place);
    if (!starts) return;
    latest = place;
    waiting.delete(place);
    if (starts.length > 1) waiting.set(place, starts); // at the end of the line
    running++;
    starts.shift()?.();
  }

  return async (place, work) => {
    await new Promise<void>((start) => {
      const starts = waiting.get(place);
      if (starts) starts.push(start);
      else waiting.set(place, [start]);
      if (running < atOnce) startNext();
    });
    try {
      return await work();
    } finally {
      running--;
      startNext();
    }
  };
}
