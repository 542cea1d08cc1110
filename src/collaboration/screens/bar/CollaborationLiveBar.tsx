/*
 * Draws the bar of a shared project from a few fields picked out of the panel's snapshot: the
 * connection, the participants, the count of unconfirmed changes and the follow controls. The bar
 * has no state of its own. Its buttons either open the people tab or run a follow action on the
 * panel.
 */
import { PlayIcon } from '@phosphor-icons/react/dist/csr/Play';
import { UserPlusIcon } from '@phosphor-icons/react/dist/csr/UserPlus';
import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { translate } from '#platform';
import { Button, IconButton } from '#platform/ui';
import type { CollaborationPanelAction } from '../panel/CollaborationPanelAction';
import { usePanel } from '../panel/usePanel';
import { connectionLabel } from '../people/collaborationLabels';
import { ParticipantAvatar } from '../people/ParticipantAvatar';
import { participantName } from '../people/participantName';
import styles from './CollaborationLiveBar.module.css';

/**
 * Also the number from which the "+N" badge counts, so the avatars and the badge together account
 * for every connection.
 */
const mostAvatars = 4;

/** Shows at every moment who is there and whether the server has everything. */
export function CollaborationLiveBar() {
  const panel = usePanel();
  // The reason is filled only when there is no room. It then takes the place of the connection in
  // the tooltip and turns data-status into "waiting", whatever the status says.
  const { status, label, reason, pending, participants, following, isPaused } = usePanel(({ snapshot }) => ({
    status: snapshot.status,
    label: connectionLabel(snapshot),
    reason: snapshot.isWithoutRoom ? snapshot.error : '',
    pending: snapshot.pending,
    participants: snapshot.participants,
    following: snapshot.following,
    isPaused: snapshot.followPaused,
  }));
  const openPeople = () => panel.open('people');
  /** A participant who has just gone can't be followed, which the bar shows by itself. */
  const run = (action: CollaborationPanelAction) => panel.run(action).catch(() => {});
  const connection = translate(label);
  // Six participants give four avatars and "+2"; three give -1, and the badge stays away.
  const others = participants.length - mostAvatars;
  const waiting = translate('Ожидают подтверждения сервера: {count}', { count: pending });
  // Pausing leaves following set, so a paused follower gets two buttons: one starts again with the
  // same user id, the other stops. The stop button then reads as paused, while its aria-label goes
  // on naming what a click does.
  return (
    <aside aria-label={translate('Совместный проект')} className={styles.bar} data-status={reason ? 'waiting' : status}>
      <button
        type="button"
        className={styles.live}
        data-tooltip={reason ? translate(reason) : connection}
        onClick={openPeople}
      >
        <span className={styles.dot} />
        Live
        <small>{connection}</small>
      </button>
      <div className={styles.people}>
        {participants.slice(0, mostAvatars).map(({ connectionId, user, color }) => {
          // One person may be connected from several windows and then has an avatar for each,
          // which is why the key is the connection's id and not the user's.
          const name = participantName(user);
          return (
            <button
              key={connectionId}
              type="button"
              className={styles.person}
              data-tooltip={name}
              aria-label={translate('Участник: {name}', { name })}
              onClick={openPeople}
            >
              <ParticipantAvatar name={name} url={user.avatarUrl} color={color} />
            </button>
          );
        })}
        {others > 0 && <span className={styles.others}>+{others}</span>}
      </div>
      {pending > 0 && (
        <span className={styles.pending} data-tooltip={waiting} role="img" aria-label={waiting}>
          {pending}
        </span>
      )}
      <IconButton label={translate('Поделиться проектом')} onClick={openPeople}>
        <UserPlusIcon />
      </IconButton>
      {following && isPaused && (
        <Button
          kind="quiet"
          icon={<PlayIcon weight="fill" />}
          aria-label={translate('Возобновить следование')}
          onClick={() => run({ type: 'follow.start', userId: following })}
        >
          <span className={styles.words}>{translate('Возобновить следование')}</span>
        </Button>
      )}
      {following && (
        <Button
          kind="quiet"
          icon={<XIcon />}
          aria-label={translate('Прекратить следование')}
          onClick={() => run({ type: 'follow.stop' })}
        >
          <span className={styles.words}>
            {translate(isPaused ? 'Следование приостановлено' : 'Прекратить следование')}
          </span>
        </Button>
      )}
    </aside>
  );
}
