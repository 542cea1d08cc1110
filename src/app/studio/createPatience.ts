import { attempt } from './attempt';
import { watchPlace } from './pages/watchPlace';
import type { Studio } from './Studio';

/** After so long people press again, unless they read that it is being done. */
const silentWaitMs = 1000;
const isBeingDone = 'Выполняется…';

/** `attempt` for what may wait for the server: pressed again while the user waits for it, the same thing isn't done twice. */
export function createPatience(studio: Studio) {
  /** Whether the user still waits for each thing that is under way. */
  const running = new Map<string, () => boolean>();
  return async (name: string, work: () => unknown, isAwaited = () => true): Promise<void> => {
    if (running.get(name)?.()) return;
    running.set(name, isAwaited);
    const end = attempt(studio, work);
    const hasStayed = watchPlace(studio);
    const cancelNotice = studio.services.clock.after(
      silentWaitMs,
      () => hasStayed() && studio.pages.notify(isBeingDone),
    );
    await end;
    cancelNotice();
    if (running.get(name) !== isAwaited) return;
    running.delete(name);
    if (studio.state.notice === isBeingDone) studio.pages.hideNotice();
  };
}
