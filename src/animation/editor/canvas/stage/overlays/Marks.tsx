import type { Vector } from '#basics';
import styles from './overlays.module.css';

/** Marks of one kind on any number of points. Each is the end of a line without length: first its rim, then its face on top. */
export function Marks({ kind }: { kind: string }) {
  return (
    <g className={styles[kind]}>
      <path className={styles.rim} />
      <path className={styles.face} />
    </g>
  );
}

/** The path data of `Marks`, for both of its paths. */
export function markData(points: readonly Vector[]): [rim: string, face: string] {
  const marks = points.map(([x, y]) => `M${x} ${y}h0`).join('');
  return [marks, marks];
}
