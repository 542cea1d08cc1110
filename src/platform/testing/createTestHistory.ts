/** The browser's history of one page, with its buttons. `events` hears of every entry that comes back. */
export function createTestHistory(events: EventTarget) {
  let entries: unknown[] = [null];
  let position = 0;

  async function step(count: number): Promise<void> {
    // A browser answers later, too.
    await Promise.resolve();
    if (position + count < 0 || position + count >= entries.length) return;
    position += count;
    events.dispatchEvent(Object.assign(new Event('popstate'), { state: structuredClone(entries[position]) }));
  }

  return {
    current: () => entries[position],
    add(entry: object): void {
      entries = [...entries.slice(0, position + 1), structuredClone(entry)];
      position++;
    },
    replace(entry: object): void {
      entries[position] = structuredClone(entry);
    },
    go(count: number): void {
      step(count);
    },
    /** How many entries lie before the current one and after it. */
    around: () => [position, entries.length - 1 - position],
  };
}
