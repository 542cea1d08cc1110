import { SpinnerIcon } from '@phosphor-icons/react/dist/csr/Spinner';
import styles from './Spinner.module.css';

/** Shows that something is under way. */
export function Spinner() {
  return <SpinnerIcon className={styles.spinner} size={18} aria-hidden="true" />;
}
