import { listen } from '#platform';
import { repeat } from '../repeat';
import type { Studio } from '../Studio';
import { watchState } from '../watchState';
import type { createVersionQuestions } from './createVersionQuestions';
import { isRefused } from './isRefused';
import { type OwnItem, openItem } from './openItem';

const renewalIntervalMs = 25_000;

/** Whoever touches a window after so long may have been at another device, though this window never heard of that. */
const restMs = 10_000;

/** Has what lies open take over what other devices have saved, and sends what the cloud lacks of it. */
export function createRenewal(
  studio: Studio,
  { mayAsk, ask }: ReturnType<typeof createVersionQuestions>,
  uploadLacking: (item: OwnItem) => Promise<void>,
) {
  const { clock, surroundings } = studio.services;
  const asked = new Set<string>();

  /** Nobody waits for it. */
  async function renewOpen(): Promise<void> {
    const item = openItem(studio.state);
    if (!item || asked.has(item.id) || !mayAsk(item.context)) return;
    asked.add(item.id);
    try {
      await ask(item);
      await uploadLacking(item);
    } catch (failure) {
      // Other failures pass by themselves, and the next question comes soon.
      if (isRefused(failure)) studio.account.checkAccountActivity();
    }
    asked.delete(item.id);
  }

  return {
    renewOpen,
    /** Renews what is open every 25 seconds, and when somebody comes back to it. The result ends that. */
    keepRenewed(): () => void {
      let touchedAt = clock.now();
      const touch = () => {
        const isBack = clock.now() - touchedAt > restMs;
        touchedAt = clock.now();
        if (isBack) renewOpen();
      };
      const endTimer = watchState(
        studio,
        (state) => [openItem(state)?.id],
        (state) => (openItem(state) ? repeat(clock, renewalIntervalMs, renewOpen) : undefined),
      );
      const endListening = listen(
        surroundings.events,
        { pointermove: touch, pointerdown: touch, keydown: touch },
        true,
      );
      return () => {
        endListening();
        endTimer();
      };
    },
  };
}
