/**
 * Does a work that `checkTime` ends once it has taken so many milliseconds. It then fails as a whole with `TimeIsUp`, so that nothing half done
 * is taken for finished. Without it a work may take as long as it needs.
 */
export function withinTime<Result>(limitMs: number, work: () => Result): Result {
  const before = end;
  end = Math.min(before, performance.now() + limitMs);
  try {
    return work();
  } finally {
    end = before;
  }
}

/** To be called at every step of what can take long, such as each layer and each round corner. */
export function checkTime(): void {
  if (end < Number.POSITIVE_INFINITY && performance.now() > end) throw new TimeIsUp();
}

/** When the work that goes on has to be done. Nothing waits in the middle of it, so there is never more than one. */
let end = Number.POSITIVE_INFINITY;

export class TimeIsUp extends Error {
  constructor() {
    super('Рисунок такой сложный, что надолго остановил бы страницу.');
  }
}
