import type { EasingName } from '#animation/document';

/** The shape of a key: it tells how the way to the next one is eased. */
export function EasingGlyph({ easing, size = 14 }: { easing: EasingName; size?: number }) {
  return (
    <svg aria-hidden="true" width={size} height={size} viewBox="-8 -8 16 16" fill="currentColor">
      <path d={`M0 0${easingShapes[easing]}`} stroke="currentColor" strokeWidth={1} strokeLinejoin="round" />
    </svg>
  );
}

/** Ways from the middle of a box of 16 × 16 and back to it, so that many of them make one path. */
export const easingShapes: Record<EasingName, string> = {
  linear: 'm0-6l6 6l-6 6l-6-6z',
  hold: 'm-4-5h8a1 1 0 0 1 1 1v8a1 1 0 0 1-1 1h-8a1 1 0 0 1-1-1v-8a1 1 0 0 1 1-1z',
  'ease-in': 'm-6-6c3.2 3.2 3.2 8.8 0 12l12-6z',
  'ease-out': 'm6-6c-3.2 3.2-3.2 8.8 0 12l-12-6z',
  'ease-in-out': 'm-6-6c3.2 3.2 3.2 8.8 0 12l6-3.2l6 3.2c-3.2-3.2-3.2-8.8 0-12l-6 3.2z',
};
