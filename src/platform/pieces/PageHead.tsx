import type { ReactNode } from 'react';
import styles from './PageHead.module.css';
import { PageTitle } from './PageTitle';

interface PageHeadProps {
  title: string;
  /** It is the page's first heading: no title stands in the bar above. */
  isFirst?: boolean;
  children?: ReactNode;
}

/** A heading on a page, with what the page offers beside it. */
export function PageHead({ title, isFirst = false, children }: PageHeadProps) {
  return (
    <div className={styles.head}>
      {isFirst ? <PageTitle>{title}</PageTitle> : <h2>{title}</h2>}
      {children}
    </div>
  );
}
