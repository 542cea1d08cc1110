/*
 * Merges the keys of a layer's animatable properties into one mark per distinct time, placed in
 * pixels from time 0; without a layer it draws nothing.
 */
import { animatableProperties } from '#animation/document';
import { useOwner } from '../panel/useTimeline';
import styles from './SingleRow.module.css';

interface SummaryMarksProps {
  pixelsPerSecond: number;
  /** Seconds; what lies outside is out of view. */
  from: number;
  to: number;
}

/** Where a layer has any keys. */
export function SummaryMarks({ pixelsPerSecond, from, to }: SummaryMarksProps) {
  const tracks = useOwner((_, { layer }) => layer()?.tracks);
  const keys = animatableProperties.flatMap((property) => tracks?.[property] ?? []);
  // Keys at 1, 1 and 2 seconds leave two times, which keeps the React keys unique.
  const times = new Set(keys.map(({ time }) => time).filter((time) => time >= from && time <= to));
  return [...times].map((time) => <i key={time} className={styles.mark} style={{ left: time * pixelsPerSecond }} />);
}
