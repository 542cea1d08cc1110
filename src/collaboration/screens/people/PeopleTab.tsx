/*
 * Lists the room's members, joins each with their open window if there is one, and offers the
 * actions that concern the whole project. Everything shown comes from the panel's snapshot; the
 * tab itself keeps only which entry is open. Actions go out through `run`, or through `confirm`
 * for the one that ends the user's part in the project, and owners also get the invitations.
 */
import { useState } from 'react';
import type { FollowPolicy, RoomMembership } from '#collaboration/session';
import { translate } from '#platform';
import { Button, SelectField } from '#platform/ui';
import { usePanel } from '../panel/usePanel';
import { usePanelControls } from '../panel/usePanelControls';
import { Invitations } from './Invitations';
import { listParticipants } from './listParticipants';
import { MemberEntry } from './MemberEntry';
import styles from './PeopleTab.module.css';

/** Who takes part, how others come in, and what becomes of the whole project. */
export function PeopleTab() {
  const { userId } = usePanel().session;
  const { snapshot, role, ending, members, policy } = usePanel(({ snapshot }) => ({
    snapshot,
    ending: endingOf(snapshot.room),
    role: snapshot.room.role,
    members: snapshot.room.members,
    policy: snapshot.followPolicy,
  }));
  const { run, busy, isDisabled, confirm } = usePanelControls();
  // Holding a single id keeps at most one entry open: opening another closes the first, and
  // clicking the open one sets null.
  const [openId, setOpenId] = useState<string | null>(null);
  // One user may have several windows here. The `find` below takes the first with their id, as
  // `jump` in the people actions does, so both speak of the same window.
  const participants = listParticipants(snapshot);
  return (
    <>
      <div className={styles.members}>
        {members.map((member) => {
          const { id } = member.user;
          return (
            <MemberEntry
              key={id}
              member={member}
              isOwn={id === userId}
              participant={participants.find((each) => each.userId === id)}
              isOpen={id === openId}
              onToggle={() => setOpenId(id === openId ? null : id)}
            />
          );
        })}
      </div>
      {role === 'owner' && <Invitations />}
      <SelectField
        label={translate('При ручном управлении во время следования')}
        options={policies.map(({ id, name }) => ({ id, name: translate(name) }))}
        value={policy}
        disabled={busy}
        onChange={(chosen) => run({ type: 'follow.policy', policy: chosen })}
      />
      <div className={styles.actions}>
        <Button disabled={busy} onClick={() => run({ type: 'project.localCopy' })}>
          {translate('Сохранить локальную копию')}
        </Button>
        {role !== 'viewer' && (
          <Button disabled={isDisabled} onClick={() => run({ type: 'project.duplicate' })}>
            {translate('Дублировать совместный проект')}
          </Button>
        )}
        <Button kind="danger" disabled={isDisabled} onClick={() => confirm({ type: ending })}>
          {translate(endings[ending])}
        </Button>
      </div>
    </>
  );
}

/**
 * The keys are action types as well as keys of the labels: `ending` is both looked up here and
 * sent as the action's `type`, so a new ending needs an action of the same name.
 */
const endings = {
  'project.archive': 'Архивировать проект',
  'project.leave': 'Покинуть проект',
  'project.delete': 'Удалить проект навсегда',
} as const;

/** How this user can be rid of the project. Only its owner gets into an archived one. */
function endingOf({ role, archived }: RoomMembership): keyof typeof endings {
  // This has to come before the role: an archived project gives "project.delete" even if the role
  // reads "viewer", where the next line would offer leaving.
  if (archived) return 'project.delete';
  return role === 'owner' ? 'project.archive' : 'project.leave';
}

const policies: readonly { id: FollowPolicy; name: string }[] = [
  { id: 'stop', name: 'Прекратить следование' },
  { id: 'pause', name: 'Приостановить следование' },
];
