import type { EasingName } from '#animation/document';

/** The shape of a key: it tells how the way to the next one is eased. */
export function EasingGlyph({ easing, size = 14 }: { easing: EasingName; size?: number }) {
  return (
    <svg aria-hidden="true" width={size} height={size} viewBox="0 0 16 16" fill="currentColor">
      <path d={shapes[easing]} stroke="currentColor" strokeWidth={1} strokeLinejoin="round" />
    </svg>
  );
}

const shapes: Record<EasingName, string> = {
  linear: 'M8 2L14 8L8 14L2 8Z',
  hold: 'M4 3h8a1 1 0 0 1 1 1v8a1 1 0 0 1-1 1H4a1 1 0 0 1-1-1V4a1 1 0 0 1 1-1Z',
  'ease-in': 'M2 2C5.2 5.2 5.2 10.8 2 14L14 8Z',
  'ease-out': 'M14 2C10.8 5.2 10.8 10.8 14 14L2 8Z',
  'ease-in-out': 'M2 2C5.2 5.2 5.2 10.8 2 14L8 10.8L14 14C10.8 10.8 10.8 5.2 14 2L8 5.2Z',
};
