import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { useEffect, useRef } from 'react';
import { translate } from '../texts/translate';
import { classNames } from './classNames';
import styles from './NoticeLine.module.css';

interface NoticeLineProps {
  text: string;
  /** Another number makes it a new notice, whatever its text. */
  number?: number;
  onClose(): void;
}

/** Says what happened, above the lower bar or where a page puts it. It stays in the page without a text, too: screen readers tell only what changes in a place that they know. */
export function NoticeLine({ text, number = 0, onClose }: NoticeLineProps) {
  const line = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each notice is new once
  useEffect(() => {
    delete line.current?.dataset.earlier;
  }, [text, number]);
  return (
    <div
      ref={line}
      data-above-dialogs
      {...(text && { className: classNames(styles.notice, number % 2 === 1 && styles.again) })}
    >
      <span role="status">
        <span key={number}>{text}</span>
      </span>
      {text && (
        <button type="button" className={styles.close} aria-label={translate('Скрыть сообщение')} onClick={onClose}>
          <XIcon size={14} weight="bold" />
        </button>
      )}
    </div>
  );
}
