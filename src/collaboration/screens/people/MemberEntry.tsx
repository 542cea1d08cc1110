/*
 * Renders one row of the member list: a button with avatar, name and a short note, and under it
 * the member's card while the row is open. The open state is held by the parent, so a click only
 * calls `onToggle`. Membership comes from `member` and presence from `participant`, which is
 * undefined for someone with no window open.
 */
import { CaretDownIcon } from '@phosphor-icons/react/dist/csr/CaretDown';
import { propertyLabel } from '#animation/timeline';
import type { CollaborationRoom } from '#collaboration/session';
import { translate } from '#platform';
import { collaborationRoleLabels } from './collaborationLabels';
import type { Participant } from './listParticipants';
import { MemberCard } from './MemberCard';
import { ParticipantAvatar } from './ParticipantAvatar';
import styles from './PeopleTab.module.css';
import { participantName } from './participantName';

interface MemberEntryProps {
  member: CollaborationRoom['members'][number];
  isOwn: boolean;
  /** The member's open window, if there is one. */
  participant: Participant | undefined;
  isOpen: boolean;
  onToggle(): void;
}

/** A member, with all that can be done about them below when it is open. */
export function MemberEntry({ member, isOwn, participant, isOpen, onToggle }: MemberEntryProps) {
  const { user, role } = member;
  const name = participantName(user);
  // The last part needs both a layer name and a property, else it is falsy and filtered out before
  // joining: "Владелец · В сети · Позиция X" becomes "Владелец · В сети".
  const note = [
    translate(collaborationRoleLabels[role]),
    translate(participant ? 'В сети' : 'Не в сети'),
    participant?.layerName && participant.property && propertyLabel(participant.property),
  ];
  // A closed entry passes undefined for `data-open`, because React would write false out as
  // "false" and a bare `[data-open]` selector would still match.
  return (
    <div className={styles.member} data-open={isOpen || undefined}>
      <button type="button" className={styles.entry} aria-expanded={isOpen} onClick={onToggle}>
        <ParticipantAvatar name={name} url={user.avatarUrl} color={participant?.color} />
        <span className={styles.name}>
          {name}
          {isOwn && ` · ${translate('Вы')}`}
          <small>{note.filter(Boolean).join(' · ')}</small>
        </span>
        <CaretDownIcon size={14} className={styles.caret} />
      </button>
      {isOpen && <MemberCard member={member} isOwn={isOwn} participant={participant} />}
    </div>
  );
}
