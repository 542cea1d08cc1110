import type { ReactNode, Ref } from 'react';
import { classNames } from '#platform/ui';
import styles from './PackageCard.module.css';

interface PackageCardProps {
  /** What the package holds, drawn across the card. */
  picture?: ReactNode;
  icon: ReactNode;
  name: string;
  /** Who made it, and its version. */
  maker: string;
  description: string;
  /** For whom it is. */
  age?: string;
  /** Shows all about it. */
  onOpen?: () => void;
  /** What opening does, for those who hear the page, where it is something else. */
  opening?: string;
  /** It stands in a dialog, which is frame enough. */
  isPlain?: boolean;
  /** A link leads to this card. */
  isFocused?: boolean;
  /** What can be done with it. */
  children: ReactNode;
  ref?: Ref<HTMLElement>;
}

/** A plugin or an add-on among others. */
export function PackageCard({
  picture,
  icon,
  name,
  maker,
  description,
  age,
  onOpen,
  opening,
  isPlain = false,
  isFocused = false,
  children,
  ref,
}: PackageCardProps) {
  return (
    <article
      ref={ref}
      aria-label={name}
      className={classNames(styles.card, isPlain && styles.plain)}
      {...(isFocused && { tabIndex: -1, 'data-plugin-focused': '' })}
    >
      <div className={styles.about}>
        {picture}
        <div className={styles.texts}>
          <span className={styles.icon}>{icon}</span>
          <b>
            {onOpen ? (
              <button
                type="button"
                className={styles.open}
                {...(opening && { 'aria-label': `${opening}: ${name}` })}
                onClick={onOpen}
              >
                {name}
              </button>
            ) : (
              name
            )}
          </b>
          <small>{maker}</small>
          <span className={classNames(styles.description, onOpen && styles.short)}>{description}</span>
          {age && <small className={styles.age}>{age}</small>}
        </div>
      </div>
      <div className={styles.actions}>{children}</div>
    </article>
  );
}
