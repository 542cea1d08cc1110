/** A map seen through a function that makes its values into what is wanted, each time somebody asks. */
export class DecodingMapView<Key, Stored, Value> implements ReadonlyMap<Key, Value> {
  readonly #map: ReadonlyMap<Key, Stored>;
  /**
   * Runs anew on each access, since no result is kept here. Callers that need the same object
   * every time must pass a function that remembers.
   */
  readonly #decode: (stored: Stored) => Value;

  constructor(map: ReadonlyMap<Key, Stored>, decode: (stored: Stored) => Value) {
    this.#map = map;
    this.#decode = decode;
  }

  get size(): number {
    return this.#map.size;
  }

  get(key: Key): Value | undefined {
    const stored = this.#map.get(key);
    return stored === undefined ? undefined : this.#decode(stored);
  }

  has(key: Key): boolean {
    return this.#map.has(key);
  }

  keys(): MapIterator<Key> {
    return this.#map.keys();
  }

  *values(): MapIterator<Value> {
    // Decodes one value per step, so a loop that stops early leaves the rest undecoded.
    for (const stored of this.#map.values()) yield this.#decode(stored);
  }

  *entries(): MapIterator<[Key, Value]> {
    for (const [key, stored] of this.#map) yield [key, this.#decode(stored)];
  }

  forEach(visit: (value: Value, key: Key, map: ReadonlyMap<Key, Value>) => void): void {
    // Iterates over the view itself, so `visit` gets decoded values and this view, not the stored
    // map.
    for (const [key, value] of this) visit(value, key, this);
  }

  [Symbol.iterator](): MapIterator<[Key, Value]> {
    return this.entries();
  }
}
