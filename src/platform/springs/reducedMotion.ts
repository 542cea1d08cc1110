import { useSyncExternalStore } from 'react';

/** Whether the device asks for less motion. */
export function isReducedMotion(): boolean {
  return motionQuery()?.matches ?? false;
}

/** The same as a subscription. Drawn ahead of time, where no device can be asked, nothing moves. */
export function useReducedMotion(): boolean {
  return useSyncExternalStore(onReducedMotionChange, isReducedMotion, () => true);
}

/** Calls `listener` when the device's wish changes; the result ends that. */
export function onReducedMotionChange(listener: () => void): () => void {
  const query = motionQuery();
  query?.addEventListener('change', listener);
  return () => query?.removeEventListener('change', listener);
}

function motionQuery(): MediaQueryList | undefined {
  return typeof matchMedia === 'undefined' ? undefined : matchMedia('(prefers-reduced-motion: reduce)');
}
