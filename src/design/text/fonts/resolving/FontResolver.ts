/*
 * Runs each search for a font as a walk over the candidates of its demand, and keeps one entry per
 * key, so that later requests share its promise. A request makes the entry, tries the candidates
 * in order with the loader from the constructor, then settles: the result is stored first, then
 * listeners and callbacks hear of it. A search counts only while its own entry is still in the
 * map. Once that is removed or replaced, its late result is dropped and its promise gives "idle".
 */
import type { FontCandidate, FontDemand } from './FontDemand';

/** How far the search for a font has come. "exhausted": nothing helped. */
export interface FontSnapshot {
  readonly key: string;
  readonly state: 'idle' | 'loading' | 'loaded' | 'failed' | 'exhausted';
  readonly candidate?: FontCandidate;
  readonly source?: FontCandidate['source'];
  readonly error?: unknown;
}

export type FontNotice = 'started' | 'progressed' | 'settled' | 'reset';
export type FontListener = (notice: FontNotice, snapshot: FontSnapshot) => void;
export type FontCallback = (snapshot: FontSnapshot, nodeIds: readonly string[]) => void;

interface Entry {
  readonly demand: FontDemand;
  snapshot: FontSnapshot;
  promise: Promise<FontSnapshot>;
  /**
   * Node ids by callback: a function handed in for nodes "a" and "b" is called once, with both
   * ids.
   */
  readonly callbacks: Map<FontCallback, Set<string>>;
  readonly nodeIds: Set<string>;
}

/** Looks for each font once, however often text asks for it, and tells those who wait. It never fails. */
export class FontResolver {
  /** Counts how often searches were forgotten: whoever still lacks something asks again. */
  resets = 0;
  readonly #load: (candidate: FontCandidate, demand: FontDemand) => Promise<boolean>;
  readonly #entries = new Map<string, Entry>();
  readonly #listeners = new Set<FontListener>();

  constructor(load: (candidate: FontCandidate, demand: FontDemand) => Promise<boolean>) {
    this.#load = load;
  }

  subscribe(listener: FontListener): () => void {
    this.#listeners.add(listener);
    return () => {
      this.#listeners.delete(listener);
    };
  }

  state(demand: FontDemand | string): FontSnapshot {
    const key = keyOf(demand);
    return this.#entries.get(key)?.snapshot ?? { key, state: 'idle' };
  }

