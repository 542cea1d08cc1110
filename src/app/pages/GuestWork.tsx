import { useStudio } from '../studio/useStudio';
import { ListNotice } from './ListNotice';

/** What somebody made here before they signed in can come along. */
export function GuestWork({ text }: { text: string }) {
  const { library } = useStudio();
  return <ListNotice text={text} action="Перенести в аккаунт" onAct={library.askForGuestWork} />;
}
