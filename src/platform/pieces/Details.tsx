/*
 * Leaves opening, closing and the keyboard to the browser's own details element, so no state is
 * kept here; the caret and the title form the summary, which stays visible when closed.
 */
import { CaretRightIcon } from '@phosphor-icons/react/dist/csr/CaretRight';
import type { ReactNode } from 'react';
import { classNames } from './classNames';
import styles from './Details.module.css';

interface DetailsProps {
  title: string;
  className?: string | undefined;
  children: ReactNode;
}

/** What only some people look for. It opens below its title. */
export function Details({ title, className, children }: DetailsProps) {
  return (
    <details className={classNames(styles.details, className)}>
      <summary>
        <CaretRightIcon size={12} />
        {title}
      </summary>
      {children}
    </details>
  );
}
