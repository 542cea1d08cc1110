/*
 * Shows a published work in a dialog with its playable preview, its author and the actions open to
 * the user. Saving, forking and withdrawing go to the studio's community object, while pausing and
 * the withdrawal question are local state. Withdrawing takes two steps: WithdrawButton opens a
 * question, and its confirmation does the work. Reporting comes from the extensionScreens room and
 * is offered for other people's works alone.
 */
import { BookmarkSimpleIcon } from '@phosphor-icons/react/dist/csr/BookmarkSimple';
import { CopySimpleIcon } from '@phosphor-icons/react/dist/csr/CopySimple';
import { EyeSlashIcon } from '@phosphor-icons/react/dist/csr/EyeSlash';
import { useState } from 'react';
import { PlayablePreview } from '#animation/document/ui';
import type { CommunityWork } from '#cloud';
import { translate, translateCount } from '#platform';
import { Button, DeletionDialog, DialogActions, isReducedMotion, ModalDialog } from '#platform/ui';
import { useStudio } from '../../studio/useStudio';
import { RoomPart } from '../RoomPart';
import { Author } from '../works/Author';
import styles from './WorkDetail.module.css';

/** One published animation in full, and what the user can do with it. */
export function WorkDetail({ about: work }: { about: CommunityWork }) {
  const { pages, community } = useStudio();
  const user = useStudio((state) => state.account.user);
  // One flag for the whole studio, not one for each work: while a fork is under way, the button is
  // busy in whichever work's dialog is open.
  const isForking = useStudio((state) => state.isForking);
  // React calls isReducedMotion once, on mounting, so a user who prefers less motion starts with a
  // still picture. After that the toggle alone decides.
  const [isPaused, setPaused] = useState(isReducedMotion);
  // For a guest the right side is undefined, so no work counts as own. A user with mayWithdraw on
  // somebody else's work gets both the withdrawal and the report.
  const isOwn = work.author.id === user?.id;
  return (
    <ModalDialog wide title={work.title} onClose={() => pages.closeOverlay('workDetail')}>
      <div className={styles.work}>
        <PlayablePreview project={work.project} plays={!isPaused} onToggle={() => setPaused(!isPaused)} />
        <div className={styles.texts}>
          <p className={styles.author}>
            <Author user={work.author} />
            <span>{translateCount(work.saves, 'saves')}</span>
          </p>
          {work.description && <p className={styles.description}>{work.description}</p>}
          <div className={styles.actions}>
            {(isOwn || work.mayWithdraw) && <WithdrawButton work={work} />}
            {!isOwn && (
              <RoomPart room="extensionScreens">
                {({ ReportDialog }) => (
                  <ReportDialog
                    kind="work"
                    id={work.id}
                    authorId={work.author.id}
                    signedIn={user !== null}
                    notify={pages.notify}
                    onChange={community.workReported}
                  />
                )}
              </RoomPart>
            )}
          </div>
        </div>
      </div>
      <DialogActions>
        <Button
          icon={<BookmarkSimpleIcon weight={work.saved ? 'fill' : 'regular'} />}
          onClick={() => community.toggleWorkSaved(work)}
        >
          {translate(work.saved ? 'Сохранено' : 'Сохранить')}
        </Button>
        <Button
          kind="main"
          icon={<CopySimpleIcon weight="bold" />}
          busy={isForking}
          onClick={() => community.forkWork(work)}
        >
          {translate('Создать свою версию')}
        </Button>
      </DialogActions>
    </ModalDialog>
  );
}

/**
 * Keeps the question apart from its progress: isAsking mounts the dialog, isWithdrawing marks it
 * busy. Cancelling changes isAsking alone and leaves the work as it is.
 */
function WithdrawButton({ work }: { work: CommunityWork }) {
  const { community } = useStudio();
  const [isWithdrawing, setWithdrawing] = useState(false);
  const [isAsking, setAsking] = useState(false);
  // Marks the dialog busy before the call and closes it after the call has settled, so the
  // question stays in sight while the withdrawal runs.
  async function withdraw(): Promise<void> {
    setWithdrawing(true);
    await community.withdrawWork(work);
    setWithdrawing(false);
    setAsking(false);
  }
  return (
    <>
      <Button kind="danger" icon={<EyeSlashIcon />} onClick={() => setAsking(true)}>
        {translate('Снять публикацию')}
      </Button>
      {isAsking && (
        <DeletionDialog
          title={translate('Снять публикацию')}
          action={translate('Снять публикацию')}
          busy={isWithdrawing}
          onDelete={withdraw}
          onClose={() => setAsking(false)}
        >
          <p>
            {translate('Убрать «{title}» из комьюнити? Версии, которые из неё уже сделали, останутся.', {
              title: work.title,
            })}
          </p>
        </DeletionDialog>
      )}
    </>
  );
}
