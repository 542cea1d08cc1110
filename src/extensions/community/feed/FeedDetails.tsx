import { CopySimpleIcon } from '@phosphor-icons/react/dist/csr/CopySimple';
import { useStore } from 'zustand';
import { type AccountUser, type FeedWork, translate } from '#platform';
import { Button, ModalDialog } from '#platform/ui';
import { AuthorLine } from '../creators/AuthorLine';
import { ReportDialog } from '../rules/ReportDialog';
import type { Feed } from './createFeed';

interface FeedDetailsProps {
  feed: Feed;
  item: FeedWork;
  user: AccountUser | null;
  notify(text: string): void;
}

/** All about one template. */
export function FeedDetails({ feed, item, user, notify }: FeedDetailsProps) {
  const { id, title, description, author, width, height, fps, duration } = item;
  const busy = useStore(feed.store, (state) => state.busy);
  return (
    <ModalDialog title={title} onClose={feed.closeDetails}>
      <AuthorLine user={author} />
      <p>{description || translate('Редактируемый шаблон для вашей анимации.')}</p>
      <p>{`${width} × ${height} · ${fps} fps · ${duration} ${translate('сек')}`}</p>
      <Button
        kind="main"
        icon={<CopySimpleIcon weight="bold" />}
        busy={busy?.id === id && busy.kind === 'use'}
        disabled={busy !== null}
        onClick={() => feed.use(item)}
      >
        {translate('Использовать шаблон')}
      </Button>
      {author.id !== user?.id && (
        <ReportDialog
          kind="work"
          id={id}
          authorId={author.id}
          signedIn={user !== null}
          notify={notify}
          onChange={feed.refresh}
        />
      )}
    </ModalDialog>
  );
}
