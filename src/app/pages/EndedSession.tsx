import { useStudio } from '../studio/useStudio';
import { ListNotice } from './ListNotice';

/** Tells why the list lacks the account's work, also those who closed the welcome that said so. */
export function EndedSession() {
  const { account } = useStudio();
  const reason = useStudio(({ endedSession }) => endedSession);
  return reason && <ListNotice text={reason} action="Войти в аккаунт" onAct={account.requireLogin} />;
}
