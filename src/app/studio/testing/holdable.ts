/** A service whose answers a test can hold back or spoil, to let something else happen in the meantime. */
export type Holdable<Service> = Service & {
  /** Holds back the next answer of an operation, which by then has done its work. */
  hold(name: Operations<Service>): HeldAnswer;
  failNext(name: Operations<Service>, failure: unknown): void;
  /** The operations called so far, in order. */
  readonly calls: string[];
};

export interface HeldAnswer {
  /** Resolves when the answer is there and waits. */
  reached: Promise<void>;
  release(): void;
}

type Operations<Service> = Extract<keyof Service, string>;

export function holdable<Service extends object>(service: Service): Holdable<Service> {
  const calls: string[] = [];
  const waits = new Map<string, () => Promise<void>>();
  const failures = new Map<string, unknown>();

  const take = <Value>(map: Map<string, Value>, name: string) => {
    const value = map.get(name);
    map.delete(name);
    return value;
  };
  const watched =
    (name: string, operation: (...values: unknown[]) => unknown) =>
    (...values: unknown[]) => {
      calls.push(name);
      if (failures.has(name)) return Promise.reject(take(failures, name));
      const wait = take(waits, name);
      const answer = operation(...values);
      return wait ? Promise.resolve(answer).then(async (value) => wait().then(() => value)) : answer;
    };

  const control = {
    calls,
    failNext: (name: string, failure: unknown) => void failures.set(name, failure),
    hold(name: string): HeldAnswer {
      let release = () => {};
      const released = new Promise<void>((resolve) => {
        release = resolve;
      });
      const reached = new Promise<void>((resolve) => {
        waits.set(name, () => {
          resolve();
          return released;
        });
      });
      return { reached, release };
    },
  };
  return new Proxy(service, {
    get(target, name: string) {
      if (name in control) return Reflect.get(control, name);
      const value: unknown = Reflect.get(target, name);
      return typeof value === 'function' ? watched(name, value as (...values: unknown[]) => unknown) : value;
    },
  }) as Holdable<Service>;
}
