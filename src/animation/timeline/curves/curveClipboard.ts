import { useSyncExternalStore } from 'react';
import { fire, listen } from '#platform';
import { type EasingCurve, easingCurveOf } from './EasingCurve';

/** Keeps a curve until the page is left, for every curve editor on it. */
export function copyCurve(curve: EasingCurve): void {
  copiedCurve = easingCurveOf(curve);
  fire(window, 'brindlarc-curve-clipboard');
}

/** The curve that was copied last. */
export function useCopiedCurve(): EasingCurve | undefined {
  return useSyncExternalStore(followCopies, () => copiedCurve);
}

let copiedCurve: EasingCurve | undefined;

function followCopies(listener: () => void): () => void {
  return listen(window, { 'brindlarc-curve-clipboard': listener });
}
