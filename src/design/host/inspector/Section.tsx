import { CaretRightIcon } from '@phosphor-icons/react/dist/csr/CaretRight';
import type { ReactNode } from 'react';
import styles from './Section.module.css';
import { useOpenPart } from './useOpenPart';

interface SectionProps {
  title: string;
  count?: number;
  /** Stand at the right of the title. */
  actions?: ReactNode;
  children?: ReactNode;
}

/** A part of the panel that is always open. */
export function Section({ title, count, actions, children }: SectionProps) {
  return (
    <section aria-label={title} className={styles.section}>
      <header>
        <h3>
          {title}
          {count !== undefined && <span>{count}</span>}
        </h3>
        {actions}
      </header>
      {children}
    </section>
  );
}

/** A part that people open when they need it; until then nothing of it is made. */
export function FoldedSection({ title, children }: Pick<SectionProps, 'title'> & { children(): ReactNode }) {
  const [isOpen, toggle] = useOpenPart(title);
  return (
    <section aria-label={title} className={styles.section}>
      <button type="button" aria-expanded={isOpen} className={styles.fold} onClick={toggle}>
        <CaretRightIcon size={12} />
        {title}
      </button>
      {isOpen && children()}
    </section>
  );
}
