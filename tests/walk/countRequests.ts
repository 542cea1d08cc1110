/** Lets a page's requests through and counts them. Once the page is closed they fail, so that what is left of it can do nothing more. */
export function countRequests() {
  let isOpen = true;
  let waiting = 0;

  function checkOpen(): void {
    if (!isOpen) throw new Error('The page is closed.');
  }

  async function answer(ask: () => unknown): Promise<unknown> {
    checkOpen();
    waiting++;
    try {
      const result = await ask();
      checkOpen();
      return result;
    } finally {
      waiting--;
    }
  }

  return {
    isBusy: () => waiting > 0,
    close() {
      isOpen = false;
    },
    whileOpen<Service extends object>(
      service: Service,
      send: (operation: string, ask: () => unknown) => unknown = (_, ask) => ask(),
    ): Service {
      const operations = Object.entries(service).map(([name, operation]) => [
        name,
        (...words: unknown[]) => answer(() => send(name, () => operation(...words))),
      ]);
      return Object.fromEntries(operations);
    },
  };
}
