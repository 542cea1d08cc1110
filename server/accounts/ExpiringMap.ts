/** Forgets each value some time after it came in. */
export class ExpiringMap<Value> {
  readonly #entries = new Map<string, { value: Value; until: number }>();
  readonly #lifetimeMs: number;
  readonly #now: () => number;

  constructor(lifetimeMs: number, now = () => performance.now()) {
    this.#lifetimeMs = lifetimeMs;
    this.#now = now;
  }

  get size(): number {
    this.#dropExpired();
    return this.#entries.size;
  }

  get(key: string): Value | undefined {
    this.#dropExpired();
    return this.#entries.get(key)?.value;
  }

  set(key: string, value: Value): void {
    this.#dropExpired();
    this.#entries.delete(key); // last in line
    this.#entries.set(key, { value, until: this.#now() + this.#lifetimeMs });
  }

  /** Whether it was there. */
  delete(key: string): boolean {
    this.#dropExpired();
    return this.#entries.delete(key);
  }

  /** All live equally long, so the oldest stand first. */
  #dropExpired(): void {
    for (const [key, { until }] of this.#entries) {
      if (until > this.#now()) return;
      this.#entries.delete(key);
    }
  }
}
