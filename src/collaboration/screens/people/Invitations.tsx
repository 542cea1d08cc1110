/*
 * Creates invitations for a chosen role and lists the existing ones, each with a button to revoke
 * it. The list comes from the panel's state and changes only through the actions sent with `run`;
 * the chosen role and the last copied link live here and are lost when the component goes.
 */
import { useState } from 'react';
import { shortDate, translate } from '#platform';
import { Button, SelectField } from '#platform/ui';
import type { GuestRole } from '../panel/CollaborationRecords';
import { usePanel } from '../panel/usePanel';
import { usePanelControls } from '../panel/usePanelControls';
import { collaborationRoleLabels } from './collaborationLabels';
import { InvitationLink } from './InvitationLink';
import { guestRoles } from './MemberCard';
import styles from './PeopleTab.module.css';

/** The links that bring others into the project. */
export function Invitations() {
  const invites = usePanel((state) => state.invites);
  const { run, isDisabled } = usePanelControls();
  // Starts with the role of the first invitation that has a link, so that this link is visible at
  // once. It is read only on mounting: invitations that arrive later don't change the choice. With
  // `viewer` chosen, an editor's invitation keeps its row but hides its link.
  const [chosenRole, setChosenRole] = useState<GuestRole>(() => invites.find(({ url }) => url)?.role ?? 'editor');
  // One id for the whole list: copying a second link moves the check mark, and a failed copy
  // clears it.
  const [copiedId, setCopiedId] = useState<string | null>(null);

  return (
    <section className={styles.invitations}>
      <h3>{translate('Пригласить по ссылке')}</h3>
      <p>{translate('Ссылка даёт доступ после входа. Её можно отозвать в любой момент.')}</p>
      <div className={styles.actions}>
        <SelectField
          label={translate('Доступ по приглашению')}
          options={guestRoles()}
          value={chosenRole}
          disabled={isDisabled}
          onChange={(chosen) => setChosenRole(chosen)}
        />
        <Button kind="main" disabled={isDisabled} onClick={() => run({ type: 'invite.create', role: chosenRole })}>
          {translate('Создать ссылку')}
        </Button>
      </div>
      {invites.map(({ id, role, expiresAt, url }) => (
        <div key={id} className={styles.invitation}>
          <p>
            {translate(collaborationRoleLabels[role])} · {translate('До {date}', { date: shortDate(expiresAt) })}
          </p>
          <Button kind="quiet" disabled={isDisabled} onClick={() => run({ type: 'invite.revoke', id })}>
            {translate('Отозвать приглашение')}
          </Button>
          {/* Whoever copies a link takes it for what the choice above says. */}
          {url && role === chosenRole && (
            <InvitationLink
              url={url}
              isCopied={id === copiedId}
              onCopy={(hasWorked) => setCopiedId(hasWorked ? id : null)}
            />
          )}
        </div>
      ))}
    </section>
  );
}
