/*
 * Shows one template in a dialog with its author, description and format, a way to report it and a
 * button to use it. It works on the same feed as the cards, so closing and using go through the
 * feed and not through state of its own.
 */
import { CopySimpleIcon } from '@phosphor-icons/react/dist/csr/CopySimple';
import { useStore } from 'zustand';
import type { FeedWork } from '#cloud';
import { type AccountUser, translate } from '#platform';
import { Button, DialogActions, ModalDialog } from '#platform/ui';
import { AuthorLine } from '../creators/AuthorLine';
import { ReportDialog } from '../rules/ReportDialog';
import type { Feed } from './createFeed';
import styles from './FeedDetails.module.css';

interface FeedDetailsProps {
  feed: Feed;
  item: FeedWork;
  user: AccountUser | null;
  notify(text: string): void;
}

/** All about one template. */
export function FeedDetails({ feed, item, user, notify }: FeedDetailsProps) {
  const { id, title, description, author, width, height, fps, duration } = item;
  // The same entry that the card reads. A copy begun on the card shows as busy here too, and a
  // running save also disables the button.
  const busy = useStore(feed.store, (state) => state.busy.get(id));
  // Authors aren't offered to report their own work. With nobody signed in `user?.id` is
  // undefined, which equals no author's id, so the report is offered and `signedIn` tells the
  // dialog about it.
  return (
    <ModalDialog title={title} onClose={feed.closeDetails}>
      <AuthorLine user={author} />
      <p className={styles.description}>{description || translate('Редактируемый шаблон для вашей анимации.')}</p>
      <p>{`${width} × ${height} · ${fps} fps · ${duration} ${translate('сек')}`}</p>
      {author.id !== user?.id && (
        <ReportDialog
          kind="work"
          id={id}
          authorId={author.id}
          signedIn={user !== null}
          notify={notify}
          onChange={feed.closeDetails}
        />
      )}
      <DialogActions>
        <Button
          kind="main"
          icon={<CopySimpleIcon weight="bold" />}
          busy={busy === 'use'}
          disabled={busy !== undefined}
          onClick={() => feed.use(item)}
        >
          {translate('Использовать шаблон')}
        </Button>
      </DialogActions>
    </ModalDialog>
  );
}
