/**
 * Keeps values under a limit of entries, of total weight or of both, and drops the least recently
 * used when a new one needs room. A map leads from each key to a numbered slot, and the slots form
 * a doubly linked list by age, so a use only changes a few links. Every change brings map, slots,
 * list and weight in order first and calls `dispose` afterwards, which lets that callback use the
 * cache and keeps the cache whole when it throws.
 */
export interface ResourceCacheOptions<Key, Value> {
  readonly maxEntries?: number;
  readonly maxWeight?: number;
  /** A whole number; 1 when not given. */
  weight?(value: Value, key: Key): number;
  /** Releases a value that has left the cache. It may use the cache. */
  dispose?(value: Value, key: Key, reason: DisposalReason): void;
}

export type DisposalReason = 'replace' | 'evict' | 'delete' | 'clear';

/** Remembers values within a budget of entries, of weight or of both, and forgets those first that were used the longest ago. */
export class ResourceCache<Key, Value> {
  readonly #options: ResourceCacheOptions<Key, Value>;
  readonly #maxEntries: number;
  readonly #maxWeight: number;
  #index = new Map<Key, number>();
  /** Linked by their numbers from the oldest to the newest, so that no use makes a new record. */
  #slots: (Slot<Key, Value> | undefined)[] = [];
  /**
   * Numbers of emptied slots, taken again before the array grows.
   */
  #freeSlots: number[] = [];
  #oldest = none;
  #newest = none;
  #weight = 0;

  constructor(options: ResourceCacheOptions<Key, Value>) {
    const { maxEntries = Infinity, maxWeight = Infinity } = options;
    // A limit that is left out passes, but Infinity given explicitly is refused, as it is no safe
    // integer.
    const isBudget = (value: number | undefined) => value === undefined || isWeight(value);
    if (
      !isBudget(options.maxEntries) ||
      !isBudget(options.maxWeight) ||
      (maxEntries === Infinity && maxWeight === Infinity)
    ) {
      throw new RangeError('ResourceCache requires a finite non-negative count or weight budget');
    }
    this.#options = options;
    this.#maxEntries = maxEntries;
    // Keeps the sum of weights exact even when only entries are limited.
    this.#maxWeight = Math.min(maxWeight, Number.MAX_SAFE_INTEGER);
  }

  get size(): number {
    return this.#index.size;
  }

  get weight(): number {
    return this.#weight;
  }

  has(key: Key): boolean {
    return this.#index.has(key);
  }

  /** Doesn't count as a use. */
  peek(key: Key): Value | undefined {
    const slot = this.#index.get(key);
    return slot === undefined ? undefined : this.#slot(slot).value;
  }

  get(key: Key): Value | undefined {
    const slot = this.#index.get(key);
    if (slot === undefined) return undefined;
    // The newest is in its place already.
    if (slot !== this.#newest) {
      this.#unlink(slot);
      this.#linkNewest(slot);
    }
    return this.#slot(slot).value;
  }

