/*
 * Shows where a member is working and offers what can be done about them. Following and jumping
 * are there for everybody but oneself and need the member to be present; changing or removing
 * access is there for the owner alone and never for the owner's own card. The buttons only send
 * actions, and the card changes when the panel's state does.
 */
import { useStore } from 'zustand';
import type { CollaborationRoom } from '#collaboration/session';
import { translate } from '#platform';
import { Button, SelectField } from '#platform/ui';
import { formatTickTime } from '../formatTickTime';
import type { GuestRole } from '../panel/CollaborationRecords';
import { usePanel } from '../panel/usePanel';
import { usePanelControls } from '../panel/usePanelControls';
import { collaborationRoleLabels } from './collaborationLabels';
import type { Participant } from './listParticipants';
import styles from './PeopleTab.module.css';

interface MemberCardProps {
  member: CollaborationRoom['members'][number];
  isOwn: boolean;
  /**
   * Undefined while the member isn't present, which hides the place and disables following and
   * jumping.
   */
  participant: Participant | undefined;
}

export function MemberCard({ member: { user, role }, isOwn, participant }: MemberCardProps) {
  // Looks at all listed invitations, since they belong to the project and not to one member.
  const { ownRole, isFollowed, hasEditorLinks } = usePanel(({ snapshot, invites }) => ({
    ownRole: snapshot.room.role,
    isFollowed: snapshot.following === user.id,
    hasEditorLinks: invites.some((invite) => invite.role === 'editor'),
  }));
  // `isDisabled` also covers a server out of reach. Following and jumping check only `busy`, so
  // they stay available then, unlike changes of access.
  const { run, busy, isDisabled, confirm } = usePanelControls();
  const ownFps = useStore(usePanel().context, ({ fps }) => fps);
  const { id: userId } = user;
  // Making somebody a viewer asks for confirmation while an editor invitation is listed; every
  // other change runs at once.
  const changeRole = (chosen: GuestRole) =>
    (chosen === 'viewer' && hasEditorLinks ? confirm : run)({ type: 'member.role', userId, role: chosen });
  return (
    <div className={styles.card}>
      {participant && <p className={styles.place}>{placeOf(participant, ownFps)}</p>}
      {!isOwn && (
        <div className={styles.actions}>
          <Button
            disabled={!participant || busy}
            onClick={() => run(isFollowed ? { type: 'follow.stop' } : { type: 'follow.start', userId })}
          >
            {translate(isFollowed ? 'Прекратить следование' : 'Следовать за участником')}
          </Button>
          <Button disabled={!participant || busy} onClick={() => run({ type: 'view.jump', userId })}>
            {translate('К позиции участника')}
          </Button>
          <Button disabled={!participant?.selectedLayerId || busy} onClick={() => run({ type: 'view.layer', userId })}>
            {translate('Показать выбранный слой')}
          </Button>
        </div>
      )}
      {ownRole === 'owner' && role !== 'owner' && (
        <div className={styles.actions}>
          <SelectField
            label={translate('Доступ')}
            options={guestRoles()}
            value={role}
            disabled={isDisabled}
            onChange={changeRole}
          />
          <Button kind="danger" disabled={isDisabled} onClick={() => confirm({ type: 'member.remove', userId })}>
            {translate('Отозвать доступ')}
          </Button>
        </div>
      )}
    </div>
  );
}

/**
 * A function rather than a constant, so that the names are translated at each call.
 */
export const guestRoles = (): { id: GuestRole; name: string }[] =>
  (['editor', 'viewer'] as const).map((id) => ({ id, name: translate(collaborationRoleLabels[id]) }));

/** The frames of a composition that is gone are told as those of the user's own. */
function placeOf({ compositionName, frame, fps, layerName }: Participant, ownFps: number): string {
  // Missing parts are filtered out before joining: without a selected layer the line ends after
  // the time, with no separator left over.
  return [compositionName ?? translate('Композиция'), formatTickTime(frame, fps ?? ownFps), layerName]
    .filter(Boolean)
    .join(' · ');
}
