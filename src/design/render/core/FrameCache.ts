export interface FrameCacheOptions<Value> {
  readonly maxWeight: number;
  /** 1 when not given. */
  weight?(value: Value, source: unknown): number;
  release?(value: Value): void;
}

/**
 * Remembers what drawing made, by keys, each for as long as what it was made from is the very same. It may outgrow its budget while a frame
 * is drawn: only `endFrame` drops something, the longest unused first, and never what this frame has used. So nothing that is in view
 * together is made again in every frame.
 */
export class FrameCache<Key, Value> {
  readonly #options: FrameCacheOptions<Value>;
  /** From the longest unused to the last used. */
  readonly #entries = new Map<Key, Entry<Value>>();
  #weight = 0;
  #frame = 0;

  constructor(options: FrameCacheOptions<Value>) {
    this.#options = options;
  }

  get size(): number {
    return this.#entries.size;
  }

  get weight(): number {
    return this.#weight;
  }

  get(key: Key, source: unknown, make: () => Value): Value {
    const entry = this.#entries.get(key);
    if (!entry || entry.source !== source) return this.#add(key, source, make());
    this.#use(key, entry);
    return entry.value;
  }

  /** What was made under the key, if it is still there. */
  find(key: Key): Value | undefined {
    const entry = this.#entries.get(key);
    if (entry) this.#use(key, entry);
    return entry?.value;
  }

  delete(key: Key): void {
    const entry = this.#entries.get(key);
    if (!entry) return;
    this.#entries.delete(key);
    this.#weight -= entry.weight;
    this.#options.release?.(entry.value);
  }

  deleteWhere(isGone: (key: Key, value: Value) => boolean): void {
    for (const [key, { value }] of this.#entries) if (isGone(key, value)) this.delete(key);
  }

  clear(): void {
    for (const key of this.#entries.keys()) this.delete(key);
  }

  endFrame(): void {
    for (const [key, { frame }] of this.#entries) {
      if (this.#weight <= this.#options.maxWeight || frame === this.#frame) break;
      this.delete(key);
    }
    this.#frame++;
  }

  #use(key: Key, entry: Entry<Value>): void {
    if (entry.frame === this.#frame) return;
    entry.frame = this.#frame;
    this.#entries.delete(key);
    this.#entries.set(key, entry);
  }

  #add(key: Key, source: unknown, value: Value): Value {
    this.delete(key);
    const weight = this.#options.weight?.(value, source) ?? 1;
    this.#entries.set(key, { source, value, weight, frame: this.#frame });
    this.#weight += weight;
    return value;
  }
}

interface Entry<Value> {
  readonly source: unknown;
  readonly value: Value;
  readonly weight: number;
  /** The last one that used it. */
  frame: number;
}
