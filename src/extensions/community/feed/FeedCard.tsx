/*
 * Draws one template of the feed: its preview, author, format line and the buttons for using and
 * saving it. The card keeps no state; it reads whether its work is busy from the feed's store, and
 * `Preview` reads loading, failure and playing from the separate store of previews. Presses go
 * back to the feed or its previews, and the card changes when the stores or its props do.
 */
import { BookmarkSimpleIcon } from '@phosphor-icons/react/dist/csr/BookmarkSimple';
import { CopySimpleIcon } from '@phosphor-icons/react/dist/csr/CopySimple';
import { PlayIcon } from '@phosphor-icons/react/dist/csr/Play';
import { useStore } from 'zustand';
import { PlayablePreview } from '#animation/document/ui';
import type { FeedWork } from '#cloud';
import { translate } from '#platform';
import { Button, IconButton, remembered, Spinner } from '#platform/ui';
import { AuthorLine } from '../creators/AuthorLine';
import type { Feed } from './createFeed';
import { isPlaying } from './createPreviews';
import styles from './FeedCard.module.css';

interface FeedCardProps {
  feed: Feed;
  item: FeedWork;
  /** It would play, but nobody can see it. */
  isCovered: boolean;
}

/** One template with its author, its living picture and what can be done with it. */
export const FeedCard = remembered(({ feed, item, isCovered }: FeedCardProps) => {
  const { id, title, description, author, width, height, duration, layerCount, saved } = item;
  // Holds "use" or "save" while that action runs for this work, otherwise undefined. Either one
  // disables both buttons, but only the one that was pressed shows progress. As the selector picks
  // a single entry, another card's action doesn't redraw this one.
  const busy = useStore(feed.store, (state) => state.busy.get(id));
  return (
    <article id={id} aria-label={title} className={styles.card}>
      <Preview feed={feed} id={id} isCovered={isCovered} />
      <div className={styles.texts}>
        <AuthorLine user={author} />
        <h3>
          <button type="button" onClick={() => feed.openDetails(item)}>
            {title}
          </button>
        </h3>
        <p className={styles.format}>
          {`${duration} ${translate('сек')} · ${width} × ${height} · ${translate('Слои: {count}', { count: layerCount })}`}
        </p>
        {description && <p className={styles.description}>{description}</p>}
        <div className={styles.actions}>
          <Button
            icon={<CopySimpleIcon weight="bold" />}
            busy={busy === 'use'}
            disabled={busy !== undefined}
            onClick={() => feed.use(item)}
          >
            {translate('Использовать шаблон')}
          </Button>
          <IconButton
            label={translate(saved ? 'Убрать шаблон из сохранённых' : 'Сохранить шаблон')}
            active={saved}
            disabled={busy !== undefined}
            onClick={() => feed.toggleSaved(item)}
          >
            {busy === 'save' ? <Spinner /> : <BookmarkSimpleIcon weight={saved ? 'fill' : 'regular'} />}
          </IconButton>
        </div>
      </div>
    </article>
  );
});

/**
 * Each selector narrows the shared store to one value for this card, so a change that concerns
 * another card leaves it undrawn. The store has one `activeId`, so at most one work is active at a
 * time.
 */
function Preview({ feed: { previews }, id, isCovered }: Pick<FeedCardProps, 'feed' | 'isCovered'> & { id: string }) {
  const project = useStore(previews.store, ({ projects }) => projects.get(id));
  const isActive = useStore(previews.store, ({ activeId }) => activeId === id);
  // `isLoading` and `error` belong to the store and not to a card, so they count only where the
  // card is active. While work A is active and loading, B's selector gives false and B keeps its
  // play icon.
  const isLoading = useStore(previews.store, (state) => isActive && state.isLoading);
  const error = useStore(previews.store, (state) => isActive && state.error);
  const plays = useStore(previews.store, (state) => isPlaying(state, id));
  // The retry needs no id: the failure is drawn on the active card alone, and `previews.load` is
  // called for whatever is active. `isHeld` is passed apart from `plays`, so a covered card still
  // counts as playing.
  return (
    <PlayablePreview project={project} plays={plays} isHeld={isCovered} onToggle={() => previews.toggle(id)}>
      {error ? (
        <span role="alert" className={styles.failure}>
          {translate('Не удалось загрузить превью')}
          <Button onClick={previews.load}>{translate('Повторить')}</Button>
        </span>
      ) : (
        <span role="img" aria-label={translate('Превью шаблона')}>
          {isLoading ? <Spinner /> : <PlayIcon size={36} />}
        </span>
      )}
    </PlayablePreview>
  );
}
