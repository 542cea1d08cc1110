/** Does the task with each item in their order, with so many at once. After a failure none is begun any more. */
export async function forEachTogether<Item>(
  items: Iterable<Item>,
  atOnce: number,
  task: (item: Item) => Promise<void>,
): Promise<void> {
  const waiting = [...items].values();
  let hasFailed = false;

  async function goOn(): Promise<void> {
    for (const item of waiting) {
      if (hasFailed) return;
      await task(item).catch((failure) => {
        hasFailed = true;
        throw failure;
      });
    }
  }

  await Promise.all(Array.from({ length: atOnce }, goOn));
}
