import { translate } from '#platform';
import { Button } from '#platform/ui';
import { useStudio } from '../studio/useStudio';
import styles from './GuestWork.module.css';

/** Above a list: what somebody made here before they signed in can come along. */
export function GuestWork({ text }: { text: string }) {
  const { library } = useStudio();
  return (
    <div className={styles.guestWork}>
      <p>{translate(text)}</p>
      <Button onClick={library.takeGuestWork}>{translate('Перенести в аккаунт')}</Button>
    </div>
  );
}
