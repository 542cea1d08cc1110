/*
 * Shows one of three things for an account's designs: the editor of the open design, a placeholder
 * while one is on its way, or the searchable list with its import, sync and delete controls. State
 * lives in a library store that is made once for each mounted screen; effects hand it the newest
 * props, start its watching and pass on the id that the app wants open. Choosing a card doesn't
 * open the editor directly: the library reports the id to the app, which gives it back as
 * `activeId`, and an effect then has the library open it. The search text is the only state kept
 * here.
 */
import { ArrowsClockwiseIcon } from '@phosphor-icons/react/dist/csr/ArrowsClockwise';
import { DownloadSimpleIcon } from '@phosphor-icons/react/dist/csr/DownloadSimple';
import { FrameCornersIcon } from '@phosphor-icons/react/dist/csr/FrameCorners';
import { MagnifyingGlassIcon } from '@phosphor-icons/react/dist/csr/MagnifyingGlass';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { type ReactNode, useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { textMatches } from '#basics';
import { conflictText, translate } from '#platform';
import {
  Button,
  CardGrid,
  EmptyState,
  ErrorLine,
  FileButton,
  IconButton,
  KeptPlace,
  Spinner,
  TextField,
} from '#platform/ui';
import { ComingDesign } from '../shell/ComingDesign';
import { createDesignLibrary } from './createDesignLibrary';
import { DesignCard } from './DesignCard';
import { DesignDeletion } from './DesignDeletion';
import styles from './DesignLibraryScreen.module.css';
import type { DesignSurroundings } from './DesignLibraryState';
import { knownDesigns } from './knownDesigns';

/**
 * Whatever isn't named here goes to the library as one object, at creation and again after each
 * render.
 */
interface DesignLibraryScreenProps extends DesignSurroundings {
  /** The design that the app wants to be open. */
  activeId: string | null;
  /** What the app says above the list. */
  children?: ReactNode;
}

/** The designs on the device and on the server, and the editor of the open one. Another account needs a new screen. */
export function DesignLibraryScreen({ activeId, children, ...app }: DesignLibraryScreenProps) {
  // Made from the first props only; later ones arrive through `follow`. A new library on each
  // render would forget the open design and restart the effects that depend on it.
  const [library] = useState(() => createDesignLibrary(app));
  // Without a selector, any change in the store renders the screen anew.
  const {
    entries,
    isListed,
    open,
    openings,
    Editor,
    coming,
    closedId,
    isBusy,
    isSyncing,
    isImporting,
    error,
    leaving,
  } = useStore(library.store);
  const [query, setQuery] = useState('');
  // Effects run in this order: `start` renews the abort signal first, as the reading and opening
  // below are dropped when it is aborted. What it returns is the cleanup.
  useEffect(() => library.start(), [library]);
  // Has no dependency list on purpose: `app` is a new object in each render, and the library's
  // callbacks must be the latest.
  useEffect(() => library.follow(app));
  // The first reading has to be asked for, since `follow` reads the list only when `cloud` has
  // changed.
  useEffect(() => void library.refresh(), [library]);
  useEffect(() => void library.openActive(activeId), [library, activeId]);

  // The same two flags make the library ignore a second action, so disabled buttons match what it
  // would do.
  const isWaiting = isBusy || isSyncing;
  const isServed = app.userId !== undefined && app.online;
  // Only the cards are filtered. The kept place and the title lookup use the whole list.
  const found = entries.filter(({ title }) => textMatches(title, query));
  // An open design comes before `activeId`, so the editor stays while the app's id is changing.
  if (open && Editor) {
    // The list alone can't tell whether edits that began a moment ago still fit what the server has.
    const inConflict = knownDesigns.get(app.scope)?.find(({ id, conflict }) => id === open.id && conflict);
    const conflict = inConflict ? conflictText(inConflict.isGone) : '';
    // The key counts openings, not ids: opening the same design twice gives a fresh editor, while
    // a save that turns `open` into a copy keeps the editor mounted.
    return <Editor key={openings} document={open} conflict={conflict} {...library.editor} />;
  }
  if (activeId) {
    // Empty until the list was read, or when the design isn't in it.
    const title = entries.find(({ id }) => id === activeId)?.title ?? '';
    return <ComingDesign id={activeId} scope={app.scope} title={title} onClose={() => app.onActiveId(null)} />;
  }
  // A new design has no `activeId` yet, only a title. The check is for null because an empty title
  // counts too.
  if (coming !== null) return <ComingDesign scope={app.scope} title={coming} onClose={library.leaveComing} />;
  return (
    <section aria-label={translate('Дизайн')} className={styles.library}>
      <KeptPlace page="designs" content={entries.map(({ id }) => id).join()} />
      <div className={styles.head}>
        <p>{translate('Создавайте интерфейсы. Превращайте их в анимации.')}</p>
        <Button kind="main" icon={<PlusIcon weight="bold" />} disabled={isWaiting} onClick={library.create}>
          {translate('Новый дизайн')}
        </Button>
        <FileButton
          label={translate('Импорт .fig')}
          accept=".fig"
          icon={<DownloadSimpleIcon />}
          disabled={isWaiting}
          busy={isImporting}
          isMultiple
          onChoose={library.importFiles}
        >
          {translate('Импорт .fig')}
        </FileButton>
      </div>
      <div className={styles.tools}>
        <TextField
          type="search"
          icon={<MagnifyingGlassIcon />}
          aria-label={translate('Найти дизайн')}
          placeholder={translate('Найти дизайн')}
          value={query}
          onChange={({ target }) => setQuery(target.value)}
        />
        <IconButton
          label={translate('Синхронизировать дизайны')}
          disabled={!isServed || isWaiting}
          onClick={library.sync}
        >
          {isSyncing ? <Spinner /> : <ArrowsClockwiseIcon />}
        </IconButton>
        <small role="status" className={styles.status}>
          {isBusy ? (
            <>
              <Spinner /> {translate('Открываем редактор дизайна…')}
            </>
          ) : (
            translate(isServed ? 'Автоматическая синхронизация включена' : 'Дизайны сохраняются на этом устройстве')
          )}
        </small>
      </div>
      <h2 className="unseen">{translate('Ваши дизайны')}</h2>
      {error && !leaving && <ErrorLine text={translate(error)} />}
      {children}
      {found.length > 0 ? (
        <CardGrid>
          {found.map((design) => (
            <DesignCard
              key={design.id}
              library={library}
              design={design}
              isWaiting={isWaiting}
              wasOpen={design.id === closedId}
            />
          ))}
        </CardGrid>
      ) : (
        isListed && (
          <EmptyState
            icon={<FrameCornersIcon />}
            title={translate(query.trim() ? 'Дизайны не найдены' : 'Ваш следующий экран начинается здесь')}
            text={translate(
              query.trim()
                ? 'Попробуйте другое название.'
                : 'Откройте файл .fig или создайте дизайн с нуля. Страницы и слои останутся редактируемыми.',
            )}
          />
        )
      )}
      {/* Below the cards, once one knows them: it would jump. */}
      {isListed && (
        <p className={styles.note}>
          {translate(
            'Фреймы, текст, векторы, компоненты и авторазметка. Выберите элементы и нажмите «Анимировать», чтобы продолжить в Frestovane.',
          )}
        </p>
      )}
      {leaving && <DesignDeletion library={library} design={leaving} isWaiting={isWaiting} error={error} />}
    </section>
  );
}
