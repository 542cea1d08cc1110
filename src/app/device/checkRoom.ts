/**
 * Fails as a full device does when something from the cloud would leave no room for what the user makes here.
 * Browsers that don't tell how much there is find out by trying.
 */
export async function checkRoom(byteLength: number): Promise<void> {
  const { quota, usage = 0 } = (await globalThis.navigator?.storage?.estimate?.()) ?? {};
  if (quota && quota - usage - byteLength < Math.min(quota / 10, mostReserved))
    throw new DOMException('The rest is for new work.', 'QuotaExceededError');
}

/** Bytes: a few of the largest projects, each of which is written anew with every save. */
const mostReserved = 50_000_000;
