import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { translate } from '../texts/translate';
import styles from './NoticeLine.module.css';

/** Says what happened, above the lower bar. It stays in the page without a text, too: screen readers tell only what changes in a place that they know. */
export function NoticeLine({ text, onClose }: { text: string; onClose(): void }) {
  return (
    <div data-above-dialogs {...(text && { className: styles.notice })}>
      <span role="status">{text}</span>
      {text && (
        <button type="button" className={styles.close} aria-label={translate('Скрыть сообщение')} onClick={onClose}>
          <XIcon size={14} weight="bold" />
        </button>
      )}
    </div>
  );
}
