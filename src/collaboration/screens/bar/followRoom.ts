import type { CollaborationSnapshot } from '#collaboration/session';
import { translate } from '#platform';
import type { PanelSession } from '../panel/PanelServices';
import { connectionLabel, isConnected } from '../people/collaborationLabels';
import { participantName } from '../people/participantName';

/** Tells from now on who comes and goes, and when the connection is lost or back. What is being saved would be told all the time. */
export function followRoom(session: PanelSession, tell: (text: string) => void): () => void {
  /** The others by their ids, as they were told last; absent while nobody knows. */
  let present: ReadonlyMap<string, string> | undefined;
  let isLost = false;

  function compare(): void {
    const snapshot = session.getSnapshot();
    if (isConnected(snapshot.status)) {
      const before = present;
      present = othersIn(snapshot, session.userId);
      if (isLost) tell(translate('Соединение восстановлено'));
      else if (before) tellOfPeople(before, present);
      isLost = false;
    } else if (present && snapshot.status !== 'conflict') {
      present = undefined;
      isLost = true;
      tell(translate(connectionLabel(snapshot)));
    }
  }

  function tellOfPeople(before: ReadonlyMap<string, string>, now: ReadonlyMap<string, string>): void {
    const [come, gone] = [namesBeside(now, before), namesBeside(before, now)];
    const news = [
      come && translate('В сети: {names}', { names: come }),
      gone && translate('Не в сети: {names}', { names: gone }),
    ];
    if (come || gone) tell(news.filter(Boolean).join('. '));
  }

  compare();
  return session.subscribe(compare);
}

/** Somebody with several windows is one. */
const othersIn = ({ participants }: CollaborationSnapshot, ownId: string) =>
  new Map(participants.flatMap(({ user }) => (user.id === ownId ? [] : [[user.id, participantName(user)]])));

const namesBeside = (people: ReadonlyMap<string, string>, others: ReadonlyMap<string, string>) =>
  [...people].flatMap(([id, name]) => (others.has(id) ? [] : name)).join(', ');
