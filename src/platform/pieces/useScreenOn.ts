import { useEffect } from 'react';

/** Keeps the screen from dimming, where the browser can: with it, a phone ends what the page is working on. */
export function useScreenOn(isWorking: boolean): void {
  useEffect(() => {
    if (!isWorking || !navigator.wakeLock) return;
    let isOver = false;
    let lock: WakeLockSentinel | undefined;
    const hold = async () => {
      if (document.visibilityState !== 'visible') return;
      // A device that saves its battery refuses.
      const held = await navigator.wakeLock.request('screen').catch(() => undefined);
      if (isOver) void held?.release();
      else lock = held;
    };
    void hold();
    // Whoever looks at another page lets go of it.
    document.addEventListener('visibilitychange', hold);
    return () => {
      isOver = true;
      document.removeEventListener('visibilitychange', hold);
      void lock?.release();
    };
  }, [isWorking]);
}
