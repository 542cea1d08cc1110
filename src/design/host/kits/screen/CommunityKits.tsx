/*
 * Draws one page of published kits for the chosen tab. `CommunityKits` reads the list from
 * `shelf.community.store`, shows a spinner, a failure, the cards or an empty text, and adds
 * buttons for turning pages. Each card takes its busy and kept marks from `shelf.store` and hands
 * its actions to the shelf, so a change comes back through the stores and no state is held here.
 */
import { BookmarkSimpleIcon } from '@phosphor-icons/react/dist/csr/BookmarkSimple';
import { EyeSlashIcon } from '@phosphor-icons/react/dist/csr/EyeSlash';
import { SquaresFourIcon } from '@phosphor-icons/react/dist/csr/SquaresFour';
import { useId } from 'react';
import { useStore } from 'zustand';
import type { PublicationTab } from '#cloud';
import { ReportDialog } from '#extensions/community/ui';
import { PackageCard } from '#extensions/plugins/ui';
import { type AccountUser, authorDisplayName, translate, translateCount } from '#platform';
import { Button, CardGrid, IconButton, PageTurner, Spinner } from '#platform/ui';
import type { CommunityUiKit } from '../kitRequests';
import { type KitShelf, keptIdOf } from './createKitShelf';
import styles from './UiKitsScreen.module.css';

interface CommunityKitsProps {
  shelf: KitShelf;
  tab: PublicationTab;
  /**
   * Null when nobody is signed in.
   */
  user: AccountUser | null;
  /** A kit's .fig file can be opened as a design. */
  opensDesigns: boolean;
  notify(text: string): void;
}

/** The published kits. */
export function CommunityKits({ tab, ...shown }: CommunityKitsProps) {
  // `tab` is taken out because the cards don't use it. `user` stays in `shown`, since each card
  // compares it with the kit's author.
  const { user } = shown;
  const { community } = shown.shelf;
  // The order of the cases below matters: while a list reloads, its cards stay, and the spinner
  // shows only when there are none, but a failure hides cards that are still in the store. `page`
  // counts from 0, so the first is shown as 1. The turner also appears on a last page after the
  // first, or there would be no way back.
  const { publications, page, hasMore, isLoading, hasFailed } = useStore(community.store);
  const headingId = useId();
  return (
    <section aria-labelledby={headingId} className={styles.list}>
      <h2 id={headingId}>{translate(headings[tab])}</h2>
      {isLoading && !publications.length ? (
        <p role="status" className={styles.empty}>
          <Spinner /> {translate('Загружаем описания наборов…')}
        </p>
      ) : hasFailed ? (
        <div className={styles.failure}>
          <p role="status">{translate('Комьюнити недоступно. Локальные наборы работают.')}</p>
          <Button onClick={community.load}>{translate('Повторить')}</Button>
        </div>
      ) : publications.length ? (
        <CardGrid>
          {publications.map((kit) => (
            <CommunityKit key={kit.id} kit={kit} {...shown} />
          ))}
        </CardGrid>
      ) : (
        <p className={styles.empty}>
          {translate(
            tab !== 'templates' && !user
              ? 'Войдите в аккаунт, чтобы открыть библиотеку.'
              : 'Здесь пока нет опубликованных наборов.',
          )}
        </p>
      )}
      {(hasMore || page > 0) && (
        <PageTurner
          place={page + 1}
          isFirst={page === 0}
          isLast={!hasMore}
          isWaiting={isLoading}
          onTurn={community.turnPage}
        />
      )}
    </section>
  );
}

/**
 * `templates` stands for the whole community. The other two belong to an account, so their empty
 * text asks a signed-out user to sign in.
 */
const headings = { templates: 'Комьюнити', saved: 'Сохранено в аккаунте', yours: 'Ваши публикации' };

/**
 * One published kit. Its author gets a button to withdraw it, others get the report dialog.
 * Signed-out users are among the others, since `user?.id` is then undefined and equals no author's
 * id.
 */
function CommunityKit({
  shelf,
  kit,
  user,
  opensDesigns,
  notify,
}: Omit<CommunityKitsProps, 'tab'> & { kit: CommunityUiKit }) {
  const isBusy = useStore(shelf.store, (state) => state.isBusy);
  const { id, metadata, author, componentCount, saved } = kit;
  // Copies on the device are looked up by what `keptIdOf` makes of the published identifier, not
  // by that identifier itself.
  const isKept = useStore(shelf.store, ({ keptIds }) => keptIds.has(keptIdOf(id)));
  const { name, description } = metadata;
  // Decides what a click on the card does. With a design it opens the .fig file, and a separate
  // button leads to the components; without one the card itself opens them. The offline button
  // looks at `kit.design` alone, so it speaks of components even where designs can't be opened.
  const hasDesign = kit.design !== undefined && opensDesigns;
  // Passed both as `age` and as `opening`, and only for a kit whose design can be opened.
  const opening = translate('Открыть .fig в дизайне');
  return (
    <PackageCard
      icon={<SquaresFourIcon />}
      name={name}
      maker={`${translateCount(componentCount, 'components')} · ${authorDisplayName(author)}`}
      description={description}
      {...(hasDesign && { age: opening, opening })}
      onOpen={() => (hasDesign ? shelf.openDesign(kit) : shelf.openPublished(kit))}
    >
      {hasDesign && (
        <Button disabled={isBusy} onClick={() => shelf.openPublished(kit)}>
          {translate('Выбрать компоненты')}
        </Button>
      )}
      <Button disabled={isBusy} onClick={() => shelf.keepOffline(kit)}>
        {translate(isKept ? 'Обновить на устройстве' : kit.design ? 'Компоненты офлайн' : 'На устройство')}
      </Button>
      <IconButton
        label={`${translate(saved ? 'Убрать из Saved' : 'В Saved')}: ${name}`}
        active={saved}
        disabled={isBusy}
        onClick={() => shelf.toggleSaved(kit)}
      >
        <BookmarkSimpleIcon weight={saved ? 'fill' : 'regular'} />
      </IconButton>
      {author.id === user?.id ? (
        <IconButton
          label={translate('Снять публикацию: {v0}', { v0: name })}
          disabled={isBusy}
          onClick={() => shelf.askToDelete({ id, name, isPublished: true })}
        >
          <EyeSlashIcon />
        </IconButton>
      ) : (
        <ReportDialog
          kind="kit"
          id={id}
          authorId={author.id}
          signedIn={user !== null}
          notify={notify}
          onChange={shelf.community.load}
        />
      )}
    </PackageCard>
  );
}
