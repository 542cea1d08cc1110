/*
 * Shows one of three lists under a common head: the recent projects, the saved works or the public
 * ones. The chosen tab lives in the studio's store. Clicks on the tabs and gestures at the page's
 * edges both end in `showTab`, which writes it there and scrolls up. A place further down is kept
 * for a tab together with its newest project, so either one changing gives it up.
 */
import { UsersThreeIcon } from '@phosphor-icons/react/dist/csr/UsersThree';
import { useCallback, useEffect, useRef } from 'react';
import { newestFirst, translate } from '#platform';
import { Button, KeptPlace, PageHead, Tabs } from '#platform/ui';
import type { HomeTab } from '../../studio/StudioState';
import { useStudio } from '../../studio/useStudio';
import { EndedSession } from '../EndedSession';
import { ForgetfulBrowser } from '../ForgetfulBrowser';
import { PageBody } from '../PageBody';
import { OwnWorks } from '../works/OwnWorks';
import { DamagedProjects } from './DamagedProjects';
import { followHomeGestures } from './followHomeGestures';
import styles from './HomePage.module.css';
import { RecentProjects } from './RecentProjects';
import { useEntrance } from './useEntrance';

/** What the user made, saved and published. */
export function HomePage() {
  const { pages, services, store } = useStudio();
  const tab = useStudio((state) => state.homeTab);
  // What was edited stands first, and people look for it there.
  const newest = useStudio(({ projects }) => [...projects].sort(newestFirst)[0]?.id);
  const page = useRef<HTMLElement>(null);
  const content = useRef<HTMLDivElement>(null);
  useEntrance(content, tab);

  // Kept stable on purpose: the effect below depends on it, and a new function for each render
  // would end and restart the gestures, forgetting one under way.
  const showTab = useCallback(
    (next: HomeTab) => {
      pages.showHomeTab(next);
      // Waits for the next frame, so that the new tab's content is scrolled and not the old one's.
      requestAnimationFrame(() => page.current?.scrollTo({ top: 0 }));
    },
    [pages],
  );

  useEffect(() => {
    if (!page.current) return;
    return followHomeGestures(page.current, {
      now: services.clock.now,
      stepTab(step) {
        // Asks the store at the moment of the gesture, as the tab may have changed since the
        // effect ran. Beyond either end the index finds nothing: one step back from `recent` gives
        // -1. The answer is then false, and the gesture doesn't count as a step.
        const next = homeTabs[homeTabs.findIndex(({ id }) => id === store.getState().homeTab) + step];
        if (next) showTab(next.id);
        return next !== undefined;
      },
    });
  }, [services, store, showTab]);

  return (
    <PageBody ref={page} data-home-page={tab}>
      <KeptPlace page="home" content={`${tab} ${newest}`} />
      <PageHead title={translate(homeTabs.find(({ id }) => id === tab)?.name)}>
        <Button
          className={styles.shared}
          icon={<UsersThreeIcon />}
          onClick={() => pages.openOverlay('roomLibrary', { invitation: '' })}
        >
          {translate('Совместные проекты')}
        </Button>
        <Tabs
          asDots
          label={translate('Проекты')}
          tabs={homeTabs.map(({ id, name }) => ({ id, name: translate(name) }))}
          chosen={tab}
          onChoose={showTab}
        />
      </PageHead>
      <div className={styles.notices}>
        <EndedSession />
        <ForgetfulBrowser />
        {tab === 'recent' && <DamagedProjects />}
      </div>
      <div ref={content}>
        {tab === 'recent' ? <RecentProjects /> : <OwnWorks list={tab === 'saved' ? 'saved' : 'yours'} />}
      </div>
    </PageBody>
  );
}

/** The home page's tabs in their order, with their names. */
const homeTabs: readonly { id: HomeTab; name: string }[] = [
  { id: 'recent', name: 'Recent works' },
  { id: 'saved', name: 'Saved' },
  { id: 'public', name: 'Your public works' },
];
