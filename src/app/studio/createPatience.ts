import { attempt } from './attempt';
import { watchPlace } from './pages/watchPlace';
import type { Studio } from './Studio';

/** After so long people press again, unless they read that it is being done. */
const silentWaitMs = 1000;
const isBeingDone = 'Выполняется…';

/** `attempt` for what may wait for the server: pressed again meanwhile, the same thing isn't done twice. */
export function createPatience(studio: Studio) {
  const running = new Set<string>();
  return async (name: string, work: () => unknown): Promise<void> => {
    if (running.has(name)) return;
    running.add(name);
    const end = attempt(studio, work);
    const hasStayed = watchPlace(studio);
    const cancelNotice = studio.services.clock.after(
      silentWaitMs,
      () => hasStayed() && studio.pages.notify(isBeingDone),
    );
    await end;
    running.delete(name);
    cancelNotice();
    if (studio.state.notice === isBeingDone) studio.pages.hideNotice();
  };
}
