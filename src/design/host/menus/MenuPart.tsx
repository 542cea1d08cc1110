import { type ReactNode, useId } from 'react';
import styles from './MenuPart.module.css';

/** Items of a menu that belong together, under their name if they have one. */
export function MenuPart({ title, children }: { title?: string; children: ReactNode }) {
  const id = useId();
  return (
    // biome-ignore lint/a11y/useSemanticElements: a menu has no fieldsets
    <div role="group" aria-labelledby={title && id} className={styles.part}>
      {title && (
        <small id={id} className={styles.title}>
          {title}
        </small>
      )}
      {children}
    </div>
  );
}
