/** Who wants something done. */
export interface Place {
  /** Who counts as one beside the others (`createParties`). */
  party: string;
  /** The user's id there; empty for guests. */
  account: string;
}

/** Does the work when its turn comes, and returns what it returns. */
export interface TakeTurn {
  /** What goes on with something that `hasBegun` comes first, whoever wants it, and counts like all else that they have had. */
  <Result>(place: Place, work: () => Promise<Result>, hasBegun?: boolean): Promise<Result>;
  /** Looks at once whether a party that had to wait may go on. */
  retry(): void;
}

/**
 * Lets so much work run at once, and never less while somebody waits. Where several wait, the next is the party that has had least time since
 * the others came, and there the account that has. So nobody holds others up for longer than one piece of work takes, however much they want
 * themselves. Parties that `mayStart` refuses, which is also told how much of theirs runs, are passed over. What one account wants goes in the
 * order in which it came, or the newest `first`.
 */
export function createTurns(
  atOnce: number,
  mayStart: (party: string, running: number) => boolean = () => true,
  first: 'oldest' | 'newest' = 'oldest',
): TakeTurn {
  const parties = new Line(() => new Line(() => [] as (() => void)[]));
  const begun: (() => void)[] = [];
  let running = 0;
  let timer: NodeJS.Timeout | undefined;

  function startNext(): void {
    clearTimeout(timer);
    while (running < atOnce) {
      const start = begun.shift() ?? nextOfAll();
      if (!start) break;
      running++;
      start();
    }
    if (parties.length && running < atOnce) timer = setTimeout(startNext, retryMs).unref();
  }

  function nextOfAll(): (() => void) | undefined {
    const waiting = parties.next(mayStart)?.waiting.next()?.waiting;
    return first === 'oldest' ? waiting?.shift() : waiting?.pop();
  }

  function take<Result>(place: Place, work: () => Promise<Result>, hasBegun = false): Promise<Result> {
    const party = parties.at(place.party);
    const account = party.waiting.at(place.account);
    return new Promise((resolve) => {
      const run = async () => {
        const begin = performance.now();
        party.running++;
        account.running++;
        try {
          return await work();
        } finally {
          parties.end(party, performance.now() - begin);
          party.waiting.end(account, performance.now() - begin);
          running--;
          startNext();
        }
      };
      (hasBegun ? begun : account.waiting).push(() => resolve(run()));
      if (running < atOnce) startNext();
    });
  }

  return Object.assign(take, { retry: startNext });
}

const retryMs = 10;

/** Whoever has had so much more than others waits no longer for it: one long piece of work doesn't set anybody back by minutes. */
const mostAheadMs = 1000;

/** Nor does one slow moment of the machine where many wait, each of whom would have as much time first. */
const longestSetbackMs = 10_000;

interface Guest<Waiting> {
  waiting: Waiting;
  running: number;
  /** Milliseconds, on a scale on which whoever comes begins with what the latest one to start has had. */
  had: number;
}

/** All who want something or have just had it, by name. */
class Line<Waiting extends { readonly length: number }> {
  readonly #guests = new Map<string, Guest<Waiting>>();
  readonly #create: () => Waiting;
  #leastHad = 0;

  constructor(create: () => Waiting) {
    this.#create = create;
  }

  /** How many wait. */
  get length(): number {
    let count = 0;
    for (const { waiting } of this.#guests.values()) if (waiting.length) count++;
    return count;
  }

  at(name: string): Guest<Waiting> {
    const guest = this.#guests.get(name) ?? { waiting: this.#create(), running: 0, had: 0 };
    this.#guests.set(name, guest);
    // What somebody had while nobody else was there took nothing from anybody.
    if (!guest.waiting.length) guest.had = Math.max(guest.had, this.#leastHad);
    return guest;
  }

  next(mayStart: (name: string, running: number) => boolean = () => true): Guest<Waiting> | undefined {
    const isWanted = this.length > 0;
    let next: Guest<Waiting> | undefined;
    for (const [name, guest] of this.#guests) {
      if (!guest.waiting.length) {
        if (!guest.running && (!isWanted || guest.had <= this.#leastHad)) this.#guests.delete(name);
      } else if (guest.had < (next?.had ?? Number.POSITIVE_INFINITY) && mayStart(name, guest.running)) next = guest;
    }
    if (next) this.#leastHad = Math.max(this.#leastHad, next.had);
    return next;
  }

  /** Something that took so long has ended. */
  end(guest: Guest<Waiting>, ms: number): void {
    guest.running--;
    const mostAhead = Math.min(mostAheadMs, longestSetbackMs / this.length);
    guest.had = Math.min(guest.had + ms, this.#leastHad + mostAhead);
  }
}
