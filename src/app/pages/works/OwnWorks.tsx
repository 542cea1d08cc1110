/*
 * Shows one of the user's two lists of works, or the state that stands in its place. The checks
 * run in a fixed order: no account, first loading, a community error, an empty list, and only then
 * the cards. The list name selects the works, the cursor for the next part and the text for an
 * empty list.
 */
import { BookmarkSimpleIcon } from '@phosphor-icons/react/dist/csr/BookmarkSimple';
import { CloudSlashIcon } from '@phosphor-icons/react/dist/csr/CloudSlash';
import { ShareNetworkIcon } from '@phosphor-icons/react/dist/csr/ShareNetwork';
import type { ReactNode } from 'react';
import { hasNativeAccount, hostBridge, translate } from '#platform';
import { Button, CardGrid, EmptyState, NativeAccountAnchor, NextPart } from '#platform/ui';
import { listedWorks } from '../../studio/community/listedWorks';
import type { OwnList } from '../../studio/StudioState';
import { useStudio } from '../../studio/useStudio';
import { ComingCards } from '../cards/ComingCards';
import { useFrameReport } from '../useHomeChrome';
import { CommunityWorkCard } from './CommunityWorkCard';

interface OwnWorksProps {
  list: OwnList;
  /** What to do about an empty list. */
  children?: ReactNode;
}

/** The works that the user saved, or published. */
export function OwnWorks({ list, children }: OwnWorksProps) {
  const { pages, community } = useStudio();
  // Without a cursor there is no further part to load. It also serves as the key of NextPart, so a
  // new cursor mounts a fresh one instead of reusing the last.
  const cursor = useStudio((state) => state.nextWorks[list]);
  const works = useStudio((state) => listedWorks(state, list));
  const { isLoading, userId, isOffline } = useStudio(({ isLoadingWorks, account, communityError }) => ({
    isLoading: isLoadingWorks,
    userId: account.user?.id,
    isOffline: communityError !== '',
  }));
  if (!userId) return <SignInPrompt list={list} />;
  // Works that are already there stay visible while more are loading; placeholders are only for an
  // empty list.
  if (isLoading && !works.length) return <ComingCards />;
  // Comes before the check for emptiness, so that a failed load isn't told as "No works yet". It
  // also replaces works that were loaded before.
  if (isOffline)
    return (
      <EmptyState
        icon={<CloudSlashIcon />}
        title={translate('Community is offline')}
        text={translate('Ваши проекты остаются на устройстве.')}
      >
        <Button onClick={() => pages.openOverlay('settingsDetail', 'Data and Storage')}>
          {translate('Connection settings')}
        </Button>
      </EmptyState>
    );
  if (!works.length)
    return (
      <EmptyState icon={<BookmarkSimpleIcon />} title={translate('No works yet')} text={translate(emptyTexts[list])}>
        {children}
      </EmptyState>
    );
  // The status depends on the author and not on the list, so an own work among the saved ones
  // shows it too.
  return (
    <>
      <CardGrid small>
        {works.map((work) => (
          <CommunityWorkCard key={work.id} work={work} showsStatus={work.author.id === userId} />
        ))}
      </CardGrid>
      {cursor && (
        <NextPart key={cursor} text={translate('Показать ещё')} onLoad={() => community.loadMoreWorks(list)} />
      )}
    </>
  );
}

const emptyTexts = {
  saved: 'Работы, которые вы сохраните, появятся здесь.',
  yours: 'Работы, которые вы опубликуете, появятся здесь.',
};

/**
 * Offers the host's native account control where there is one, and otherwise a button that asks
 * for a login. As a component of its own, it calls useFrameReport only while the prompt is shown.
 */
function SignInPrompt({ list }: Pick<OwnWorksProps, 'list'>) {
  const { account } = useStudio();
  const reportFrame = useFrameReport('account');
  const isSaved = list === 'saved';
  return (
    <EmptyState
      icon={isSaved ? <BookmarkSimpleIcon /> : <ShareNetworkIcon />}
      title={translate(isSaved ? 'Save works to your account' : 'Share your animations')}
      text={translate(emptyTexts[list])}
    >
      {hasNativeAccount(hostBridge()) ? (
        <NativeAccountAnchor onFrame={reportFrame} />
      ) : (
        <Button onClick={account.requireLogin}>{translate('Войти в аккаунт')}</Button>
      )}
    </EmptyState>
  );
}
