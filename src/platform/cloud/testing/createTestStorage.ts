/** A store as windows have it, for tests in Node. */
export function createTestStorage(initial: Record<string, string> = {}) {
  const stored = new Map(Object.entries(initial));
  return {
    stored,
    /** A device that is full, or that the user has told to store nothing. */
    isFull: false,
    getItem: (key: string) => stored.get(key) ?? null,
    setItem(key: string, text: string) {
      if (this.isFull) throw new DOMException('Full', 'QuotaExceededError');
      stored.set(key, text);
    },
    removeItem: (key: string) => void stored.delete(key),
  };
}
