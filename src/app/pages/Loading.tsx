import { Spinner } from '#platform/ui';
import styles from './Loading.module.css';

/** Keeps a place while its content is on the way. The spinner turns up only when that takes a while. */
export function Loading() {
  return (
    <div className={styles.loading}>
      <Spinner />
    </div>
  );
}
