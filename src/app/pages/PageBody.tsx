import type { ComponentProps } from 'react';
import { classNames } from '#platform/ui';
import styles from './PageBody.module.css';

/** A page below its header: it scrolls, and leaves room for the bar at its end. */
export function PageBody({ className, ...rest }: ComponentProps<'main'>) {
  return <main data-page-body className={classNames('roomy', styles.body, className)} {...rest} />;
}
