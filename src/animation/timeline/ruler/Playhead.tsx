import { useHeldAt, useTimeline } from '../panel/useTimeline';
import styles from './Playhead.module.css';

/** The current time as a line down the tracks. */
export function Playhead() {
  return <div ref={useHeldAt(({ xOf, input }) => xOf(input.time.now()))} data-playhead className={styles.line} />;
}

/** Its upper end, on the ruler. */
export function PlayheadHead() {
  return (
    <svg
      ref={useHeldAt(({ xOf, input }) => xOf(input.time.now()))}
      aria-hidden="true"
      className={styles.head}
      width="20"
      height="20"
      viewBox="-10 -2 20 20"
    >
      <rect x="-22" y="-24" width="44" height="44" />
      <path d="M-3 0h6a3 3 0 0 1 3 3v6a2 2 0 0 1-.8 1.6L0 15l-5.2-4.4A2 2 0 0 1-6 9V3a3 3 0 0 1 3-3Z" />
    </svg>
  );
}

/** Where a dragged key has snapped to. */
export function SnapGuide() {
  const guide = useTimeline((state) => state.snapGuide);
  return guide === null ? null : <GuideLine time={guide} />;
}

function GuideLine({ time }: { time: number }) {
  return <div ref={useHeldAt(({ xOf }) => xOf(time))} className={styles.guide} />;
}