  /** The nodes that wait for it. */
  pendingNodeIds(demand: FontDemand | string): string[] {
    return [...(this.#entries.get(keyOf(demand))?.nodeIds ?? [])];
  }

  demand(demand: FontDemand, callback?: FontCallback): Promise<FontSnapshot> {
    return this.#request(demand, callback);
  }

  demandForNode(demand: FontDemand, nodeId: string, callback?: FontCallback): Promise<FontSnapshot> {
    return this.#request(demand, callback, nodeId);
  }

  retry(demand: FontDemand, callback?: FontCallback): Promise<FontSnapshot> {
    // Only a failed search starts over, from its first candidate. One that is loading is joined,
    // and a loaded or exhausted one answers as before.
    if (this.state(demand).state === 'failed') this.#entries.delete(demand.key);
    return this.#request(demand, callback);
  }

  /** Notes that what was found doesn't help, so that nobody asks for it again. */
  exhaust(demand: FontDemand): FontSnapshot {
    const { key } = demand;
    const entry = this.#entries.get(key);
    if (entry?.snapshot.state === 'loading') return entry.snapshot;
    const snapshot: FontSnapshot = { key, state: 'exhausted' };
    const promise = Promise.resolve(snapshot);
    // This replaces even a loaded entry, so later requests get "exhausted" at once, until a reset
    // or `forgetFailures`.
    this.#entries.set(key, { demand, snapshot, promise, callbacks: new Map(), nodeIds: new Set() });
    return snapshot;
  }

  /** Forgets one search or all. */
  reset(demand?: FontDemand | string): void {
    if (demand === undefined) this.#entries.clear();
    else this.#entries.delete(keyOf(demand));
    // Entries go before the notice, so a listener that asks again starts a new search. Callbacks
    // of a removed search are never called. The key "*" stands for all.
    this.#notify('reset', { key: demand === undefined ? '*' : keyOf(demand), state: 'idle' });
  }

  /** Lets all that wasn't found be looked for again, where other fonts can be had than before. */
  forgetFailures(): void {
    for (const [key, { snapshot }] of this.#entries) {
      if (snapshot.state === 'failed' || snapshot.state === 'exhausted') this.#entries.delete(key);
    }
    this.#notify('reset', { key: '*', state: 'idle' });
  }

  #request(demand: FontDemand, callback?: FontCallback, nodeId?: string): Promise<FontSnapshot> {
    const known = this.#entries.get(demand.key);
    if (known) {
      // After a search has settled, a new callback isn't kept or called; its caller learns the
      // result from the promise alone.
      if (known.snapshot.state === 'loading') addConsumer(known, callback, nodeId);
      return known.promise;
    }
    const snapshot: FontSnapshot = { key: demand.key, state: 'loading' };
    const entry = {
      demand,
      snapshot,
      promise: Promise.resolve(snapshot),
      callbacks: new Map(),
      nodeIds: new Set<string>(),
    };
    addConsumer(entry, callback, nodeId);
    // The entry has to be in the map before `#resolve` runs, which would otherwise take it for a
    // forgotten one and stop at the first candidate.
    this.#entries.set(demand.key, entry);
    this.#notify('started', snapshot);
    entry.promise = this.#resolve(entry);
    return entry.promise;
  }

  async #resolve(entry: Entry): Promise<FontSnapshot> {
    const { key, candidates } = entry.demand;
    for (const candidate of candidates) {
      if (this.#entries.get(key) !== entry) return { key, state: 'idle' };
      entry.snapshot = { key, state: 'loading', candidate };
      const { source } = candidate;
      try {
        // False leads on to the next candidate, but an error ends the search as "failed": if
        // "cache" throws, "remote" isn't tried.
        if (await this.#load(candidate, entry.demand))
          return this.#settle(entry, { key, state: 'loaded', candidate, source });
      } catch (error) {
        return this.#settle(entry, { key, state: 'failed', candidate, source, error });
      }
      // The snapshot still names the candidate that has just given nothing, also after the last
      // one.
      if (this.#entries.get(key) === entry) this.#notify('progressed', entry.snapshot);
    }
    return this.#settle(entry, { key, state: 'exhausted' });
  }

  #settle(entry: Entry, snapshot: FontSnapshot): FontSnapshot {
    const { key } = snapshot;
    if (this.#entries.get(key) !== entry) return { key, state: 'idle' };
    entry.snapshot = snapshot;
    this.#notify('settled', snapshot);
    for (const [callback, nodeIds] of entry.callbacks) {
      // An error in one callback must not keep the others from being told.
      try {
        callback(snapshot, [...nodeIds]);
      } catch (error) {
        console.error('Font resolution callback failed:', error);
      }
    }
    entry.callbacks.clear();
    entry.nodeIds.clear();
    return snapshot;
  }

  #notify(notice: FontNotice, snapshot: FontSnapshot): void {
    if (notice === 'reset') this.resets++;
    for (const listener of this.#listeners) listener(notice, snapshot);
  }
}

function keyOf(demand: FontDemand | string): string {
  return typeof demand === 'string' ? demand : demand.key;
}

function addConsumer({ callbacks, nodeIds }: Entry, callback?: FontCallback, nodeId?: string): void {
  if (nodeId !== undefined) nodeIds.add(nodeId);
  if (!callback) return;
  // A callback without a node gets an empty set, and so is still called, with no ids.
  const waiting = callbacks.get(callback) ?? new Set();
  if (nodeId !== undefined) waiting.add(nodeId);
  callbacks.set(callback, waiting);
}
