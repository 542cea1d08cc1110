import { listen } from '#platform';
import { isPlaceNoted } from '../account/signInPlace';
import type { Studio } from '../Studio';
import { watchState } from '../watchState';

/** What held the page or used up its memory would do so again with each load. After so long it has proven harmless. */
const provingMs = 10_000;

const closedKey = 'frestovane-stays-closed';

/** Whether a page that is loaded now shall open nothing by itself. */
export function keepClosed({ services }: Pick<Studio, 'services'>, isClosed: boolean): void {
  try {
    if (isClosed) services.windowStorage.setItem(closedKey, '1');
    else services.windowStorage.removeItem(closedKey);
  } catch {
    // Such a window opens nothing by itself anyway.
  }
}

/**
 * Has what was open before a reload open again, once it is known whose it is: not for somebody else, not where a noted place leads
 * elsewhere, and not after a page that ended without a word as soon as it had opened this. Where it doesn't, `giveUp` says so. The result
 * ends it.
 */
export function onceReopenable(studio: Studio, reopen: () => Promise<void>, giveUp: () => void): () => void {
  const { windowStorage: storage, clock, surroundings } = studio.services;
  const userId = studio.state.account.user?.id;
  const endings: (() => void)[] = [];
  const end = () => {
    for (const each of endings.splice(0)) each();
  };

  function mayOpen(): boolean {
    if (studio.state.account.user?.id !== userId || isPlaceNoted(studio)) return false;
    try {
      const staysClosed = storage.getItem(closedKey) !== null;
      storage.removeItem(closedKey);
      if (staysClosed) return false;
      storage.setItem(closedKey, '1');
    } catch {
      return false; // without a way to tell, the first screen is the safe one
    }
    const forget = () => keepClosed(studio, false);
    // A phone may end a hidden page without a word, whatever was open.
    const leave = () => surroundings.isVisible() || forget();
    const { events } = surroundings;
    endings.push(clock.after(provingMs, forget), listen(events, { pagehide: forget, visibilitychange: leave }));
    return true;
  }

  const endWatch = watchState(
    studio,
    ({ completedGeneration }) => [completedGeneration > 0],
    ({ completedGeneration }) => {
      if (completedGeneration > 0) (mayOpen() ? reopen : giveUp)();
      return undefined;
    },
  );
  return () => {
    endWatch();
    end();
  };
}
