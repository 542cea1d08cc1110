import { type ReactNode, useId } from 'react';
import { classNames } from '#platform/ui';
import styles from './MenuPart.module.css';

interface MenuPartProps {
  title?: string;
  /** Under a finger, which needs high rows, its items stand side by side as icons. */
  isBrief?: boolean;
  children: ReactNode;
}

/** Items of a menu that belong together, under their name if they have one. */
export function MenuPart({ title, isBrief = false, children }: MenuPartProps) {
  const id = useId();
  return (
    // biome-ignore lint/a11y/useSemanticElements: a menu has no fieldsets
    <div role="group" aria-labelledby={title && id} className={classNames(styles.part, isBrief && styles.brief)}>
      {title && (
        <small id={id} className={styles.title}>
          {title}
        </small>
      )}
      {children}
    </div>
  );
}
