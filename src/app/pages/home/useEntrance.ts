import { type RefObject, useLayoutEffect } from 'react';
import { isReducedMotion } from '#platform/ui';

/** Lets the content rise into its place when it turns up, and again for each new `occasion`. */
export function useEntrance(content: RefObject<HTMLElement | null>, occasion: unknown): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the occasion alone says when
  useLayoutEffect(() => {
    if (isReducedMotion()) return;
    const rise = content.current?.animate(
      [
        { opacity: 0.35, transform: 'translateY(14px)' },
        { opacity: 1, transform: 'none' },
      ],
      { duration: 260, easing: 'cubic-bezier(.2,.8,.2,1)' },
    );
    // Nothing else tells those who follow where things stand, as the host shell does.
    rise?.finished
      .then(() => content.current?.dispatchEvent(new Event('animationend', { bubbles: true })))
      .catch(() => {}); // it was cancelled
    return () => rise?.cancel();
  }, [content, occasion]);
}
