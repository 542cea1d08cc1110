import { useSyncExternalStore } from 'react';
import { type EasingCurve, easingCurveOf } from './EasingCurve';

/** Keeps a curve until the page is left, for every curve editor on it. */
export function copyCurve(curve: EasingCurve): void {
  copiedCurve = easingCurveOf(curve);
  window.dispatchEvent(new Event(copyEvent));
}

/** The curve that was copied last. */
export function useCopiedCurve(): EasingCurve | undefined {
  return useSyncExternalStore(followCopies, () => copiedCurve);
}

let copiedCurve: EasingCurve | undefined;

const copyEvent = 'brindlarc-curve-clipboard';

function followCopies(listener: () => void): () => void {
  addEventListener(copyEvent, listener);
  return () => removeEventListener(copyEvent, listener);
}
