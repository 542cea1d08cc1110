import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { translate } from '../texts/translate';
import styles from './NoticeLine.module.css';

/** Says what happened, above the lower bar. */
export function NoticeLine({ text, onClose }: { text: string; onClose(): void }) {
  return (
    <div role="status" className={styles.notice}>
      {text}
      <button type="button" className={styles.close} aria-label={translate('Скрыть сообщение')} onClick={onClose}>
        <XIcon size={14} weight="bold" />
      </button>
    </div>
  );
}
