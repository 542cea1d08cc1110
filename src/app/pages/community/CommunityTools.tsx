/*
 * Draws the controls for section, search and filter and passes each choice to the studio. The
 * sections below aren't addressed directly: they read communityTab and searchText from the shared
 * state. Where the host has the communityBrowser capability, anchors that report their frames take
 * the place of tabs and search, and the filter is left out. The buttons for the feed and the
 * author's page remain in both cases.
 */
import { MagnifyingGlassIcon } from '@phosphor-icons/react/dist/csr/MagnifyingGlass';
import { SquaresFourIcon } from '@phosphor-icons/react/dist/csr/SquaresFour';
import { UserCircleIcon } from '@phosphor-icons/react/dist/csr/UserCircle';
import { hasCapability, hostBridge, translate } from '#platform';
import { Button, NativeCommunityAnchor, NativeSearchAnchor, SelectField, Tabs, TextField } from '#platform/ui';
import type { CommunitySection, CommunityTab } from '../../studio/StudioState';
import { useStudio } from '../../studio/useStudio';
import { useFrameReport } from '../useHomeChrome';
import styles from './CommunityTools.module.css';
import { communitySections } from './communitySections';

/** Chooses what the community page shows. A host shell may draw all but the buttons itself. */
export function CommunityTools({ section }: { section: CommunitySection }) {
  const { pages, account, community } = useStudio();
  // Decides where the author's button leads: a signed-in user gets the settings page, a guest is
  // asked to log in.
  const isSignedIn = useStudio((state) => state.account.user !== null);
  const tab = useStudio((state) => state.communityTab);
  const searchText = useStudio((state) => state.searchText);
  // Both hooks run on every draw, even where no anchor is mounted, because React needs the same
  // hooks in the same order each time.
  const reportSections = useFrameReport('communitySections');
  const reportSearch = useFrameReport('communitySearch');
  const isDrawnByHost = hasCapability(hostBridge(), 'communityBrowser');
  return (
    <div className={styles.tools}>
      {isDrawnByHost ? (
        <>
          <NativeCommunityAnchor onFrame={reportSections} />
          <NativeSearchAnchor onFrame={reportSearch} />
        </>
      ) : (
        <>
          <Tabs
            label={translate('Раздел комьюнити')}
            className={styles.sections}
            tabs={communitySections.map(({ id, name }) => ({ id, name: translate(name) }))}
            chosen={section}
            onChoose={community.showSection}
          />
          <TextField
            type="search"
            className={styles.search}
            icon={<MagnifyingGlassIcon />}
            aria-label={translate('Поиск в комьюнити')}
            placeholder={translate('Поиск в комьюнити')}
            maxLength={200}
            value={searchText}
            onChange={({ target }) => pages.setSearchText(target.value)}
          />
        </>
      )}
      <div className={styles.ways}>
        {!isDrawnByHost && (
          <SelectField
            aria-label={translate('Показать в комьюнити')}
            options={filters.map(({ id, name }) => ({ id, name: translate(name) }))}
            value={tab}
            onChange={(id) => community.showTab(id)}
          />
        )}
        <Button icon={<SquaresFourIcon />} onClick={() => pages.showPage('feed')}>
          {translate('Лента шаблонов')}
        </Button>
        <Button
          icon={<UserCircleIcon />}
          onClick={() => (isSignedIn ? pages.showPage('settings') : account.requireLogin())}
        >
          {translate('Кабинет автора')}
        </Button>
      </div>
    </div>
  );
}

/**
 * The names are source texts, translated at each draw. The ids are the values of communityTab,
 * which the sections compare with, so an id changed here must change there too.
 */
const filters: readonly { id: CommunityTab; name: string }[] = [
  { id: 'templates', name: 'Все публикации' },
  { id: 'saved', name: 'Сохранённые' },
  { id: 'yours', name: 'Мои публикации' },
];
