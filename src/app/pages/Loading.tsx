import { Spinner } from '#platform/ui';
import styles from './Loading.module.css';

/** Keeps a place while its content is on the way. The spinner turns up only when that takes a while; `text` says what may take long. */
export function Loading({ text }: { text?: string }) {
  return (
    <div className={styles.loading} role={text && 'status'}>
      <Spinner />
      {text}
    </div>
  );
}