  /** False when the value can never fit; then nothing changes. */
  set(key: Key, value: Value): boolean {
    const weight = this.#options.weight?.(value, key) ?? 1;
    // Weightless values would never fill a budget of weight, so without a limit of entries the
    // cache could grow forever.
    if (!isWeight(weight) || (weight === 0 && this.#maxEntries === Infinity)) {
      throw new RangeError('ResourceCache requires safe-integer weights and a finite entry limit for zero weights');
    }
    if (this.#maxEntries === 0 || weight > this.#maxWeight) return false;
    const removed: Removed<Key, Value>[] = [];
    const stored = this.#index.get(key);
    // The old value goes first, so its weight doesn't push out others. If the same value is stored
    // again it must not be released, as it stays in use.
    if (stored !== undefined) {
      const old = this.#remove(stored);
      if (old.value !== value) removed.push([old, 'replace']);
    }
    // Ends at the latest when the cache is empty, since the value fits by itself. Subtracting
    // avoids a sum beyond the safe integers.
    while (this.size >= this.#maxEntries || weight > this.#maxWeight - this.#weight) {
      removed.push([this.#remove(this.#oldest), 'evict']);
    }
    const slot = this.#freeSlots.pop() ?? this.#slots.length;
    this.#slots[slot] = { key, value, weight, previous: none, next: none };
    this.#index.set(key, slot);
    this.#weight += weight;
    this.#linkNewest(slot);
    // Comes last, so if a release throws, the new value is stored although `set` doesn't return.
    this.#dispose(removed);
    return true;
  }

  delete(key: Key): boolean {
    const slot = this.#index.get(key);
    if (slot === undefined) return false;
    const { value } = this.#remove(slot);
    // An error from here reaches the caller as it is, not in an AggregateError; the entry is gone
    // by then.
    this.#options.dispose?.(value, key, 'delete');
    return true;
  }

  clear(): void {
    // The old slots are set aside and everything starts anew before the first release, so what a
    // release stores survives. Values are released by slot number, not by age.
    const slots = this.#slots;
    this.#index = new Map();
    this.#slots = [];
    this.#freeSlots = [];
    this.#oldest = none;
    this.#newest = none;
    this.#weight = 0;
    this.#dispose(slots.flatMap((slot) => (slot ? [[slot, 'clear']] : [])));
  }

  /** In the order in which they were last stored. */
  *entries(): IterableIterator<[Key, Value]> {
    // `get` changes only the links, not the order of the map.
    for (const [key, slot] of this.#index) yield [key, this.#slot(slot).value];
  }

  *values(): IterableIterator<Value> {
    for (const [, value] of this) yield value;
  }

  [Symbol.iterator](): IterableIterator<[Key, Value]> {
    return this.entries();
  }

  #slot(number: number): Slot<Key, Value> {
    const slot = this.#slots[number];
    // Reached only when the links are broken, or for `none`.
    if (!slot) throw new Error('Invalid ResourceCache link');
    return slot;
  }

  #remove(number: number): Slot<Key, Value> {
    const slot = this.#slot(number);
    // Has to come before the slot is emptied, because it reads the links from there.
    this.#unlink(number);
    this.#index.delete(slot.key);
    this.#slots[number] = undefined;
    this.#freeSlots.push(number);
    this.#weight = this.size ? this.#weight - slot.weight : 0;
    return slot;
  }

  /**
   * Mends the neighbours or the ends of the list. The slot's own links stay as they were, so it
   * must be linked again or dropped.
   */
  #unlink(number: number): void {
    const { previous, next } = this.#slot(number);
    if (previous === none) this.#oldest = next;
    else this.#slot(previous).next = next;
    if (next === none) this.#newest = previous;
    else this.#slot(next).previous = previous;
  }

  #linkNewest(number: number): void {
    const slot = this.#slot(number);
    slot.previous = this.#newest;
    slot.next = none;
    if (this.#newest === none) this.#oldest = number;
    else this.#slot(this.#newest).next = number;
    this.#newest = number;
  }

  #dispose(removed: readonly Removed<Key, Value>[]): void {
    const errors: unknown[] = [];
    for (const [{ key, value }, reason] of removed) {
      // One failure must not keep the other values from being released; all errors are thrown
      // together at the end.
      try {
        this.#options.dispose?.(value, key, reason);
      } catch (error) {
        errors.push(error);
      }
    }
    if (errors.length) throw new AggregateError(errors, 'ResourceCache cleanup failed');
  }
}

interface Slot<Key, Value> {
  readonly key: Key;
  readonly value: Value;
  readonly weight: number;
  previous: number;
  next: number;
}

type Removed<Key, Value> = [slot: Slot<Key, Value>, reason: DisposalReason];

/**
 * Slot numbers start at 0, so this can't be one.
 */
const none = -1;

function isWeight(value: number): boolean {
  return Number.isSafeInteger(value) && value >= 0;
}
