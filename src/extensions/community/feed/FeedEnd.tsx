/*
 * Decides what stands below the cards from the state of the feed's store. The checks run in a
 * fixed order, loading, failure, next part, empty feed, end, and the first that fits is the only
 * one shown. For an empty feed `EmptyFeed` chooses the advice by the reason it is empty: a search,
 * the saved view, or no templates.
 */
import { BookmarkSimpleIcon } from '@phosphor-icons/react/dist/csr/BookmarkSimple';
import { CloudSlashIcon } from '@phosphor-icons/react/dist/csr/CloudSlash';
import { MagnifyingGlassIcon } from '@phosphor-icons/react/dist/csr/MagnifyingGlass';
import { SparkleIcon } from '@phosphor-icons/react/dist/csr/Sparkle';
import { useStore } from 'zustand';
import { translate } from '#platform';
import { Button, EmptyState, NextPart, Spinner } from '#platform/ui';
import type { Feed } from './createFeed';
import styles from './FeedEnd.module.css';

/** What follows the last card: the next part, the end, a failure, or what to do about an empty feed. */
export function FeedEnd({ feed, onCreate }: { feed: Feed; onCreate(): void }) {
  const { items, cursor, isLoading, error } = useStore(feed.store);
  // Stands first, so neither an earlier failure nor the next part is offered while a load is
  // running.
  if (isLoading)
    return (
      <p role="status" className={styles.end}>
        <Spinner />
        {translate('Загрузка шаблонов…')}
      </p>
    );
  // Checked before the cursor: after a failed part there may still be one, and then the retry
  // button stands here in place of `NextPart`.
  if (error)
    return (
      <EmptyState
        icon={<CloudSlashIcon />}
        title={translate('Лента пока недоступна')}
        text={translate('Ваши проекты на устройстве доступны. Попробуйте обновить ленту позже.')}
      >
        <Button onClick={feed.retry}>{translate('Повторить')}</Button>
      </EmptyState>
    );
  // The cursor as key makes React mount a new `NextPart` for every part, so nothing it remembers
  // of the previous one is carried over.
  if (cursor) return <NextPart key={cursor} text={translate('Ещё шаблоны')} onLoad={feed.loadMore} />;
  // Reached only without a cursor. An empty list that still has one gets the next part and isn't
  // called empty.
  if (!items.length) return <EmptyFeed feed={feed} onCreate={onCreate} />;
  return <p className={styles.end}>{translate('Вы посмотрели все шаблоны')}</p>;
}

function EmptyFeed({ feed, onCreate }: { feed: Feed; onCreate(): void }) {
  // The search is judged before the view: when nothing saved matches, the advice is to clear the
  // search, not to leave the saved templates.
  const { query, view } = useStore(feed.store);
  if (query)
    return (
      <EmptyState
        icon={<MagnifyingGlassIcon />}
        title={translate('Шаблоны не найдены')}
        text={translate('Попробуйте другое название или очистите поиск.')}
      >
        <Button onClick={() => feed.search('')}>{translate('Очистить поиск')}</Button>
      </EmptyState>
    );
  if (view === 'saved')
    return (
      <EmptyState
        icon={<BookmarkSimpleIcon />}
        title={translate('Здесь будут ваши находки')}
        text={translate('Нажмите закладку на понравившемся шаблоне — он останется здесь.')}
      >
        <Button onClick={() => feed.show('all')}>{translate('Смотреть шаблоны')}</Button>
      </EmptyState>
    );
  // What remains is the full feed without a search, so there is nothing to clear or switch and the
  // user is invited to publish.
  return (
    <EmptyState
      icon={<SparkleIcon />}
      title={translate('Поделитесь первым шаблоном')}
      text={translate('Шаблоны участников появятся в этой ленте.')}
    >
      <Button onClick={onCreate}>{translate('Создать шаблон')}</Button>
    </EmptyState>
  );
}
