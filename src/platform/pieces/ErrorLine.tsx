import { WarningCircleIcon } from '@phosphor-icons/react/dist/csr/WarningCircle';
import styles from './ProgressBar.module.css';

/** What went wrong, beside its cause. */
export function ErrorLine({ text }: { text: string }) {
  return (
    <p role="alert" className={styles.error}>
      <WarningCircleIcon size={16} weight="fill" />
      {text}
    </p>
  );
}
