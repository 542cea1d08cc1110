/*
 * Puts together the search, the import, the kits on the device, those of the community and the
 * dialogs. One shelf, made when the screen mounts, holds the shared state and the actions; the
 * parts read its stores and call it. Two effects drive it: `start` runs first, then `show` runs
 * with the tab and the query, and again whenever either changes.
 */
import { DownloadSimpleIcon } from '@phosphor-icons/react/dist/csr/DownloadSimple';
import { MagnifyingGlassIcon } from '@phosphor-icons/react/dist/csr/MagnifyingGlass';
import { useEffect, useId, useState } from 'react';
import { useStore } from 'zustand';
import type { PublicationTab } from '#cloud';
import { type AccountUser, translate } from '#platform';
import { CardGrid, FileButton, TextField } from '#platform/ui';
import { CommunityKits } from './CommunityKits';
import { createKitShelf, type KitShelfSurroundings } from './createKitShelf';
import { KitDeletion } from './KitDeletion';
import { KitPicker } from './KitPicker';
import { KitPublishing } from './KitPublishing';
import { LocalKit } from './LocalKit';
import styles from './UiKitsScreen.module.css';

/**
 * `isSignedIn` is left out because the screen derives it from `user`.
 */
interface UiKitsScreenProps extends Omit<KitShelfSurroundings, 'isSignedIn'> {
  /** Another account needs a new screen. */
  user: AccountUser | null;
  tab?: PublicationTab;
  /** What is searched for, when the field stands elsewhere. */
  searchQuery?: string;
  /** What the button says that inserts the chosen components. */
  insertLabel?: string;
}

/** The UI kits on the device and in the community. */
export function UiKitsScreen({
  user,
  tab = 'templates',
  searchQuery,
  insertLabel = translate('На текущий холст'),
  ...surroundings
}: UiKitsScreenProps) {
  // The initializer runs once per mount. A later `user` or later callbacks don't reach the shelf,
  // so for another account the caller has to mount a new screen, for instance by changing its
  // `key`.
  const [shelf] = useState(() => createKitShelf({ ...surroundings, isSignedIn: user !== null }));
  // Each dialog is on screen as long as its value is set: `picked`, `publishing` or `leaving`. The
  // picker is keyed by the kit's identifier, so another kit starts with nothing chosen and an
  // empty search.
  const { local, isBusy, picked, publishing, leaving } = useStore(shelf.store);
  const [typed, setTyped] = useState('');
  // With `??` an empty `searchQuery` still counts as given. The screen's own field is hidden in
  // that case, so falling back to `typed` would use a text that nobody can see.
  const query = searchQuery ?? typed;
  const localId = useId();
  // Whether the callback was passed decides the headings, the file types offered for import and
  // what the community cards open.
  const opensDesigns = surroundings.onOpenDesign !== undefined;
  // Must stay above the next effect, since React runs a component's effects in the order they are
  // declared. If `start` returns a function, React calls it when the screen goes.
  useEffect(() => shelf.start(), [shelf]);
  useEffect(() => shelf.show(tab, query), [shelf, tab, query]);

  return (
    <div className={styles.screen}>
      <div className={styles.head}>
        <h2>{translate(opensDesigns ? 'Компоненты для дизайна' : 'Компоненты для движения')}</h2>
        <p>
          {translate(
            opensDesigns
              ? 'Откройте .fig или выберите компоненты UI-кита. Они появятся в разделе «Дизайн».'
              : 'Соберите холст из нужных частей UI-кита. Каждый элемент остаётся векторным и доступным для анимации.',
          )}
        </p>
      </div>
      <div className={styles.tools}>
        {searchQuery === undefined && (
          <TextField
            type="search"
            icon={<MagnifyingGlassIcon />}
            aria-label={translate('Поиск UI Kits')}
            placeholder={translate('Найти UI Kit')}
            maxLength={200}
            value={typed}
            onChange={({ target }) => setTyped(target.value)}
          />
        )}
        <FileButton
          label={translate('Импорт UI Kit')}
          accept={opensDesigns ? '.fig,.vuxkit.json,.json' : '.vuxkit.json,.json'}
          icon={<DownloadSimpleIcon />}
          disabled={isBusy}
          onChoose={shelf.importFile}
        >
          {translate('Import')}
        </FileButton>
      </div>
      <section aria-labelledby={localId} className={styles.list}>
        <h2 id={localId}>
          {translate('На устройстве')} <small>{local.length}</small>
        </h2>
        {local.length ? (
          <CardGrid>
            {local.map((kit) => (
              <LocalKit key={kit.metadata.id} shelf={shelf} kit={kit} />
            ))}
          </CardGrid>
        ) : (
          <p className={styles.empty}>
            {translate(
              tab === 'saved'
                ? 'Сохранённые наборы появятся здесь.'
                : 'Импортируйте .vuxkit.json из Figma Bridge или скачайте набор из комьюнити.',
            )}
          </p>
        )}
      </section>
      <CommunityKits shelf={shelf} tab={tab} user={user} opensDesigns={opensDesigns} notify={surroundings.notify} />
      {picked && <KitPicker key={picked.kit.metadata.id} shelf={shelf} kit={picked.kit} insertLabel={insertLabel} />}
      {publishing && <KitPublishing shelf={shelf} {...publishing} />}
      {leaving && <KitDeletion shelf={shelf} {...leaving} />}
    </div>
  );
}
