/*
 * Draws the time span of a layer as a button, placed and sized from seconds by pixelsPerSecond. It
 * handles no presses itself: callers pass handlers, labels and data attributes, which are spread
 * onto the button. The end handles carry data-part, from which LayerLine tells an end from the
 * whole.
 */
import type { ComponentProps } from 'react';
import { classNames } from '#platform/ui';
import styles from './LayerBar.module.css';
import type { LayerLook } from './LayerLook';
import { colorOnPanel } from './layerColor';

interface LayerBarProps extends ComponentProps<'button'> {
  layer: LayerLook;
  pixelsPerSecond: number;
  isSelected: boolean;
  /** Whether its ends can be dragged. */
  isMovable?: boolean;
}

/** When a layer shows, in its own colour. */
export function LayerBar({ layer, pixelsPerSecond, isSelected, isMovable, className, ...rest }: LayerBarProps) {
  // At 100 pixels a second a layer from 1 to 1.05 s starts at 100 and would be 5 wide; the minimum
  // of 10 keeps it reachable. As the rest is spread last, a style passed in would replace this
  // position.
  return (
    <button
      type="button"
      className={classNames(styles.bar, isSelected && styles.selected, !layer.visible && styles.hidden, className)}
      style={{
        left: layer.inPoint * pixelsPerSecond,
        width: Math.max(10, (layer.outPoint - layer.inPoint) * pixelsPerSecond),
        ['--color' as string]: colorOnPanel(layer.color),
      }}
      {...rest}
    >
      {isMovable && (
        <>
          <span className={styles.end} data-part="in" />
          <span className={styles.end} data-part="out" />
        </>
      )}
    </button>
  );
}
