/** The browser's history of one page, with its buttons. `events` hears of every entry that comes back. */
export function createTestHistory(events: EventTarget) {
  let entries: unknown[] = [null];
  let position = 0;
  let wanted: number | undefined;

  async function step(count: number): Promise<void> {
    const there = (wanted ?? position) + count;
    if (there < 0 || there >= entries.length) return;
    wanted = there;
    // A browser answers later, too, and goes where it was sent although entries were added since.
    await new Promise((resolve) => setTimeout(resolve));
    position = there;
    if (wanted === there) wanted = undefined;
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
