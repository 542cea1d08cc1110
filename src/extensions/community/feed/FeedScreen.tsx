/*
 * Puts the feed together: search, choice of view, refresh, the list of cards, what follows them,
 * and the dialog with details. One feed object, made when the screen is mounted, holds the state;
 * the controls call its methods and the screen redraws from its store. An effect starts the feed,
 * and `useSeenCards` connects it with the list element. Which card is active comes from the
 * previews' own store.
 */
import { ArrowClockwiseIcon } from '@phosphor-icons/react/dist/csr/ArrowClockwise';
import { MagnifyingGlassIcon } from '@phosphor-icons/react/dist/csr/MagnifyingGlass';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { useEffect, useId, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { type AccountUser, translate } from '#platform';
import { Button, IconButton, isReducedMotion, PageHead, TextField } from '#platform/ui';
import { createFeed, type FeedSurroundings, type FeedView } from './createFeed';
import { FeedCard } from './FeedCard';
import { FeedDetails } from './FeedDetails';
import { FeedEnd } from './FeedEnd';
import styles from './FeedScreen.module.css';
import { useIsCovered } from './useIsCovered';
import { useSeenCards } from './useSeenCards';

interface FeedScreenProps {
  user: AccountUser | null;
  /** The account that the feed belongs to; another one needs a new screen. */
  identity: string;
  /** What the feed remembers between visits. */
  cache: { current: unknown };
  isCurrent(): boolean;
  /** To publish a template of one's own. */
  onCreate(): void;
  /** Makes the user's own editable copy of a work. */
  onUse(workId: string): Promise<void>;
  requireLogin: FeedSurroundings['requireLogin'];
  notify(text: string): void;
}

/** Templates that others published, one after another. The one in view plays. */
export function FeedScreen({ user, onCreate, ...surroundings }: FeedScreenProps) {
  // The initialiser runs on the first render only. Callbacks, cache and sign-in state are those of
  // that moment, and later props don't reach the feed, which is why another account needs a newly
  // mounted screen. `isReducedMotion` is handed over as a function, so the feed can ask it at any
  // time.
  const [feed] = useState(() => createFeed({ ...surroundings, isSignedIn: user !== null, isStill: isReducedMotion }));
  // `searchText` is what the field shows; `FeedEnd` goes by the store's separate `query` when it
  // explains an empty list. `details` is the opened work, and the dialog is there as long as it is
  // set.
  const { searchText, view, items, isLoading, details } = useStore(feed.store);
  const list = useRef<HTMLDivElement>(null);
  const headingId = useId();
  // Passed on as true to the active card alone. For the others the prop stays false, covered or
  // not, as they have nothing playing to hold.
  const isCovered = useIsCovered();
  const activeId = useStore(feed.previews.store, (state) => state.activeId);
  // The arrow returns what `start` returns, so React takes a function from it as the clean-up for
  // when the screen goes. The feed never changes while mounted, so it isn't restarted by redraws.
  useEffect(() => feed.start(), [feed]);
  // Takes the ref and not its element, which is still null during the first render.
  useSeenCards(feed, list);

  // The list becomes a feed for assistive technology, and a stop for the Tab key, only once it has
  // cards. Empty, it is a plain element without a role, and `FeedEnd` does the talking.
  return (
    <section aria-label={translate('Лента шаблонов')}>
      <PageHead isFirst title={translate('Feed')}>
        <Button icon={<PlusIcon />} onClick={onCreate}>
          {translate('Создать шаблон')}
        </Button>
      </PageHead>
      <div className={styles.controls}>
        <div className={styles.search}>
          <TextField
            type="search"
            icon={<MagnifyingGlassIcon />}
            aria-label={translate('Поиск шаблонов')}
            placeholder={translate('Поиск шаблонов')}
            maxLength={200}
            value={searchText}
            onChange={({ target }) => feed.search(target.value)}
          />
          {searchText && (
            <IconButton label={translate('Очистить поиск')} onClick={() => feed.search('')}>
              <XIcon />
            </IconButton>
          )}
        </div>
        {/* biome-ignore lint/a11y/useSemanticElements: a field set belongs to a form */}
        <div role="group" aria-label={translate('Показать шаблоны')} className={styles.views}>
          {views.map(({ id, name }) => (
            <Button key={id} kind="quiet" aria-pressed={id === view} onClick={() => feed.show(id)}>
              {translate(name)}
            </Button>
          ))}
        </div>
        <IconButton label={translate('Обновить ленту')} disabled={isLoading} onClick={feed.refresh}>
          <ArrowClockwiseIcon />
        </IconButton>
      </div>
      <h2 id={headingId} className="unseen">
        {translate('Шаблоны сообщества')}
      </h2>
      <div
        ref={list}
        {...(items.length > 0 && {
          role: 'feed',
          'aria-labelledby': headingId,
          'aria-busy': isLoading,
          // From here the arrow keys scroll.
          tabIndex: 0,
        })}
        className={styles.list}
      >
        {items.map((item) => (
          <FeedCard key={item.id} feed={feed} item={item} isCovered={isCovered && item.id === activeId} />
        ))}
      </div>
      <FeedEnd feed={feed} onCreate={onCreate} />
      {details && <FeedDetails feed={feed} item={details} user={user} notify={surroundings.notify} />}
    </section>
  );
}

/**
 * The order here is the order of the buttons. `id` is both what `feed.show` receives and what is
 * compared with the store's `view` to mark the pressed one; `name` is translated when drawn.
 */
const views: { id: FeedView; name: string }[] = [
  { id: 'all', name: 'Все шаблоны' },
  { id: 'saved', name: 'Сохранённые' },
];
