/*
 * Splits the section by the filter: 'templates' draws AllWorks, while 'saved' and 'yours' go to
 * OwnWorks, with a publish button for 'yours'. AllWorks picks one view from the shared state,
 * trying failure first, then cards, then loading, then the empty state. Cards therefore stay in
 * place while more are loading, but a failure hides them and offers a retry.
 */
import { CloudSlashIcon } from '@phosphor-icons/react/dist/csr/CloudSlash';
import { PlanetIcon } from '@phosphor-icons/react/dist/csr/Planet';
import { translate } from '#platform';
import { Button, CardGrid, EmptyState, NextPart, Spinner } from '#platform/ui';
import { useStudio } from '../../studio/useStudio';
import { ComingCards } from '../cards/ComingCards';
import { CommunityWorkCard } from '../works/CommunityWorkCard';
import { OwnWorks } from '../works/OwnWorks';
import styles from './WorksSection.module.css';

/** The published animations: everybody's, those that the user saved, or the user's own. */
export function WorksSection() {
  const { pages } = useStudio();
  const tab = useStudio((state) => state.communityTab);
  if (tab === 'templates') return <AllWorks />;
  return (
    <OwnWorks list={tab}>
      {tab === 'yours' && (
        <Button onClick={() => pages.openOverlay('templatePicker')}>{translate('Publish a work')}</Button>
      )}
    </OwnWorks>
  );
}

function AllWorks() {
  const { pages, account, community } = useStudio();
  const works = useStudio((state) => state.works);
  // Set while there is more to load, which adds a plus to the count: 24 works read as '24+' with a
  // cursor and '24' without. It is also the key of NextPart, so every new cursor mounts a fresh
  // one.
  const cursor = useStudio((state) => state.nextWorks.templates);
  const isLoading = useStudio((state) => state.isLoadingWorks);
  // The text of the error isn't shown; an empty string means no failure.
  const hasFailed = useStudio((state) => state.communityError !== '');
  // Holds the number back while it would mislead. No works yet during loading gives no count, no
  // works after loading gives '0', and 24 works during a further load still give 24.
  const isCounted = !hasFailed && (works.length > 0 || !isLoading);
  return (
    <>
      <h2 className={styles.heading}>
        {translate('Работы сообщества')}
        {isCounted && <span className={styles.count}>{`${works.length}${cursor ? '+' : ''}`}</span>}
        {isLoading && (
          <span role="status" aria-label={translate('Загрузка')}>
            <Spinner />
          </span>
        )}
      </h2>
      {hasFailed ? (
        <div className={styles.offline}>
          <CloudSlashIcon size={20} />
          <p role="status">{translate('Комьюнити пока недоступно. Шаблоны и ваши файлы работают офлайн.')}</p>
          <Button onClick={() => account.refreshAccount().catch(pages.notifyFailure)}>{translate('Повторить')}</Button>
        </div>
      ) : works.length ? (
        <>
          <CardGrid small>
            {works.map((work) => (
              <CommunityWorkCard key={work.id} work={work} />
            ))}
          </CardGrid>
          {cursor && (
            <NextPart
              key={cursor}
              text={translate('Показать ещё')}
              onLoad={() => community.loadMoreWorks('templates')}
            />
          )}
        </>
      ) : (
        (isLoading && <ComingCards />) || <NoWorks />
      )}
    </>
  );
}

/**
 * Tells an empty search from an empty community, since advice to publish doesn't help someone
 * whose query found nothing. The button is the same in both cases and asks a guest to log in
 * first.
 */
function NoWorks() {
  const { pages, account } = useStudio();
  const isSignedIn = useStudio((state) => state.account.user !== null);
  const isSearch = useStudio((state) => state.searchText !== '');
  return (
    <EmptyState
      icon={<PlanetIcon />}
      title={translate(isSearch ? 'По этому запросу пока ничего нет' : 'Поделитесь первой работой с сообществом')}
      text={translate(
        isSearch ? 'Попробуйте другое название или очистите поиск.' : 'Опубликуйте шаблон из меню своего проекта.',
      )}
    >
      <Button onClick={() => (isSignedIn ? pages.showPage('home') : account.requireLogin())}>
        {translate('Мои проекты')}
      </Button>
    </EmptyState>
  );
}
