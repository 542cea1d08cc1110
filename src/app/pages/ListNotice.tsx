import { translate } from '#platform';
import { Button } from '#platform/ui';
import styles from './ListNotice.module.css';

interface ListNoticeProps {
  text: string;
  /** What the user can do about it. */
  action: string;
  onAct(): void;
}

/** Above a list, for as long as what it says is so. */
export function ListNotice({ text, action, onAct }: ListNoticeProps) {
  return (
    <div className={styles.notice}>
      <p>{translate(text)}</p>
      <Button onClick={onAct}>{translate(action)}</Button>
    </div>
  );
}
