import type { ReactNode } from 'react';
import { translate } from '#platform';
import { Button } from '#platform/ui';
import styles from './ListNotice.module.css';

interface ListNoticeProps {
  text: string;
  /** What the user can do about it. */
  action: string;
  onAct(): void;
  /** A button for what else helps. */
  children?: ReactNode;
}

/** Above a list, for as long as what it says is so. */
export function ListNotice({ text, action, onAct, children }: ListNoticeProps) {
  return (
    <div className={styles.notice}>
      <p>{translate(text)}</p>
      <div className={styles.actions}>
        {children}
        <Button onClick={onAct}>{translate(action)}</Button>
      </div>
    </div>
  );
}
