import { readStoredText, storeText } from './storedText';

export interface StoredSettings<Settings> {
  /** The record is replaced on every change, so a change shows by identity. */
  get(): Settings;
  update(changes: Partial<Settings>): void;
  /** Calls `listener` after every change, also one made in another window; the result ends that. */
  subscribe(listener: () => void): () => void;
}

/**
 * Settings that this device keeps under `key`. `normalise` makes valid ones of whatever was stored, also of nothing:
 * what was stored in another form is put right, what can't be read stays as it is until something is changed.
 */
export function createStoredSettings<Settings extends object>(
  key: string,
  normalise: (stored: unknown) => Settings,
): StoredSettings<Settings> {
  const listeners = new Set<() => void>();
  let current = read();

  function read(): Settings {
    try {
      const stored = readStoredText(key);
      const settings = normalise(JSON.parse(stored ?? 'null'));
      if (stored !== undefined && stored !== JSON.stringify(settings)) store(settings);
      return settings;
    } catch {
      return normalise(null);
    }
  }

  /** A device that stores nothing keeps the choice for as long as the page lives. */
  function store(settings: Settings): void {
    storeText(key, JSON.stringify(settings));
  }

  function change(settings: Settings): void {
    current = settings;
    for (const listener of listeners) listener();
  }

  if (typeof window !== 'undefined')
    window.addEventListener?.('storage', (event) => {
      if (event.key === key) change(read());
    });

  return {
    get: () => current,
    update(changes) {
      const settings = normalise({ ...current, ...changes });
      store(settings);
      change(settings);
    },
    subscribe(listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  };
}
