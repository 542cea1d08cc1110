/*
 * Draws one easing curve as SVG paths, with x and y of the plot turning shares of time and value
 * into positions. The first key lies at (0, 0) and the second at (1, 1), whatever their real
 * values are.
 */
import styles from './CurveDrawing.module.css';
import type { CurvePlot } from './curvePlotOf';
import { curveControlPoints, type EasingCurve } from './EasingCurve';

/** A curve between two keys, with its tangents and the straight way for comparison. */
export function CurveDrawing({ curve, plot }: { curve: EasingCurve; plot: CurvePlot }) {
  const { x, y } = plot;
  const [x1, y1, x2, y2] = curveControlPoints(curve);
  const [left, right, bottom, top] = [x(0), x(1), y(0), y(1)];
  // Vertical guides at the start, the middle and the end of the segment.
  const columns = [left, x(0.5), right].map((column) => `M${column} ${plot.top}V${plot.bottom}`).join('');
  const isStep = curve.easing === 'hold';
  // The path has already moved to the first key, so only both control points and the second key
  // follow. A "hold" goes level to the right instead and jumps up at the end.
  const bend = `C${x(x1)} ${y(y1)} ${x(x2)} ${y(y2)} ${right} ${top}`;
  return (
    <svg aria-hidden="true">
      <path className={styles.guides} d={`M${left} ${top}H${right}M${left} ${bottom}H${right}${columns}`} />
      <path className={styles.straight} d={`M${left} ${bottom}L${right} ${top}`} />
      {!isStep && (
        <path
          className={styles.tangents}
          d={`M${left} ${bottom}L${x(x1)} ${y(y1)}M${right} ${top}L${x(x2)} ${y(y2)}`}
        />
      )}
      <path className={styles.curve} d={`M${left} ${bottom}${isStep ? `H${right}V${top}` : bend}`} />
      <circle className={styles.end} cx={left} cy={bottom} r="3" />
      <circle className={styles.end} cx={right} cy={top} r="3" />
    </svg>
  );
}
