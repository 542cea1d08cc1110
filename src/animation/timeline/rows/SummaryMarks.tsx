import { animatableProperties, type Layer } from '#animation/document';
import styles from './SingleRow.module.css';

interface SummaryMarksProps {
  layer: Layer;
  pixelsPerSecond: number;
  /** Seconds; what lies outside is out of view. */
  from: number;
  to: number;
}

/** Where a layer has any keys. */
export function SummaryMarks({ layer, pixelsPerSecond, from, to }: SummaryMarksProps) {
  const keys = animatableProperties.flatMap((property) => layer.tracks[property] ?? []);
  const times = new Set(keys.map(({ time }) => time).filter((time) => time >= from && time <= to));
  return [...times].map((time) => <i key={time} className={styles.mark} style={{ left: time * pixelsPerSecond }} />);
}
