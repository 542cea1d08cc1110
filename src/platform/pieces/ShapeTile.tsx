import type { ComponentProps, ReactNode } from 'react';
import styles from './ShapeTile.module.css';

interface ShapeTileProps extends ComponentProps<'button'> {
  picture: ReactNode;
  /** Its name. */
  children: string;
}

/** A shape to put on the canvas, among others in a `ShapeGrid`. */
export function ShapeTile({ picture, children, ...rest }: ShapeTileProps) {
  return (
    <button type="button" className={styles.tile} {...rest}>
      <span className={styles.picture}>{picture}</span>
      <span className={styles.name}>{children}</span>
    </button>
  );
}

export function ShapeGrid({ label, children }: { label: string; children: ReactNode }) {
  return (
    <fieldset className={styles.grid} aria-label={label}>
      {children}
    </fieldset>
  );
}
