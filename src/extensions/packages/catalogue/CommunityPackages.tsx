/*
 * Shows one kind of publication as a searchable, paged list with a dialog for the one that is
 * open. The catalogue made here owns the state: its list store gives the page, loading and failure
 * flags, and its own store gives the open publication. Effects pass the tab, query, revision and
 * followed link into the catalogue, and the cards and the dialog call it back on clicks. What the
 * device already holds is read apart from that and joined to each publication only while
 * rendering.
 */
import { useEffect, useId, useState } from 'react';
import { useStore } from 'zustand';
import type { PublicationTab } from '#cloud';
import { useAgeConsent, useLibrary } from '#extensions/plugins/ui';
import { type AccountUser, translate } from '#platform';
import { Button, CardGrid, PageTurner, Spinner } from '#platform/ui';
import type { PackageKind } from '../PackageKind';
import styles from './CommunityPackages.module.css';
import { createCatalogue } from './createCatalogue';
import { readDeviceCopies } from './deviceCopies';
import { PublicationCard } from './PublicationCard';
import { PublicationDetails } from './PublicationDetails';

interface CommunityPackagesProps {
  /** Another kind or account needs a new catalogue. */
  kind: PackageKind;
  user: AccountUser | null;
  tab: PublicationTab;
  query: string;
  /** A change loads the list again. */
  revision: number;
  /** The plugin to which a link leads. Every link has its own request number. */
  openPublicationId?: string;
  openRequest?: number;
  onPublicationOpened?(): void;
  requireLogin(publicationId: string): void;
  notify(text: string): void;
}

/** The plugins or add-ons that others have published. */
export function CommunityPackages({
  kind,
  user,
  tab,
  query,
  revision,
  openPublicationId,
  openRequest,
  onPublicationOpened,
  requireLogin,
  notify,
}: CommunityPackagesProps) {
  const { requestAge, ageConsent } = useAgeConsent();
  // Only the catalogue made on mount is kept, with the kind, sign-in flag and callbacks of that
  // moment. If these props change later, the markup follows them but the catalogue does not, so
  // the parent has to mount the component anew.
  const [catalogue] = useState(() =>
    createCatalogue({ kind, isSignedIn: user !== null, requestAge, requireLogin, notify }),
  );
  const { list } = catalogue;
  const { publications, page, hasMore, isLoading, hasFailed } = useStore(list.store);
  const details = useStore(catalogue.store, (state) => state.details);
  const copyOf = useLibrary(readDeviceCopies[kind], changeEvents[kind]);
  const headingId = useId();
  // Effects run in the order written, so the catalogue is open before the ones below ask for
  // anything. The function that start returns closes it on unmount, and openLinked then drops a
  // late answer instead of showing it.
  useEffect(() => catalogue.start(), [catalogue]);
  // Besides telling the list what to look for, show closes the open details, so they do not
  // outlive a change of tab or query.
  useEffect(() => catalogue.show(tab, query), [catalogue, tab, query]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new revision means that something was published
  useEffect(() => list.load(), [list, revision]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same link may be followed again
  useEffect(() => {
    // The effect follows openRequest and not the id: the same id with a new number opens again,
    // while a new id with the old number does nothing. openLinked catches its own failures, so
    // onPublicationOpened is called after a failed opening too.
    if (openPublicationId) catalogue.openLinked(openPublicationId).then(onPublicationOpened);
  }, [catalogue, openRequest]);

  return (
    <section aria-labelledby={headingId} className={styles.catalogue}>
      <h2 id={headingId}>
        {translate('Публикации сообщества')}
        {isLoading && (
          <span role="status" aria-label={translate('Загрузка')}>
            <Spinner />
          </span>
        )}
      </h2>
      {hasFailed ? (
        <div className={styles.failure}>
          <p role="status">{translate('Публикации пока недоступны. Локальная библиотека остаётся доступной.')}</p>
          <Button onClick={list.load}>{translate('Повторить')}</Button>
        </div>
      ) : publications.length ? (
        <CardGrid>
          {publications.map((publication) => (
            <PublicationCard
              key={publication.id}
              catalogue={catalogue}
              kind={kind}
              publication={publication}
              copy={copyOf(publication)}
              isOwn={tab === 'yours'}
            />
          ))}
        </CardGrid>
      ) : (
        // What follows keeps its place when the answer comes and there is nothing.
        <p className={styles.empty}>{isLoading ? '\u00a0' : translate(emptyText(tab, query, user !== null))}</p>
      )}
      {(hasMore || page > 0) && (
        <PageTurner
          place={page + 1}
          isFirst={page === 0}
          isLast={!hasMore}
          isWaiting={isLoading}
          onTurn={list.turnPage}
        />
      )}
      {details && (
        <PublicationDetails
          catalogue={catalogue}
          kind={kind}
          publication={details}
          copy={copyOf(details)}
          user={user}
          notify={notify}
        />
      )}
      {ageConsent}
    </section>
  );
}

/**
 * Keyed like readDeviceCopies, so that the reader and the event handed to useLibrary belong to the
 * same kind.
 */
const changeEvents = {
  extension: 'frestovane-editor-plugins-changed',
  addon: 'brindlarc-plugins-changed',
} as const;

/**
 * Returns the untranslated text, which the caller passes to translate. The sign-in check comes
 * first, so a guest who searches for "кот" on the "saved" tab is asked to sign in and is not told
 * that nothing was found.
 */
function emptyText(tab: PublicationTab, query: string, isSignedIn: boolean): string {
  if (tab !== 'templates' && !isSignedIn) return 'Войдите в аккаунт, чтобы открыть свои публикации.';
  return query ? 'По этому запросу пока ничего нет' : 'Здесь появятся проверенные публикации авторов.';
}
