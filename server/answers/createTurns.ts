/** Who wants something done. */
export interface Place {
  /** The network address (`addressOf`). */
  address: string;
  /** The user's id there; empty for guests. */
  account: string;
}

/** Does the work when its turn comes, and returns what it returns. */
export interface TakeTurn {
  <Result>(place: Place, work: () => Promise<Result>): Promise<Result>;
  /** Looks at once whether an address that had to wait may go on. */
  retry(): void;
}

/**
 * Lets so much work run at once. What waits is taken from each address in turn, and there from each account, so that a crowd at one place
 * doesn't hold up the others: whoever comes while it has its turn is the next. Addresses that `mayStart` refuses are passed over.
 */
export function createTurns(atOnce: number, mayStart: (address: string) => boolean = () => true): TakeTurn {
  const waiting = new Line<Line<(() => void)[]>>();
  let running = 0;
  let timer: NodeJS.Timeout | undefined;

  function startNext(): void {
    clearTimeout(timer);
    while (running < atOnce) {
      const accounts = waiting.next(mayStart);
      const starts = accounts?.next();
      if (!accounts || !starts) break;
      running++;
      const start = starts.shift();
      if (!starts.length) accounts.dropLatest();
      if (!accounts.size) waiting.dropLatest();
      start?.();
    }
    if (waiting.size && running < atOnce) timer = setTimeout(startNext, retryMs).unref();
  }

  function take<Result>({ address, account }: Place, work: () => Promise<Result>): Promise<Result> {
    return new Promise((resolve) => {
      const run = async () => {
        try {
          return await work();
        } finally {
          running--;
          startNext();
        }
      };
      waiting
        .at(address, () => new Line())
        .at(account, () => [])
        .push(() => resolve(run()));
      if (running < atOnce) startNext();
    });
  }

  return Object.assign(take, { retry: startNext });
}

const retryMs = 10;

/** What waits, by whose it is. The next is whoever has waited longest, and never the latest one while there are others. */
class Line<Entry> {
  readonly #entries = new Map<string, Entry>();
  #latest: string | undefined;

  get size(): number {
    return this.#entries.size;
  }

  at(name: string, create: () => Entry): Entry {
    const entry = this.#entries.get(name) ?? create();
    this.#entries.set(name, entry);
    return entry;
  }

  next(mayStart: (name: string) => boolean = () => true): Entry | undefined {
    let chosen: string | undefined;
    for (const name of this.#entries.keys()) {
      if (!mayStart(name)) continue;
      chosen = name;
      if (name !== this.#latest) break;
    }
    const entry = chosen === undefined ? undefined : this.#entries.get(chosen);
    if (chosen === undefined || entry === undefined) return undefined;
    this.#latest = chosen;
    this.#entries.delete(chosen);
    this.#entries.set(chosen, entry); // at the end of the line
    return entry;
  }

  dropLatest(): void {
    if (this.#latest !== undefined) this.#entries.delete(this.#latest);
  }
}
