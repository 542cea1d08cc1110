import { useState } from 'react';
import type { FollowPolicy } from '#collaboration/session';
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
  const { snapshot, role, isArchived, members, policy } = usePanel(({ snapshot }) => ({
    snapshot,
    isArchived: snapshot.room.archived === true,
    role: snapshot.room.role,
    members: snapshot.room.members,
    policy: snapshot.followPolicy,
  }));
  const { run, busy, isDisabled, confirm } = usePanelControls();
  const [openId, setOpenId] = useState<string | null>(null);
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
        <Button
          kind="danger"
          disabled={isDisabled}
          onClick={() => confirm({ type: role === 'owner' ? 'project.archive' : 'project.leave' })}
        >
          {translate(
            role === 'owner' ? 'Архивировать проект' : isArchived ? 'Удалить проект навсегда' : 'Покинуть проект',
          )}
        </Button>
      </div>
    </>
  );
}

const policies: readonly { id: FollowPolicy; name: string }[] = [
  { id: 'stop', name: 'Прекратить следование' },
  { id: 'pause', name: 'Приостановить следование' },
];
