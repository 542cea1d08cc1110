/** Does something with one item after another for as long as `isCurrent` holds. One that fails doesn't keep the others; the last failure is told at the end. */
export async function inTurn<Item>(
  items: readonly Item[],
  isCurrent: () => boolean,
  work: (item: Item) => Promise<unknown>,
): Promise<void> {
  let failure: unknown;
  for (const item of items) {
    if (!isCurrent()) return;
    await work(item).catch((reason) => {
      failure = reason;
    });
  }
  if (failure) throw failure;
}
