/*
 * Draws one scene as SVG in the fixed units of a 420 by 320 view box. It takes no props and keeps
 * no state, so classes from the style module are the hooks for its looks and motion. The picture
 * is decoration, and aria-hidden keeps it from screen readers.
 */
import styles from './WelcomeArt.module.css';

/** A switch is pressed, and a shape sets off along its curve from key to key. */
export function WelcomeArt() {
  // The coordinates depend on each other. A diamond starts 9 above its centre, so 219 centres it
  // on the line at y 228, and the curve runs from x 110 to x 310, the first and last key.
  return (
    <svg viewBox="0 0 420 320" className={styles.art} aria-hidden="true">
      <rect className={styles.card} x="44" y="30" width="332" height="240" rx="28" />
      {[70, 84, 98].map((x) => (
        <circle key={x} className={styles.rest} cx={x} cy="55" r="3.5" />
      ))}
      <path className={styles.curve} d="M110 170C150 70 250 70 310 150" />
      <path className={styles.line} d="M84 228H336" />
      {[110, 210, 310].map((x) => (
        <path key={x} className={styles.key} d={`M${x} 219l9 9-9 9-9-9z`} />
      ))}
      <g className={styles.playhead}>
        <path d="M0 206v36" />
        <circle cy="206" r="5" />
      </g>

      <g className={styles.shape}>
        <rect x="-37" y="-37" width="74" height="74" rx="22" />
        <path d="M-19 9-7-9 7 9 19-9" />
      </g>

      <g transform="translate(366 78)">
        <circle className={styles.float} r="31" />
        <circle className={styles.ring} r="17" />
        <circle className={styles.dot} cy="-17" r="6" />
      </g>
      <g transform="translate(56 258)">
        <g className={styles.keyCard}>
          <rect className={styles.float} x="-34" y="-27" width="68" height="54" rx="16" />
          <path d="M0-11 11 0 0 11-11 0z" />
        </g>
      </g>
      <g transform="translate(306 274)">
        <rect className={styles.float} x="-42" y="-25" width="84" height="50" rx="25" />
        <rect className={styles.track} x="-27" y="-14" width="54" height="28" rx="14" />
        <circle className={styles.knob} cx="-13" r="10" />
        <path className={styles.pointer} d="M4 4 11 28l5-10 10-5z" />
      </g>
    </svg>
  );
}
