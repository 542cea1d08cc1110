/*
 * Draws a captioned bar whose printed percentage, width and announced value all come from one
 * rounded number.
 */
import { clamp } from '#basics';
import styles from './ProgressBar.module.css';

/** How far long work has come. */
export function ProgressBar({ text, share }: { text: string /** 0 to 1. */; share: number }) {
  // A share of 0.456 gives 46, and one of 1.2 stops at 100.
  const percent = Math.round(clamp(share, 0, 1) * 100);
  return (
    <div className={styles.progress}>
      <span>{text}</span>
      <span>{percent}%</span>
      <div className={styles.rail} role="progressbar" aria-label={text} aria-valuenow={percent}>
        <div style={{ width: `${percent}%` }} />
      </div>
    </div>
  );
}
