/*
 * Stacks the published add-ons, a Figma bridge card from the kitScreens room, and the packs on the
 * device. Filter and search text come from the shared studio state: the bridge card gets them as
 * props, the catalogue reads them itself. Both file imports go through imports.chooseFile, with
 * 'figma' or 'addon' naming the kind. The empty state waits until built-in add-ons are in the
 * state, so an unread library isn't taken for an empty one.
 */
import { DownloadSimpleIcon } from '@phosphor-icons/react/dist/csr/DownloadSimple';
import { PackageIcon } from '@phosphor-icons/react/dist/csr/Package';
import { translate } from '#platform';
import { Button, CardGrid, EmptyState } from '#platform/ui';
import { listedAddons } from '../../studio/addons/listedAddons';
import { useStudio } from '../../studio/useStudio';
import { RoomPart } from '../RoomPart';
import { AddonPackCard } from './AddonPackCard';
import styles from './AddonsSection.module.css';
import { PackageCatalogue } from './PackageCatalogue';

/** The add-ons that others have published, then the packs on this device. */
export function AddonsSection() {
  const { pages, imports, addons } = useStudio();
  const packs = useStudio(listedAddons);
  // Some ship with the studio.
  const isLibraryRead = useStudio(({ addons }) => addons.builtIn.length > 0);
  const tab = useStudio((state) => state.communityTab);
  const searchText = useStudio((state) => state.searchText);
  // A saved bridge counts as an entry of the saved list. With tab 'saved' and no packs, true keeps
  // NoAddons away, while false lets it appear once the library is read.
  const figmaSaved = useStudio((state) => state.isFigmaBridgeSaved);
  return (
    <>
      <PackageCatalogue kind="addon" />
      <RoomPart room="kitScreens">
        {({ FigmaBridgeCard }) => (
          <FigmaBridgeCard
            tab={tab}
            searchQuery={searchText}
            figmaSaved={figmaSaved}
            onToggleFigmaSaved={addons.toggleFigmaBridgeSaved}
            onImportFigma={() => imports.chooseFile('figma')}
            notify={pages.notify}
          />
        )}
      </RoomPart>
      <div className={styles.toolbar}>
        <h2>{translate('Пакеты на устройстве')}</h2>
        <Button icon={<DownloadSimpleIcon />} onClick={() => imports.chooseFile('addon')}>
          {translate('Import')}
        </Button>
      </div>
      <CardGrid>
        {packs.map((pack, position) => (
          <AddonPackCard key={pack.metadata.id} pack={pack} position={position} />
        ))}
      </CardGrid>
      {isLibraryRead && packs.length === 0 && !(tab === 'saved' && figmaSaved) && (
        <NoAddons isSavedList={tab === 'saved'} />
      )}
      <p className={styles.note}>
        {translate(
          'Сохранение и установка работают без аккаунта. Импортируйте пакеты друзей или делитесь файлом дополнения. Здесь показаны локальные пакеты и инструменты Frestovane.',
        )}
      </p>
    </>
  );
}

/**
 * Offers a way out that fits the empty list. The saved list leads to the 'templates' tab, which
 * shows everything published; the other two tabs, 'yours' included, offer to import a file.
 */
function NoAddons({ isSavedList }: { isSavedList: boolean }) {
  const { community, imports } = useStudio();
  return (
    <EmptyState
      icon={<PackageIcon />}
      title={translate(isSavedList ? 'Нет сохранённых дополнений' : 'Импортируйте первое дополнение')}
    >
      {isSavedList ? (
        <Button onClick={() => community.showTab('templates')}>{translate('Найти дополнения')}</Button>
      ) : (
        <Button onClick={() => imports.chooseFile('addon')}>{translate('Import .vuxplugin.json')}</Button>
      )}
    </EmptyState>
  );
}
