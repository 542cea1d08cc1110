/*
 * Lists the project's compositions and media, and filters both with one search text. The lists
 * come from a deferred copy of the project, and the matches are worked out again at each render.
 * The headings count what the project holds, not what the search found. Rows carry out their own
 * presses, while the buttons here open sheets of the screen.
 */
import { ImagesIcon } from '@phosphor-icons/react/dist/csr/Images';
import { MagnifyingGlassIcon } from '@phosphor-icons/react/dist/csr/MagnifyingGlass';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { useDeferredValue, useMemo, useState } from 'react';
import { isClip, namedCompositions } from '#animation/document';
import { textMatches } from '#basics';
import { translate } from '#platform';
import { Button, EmptyState, IconButton, TextField } from '#platform/ui';
import { isLibraryFull } from '../../compositions/isLibraryFull';
import { useEditor } from '../../useEditor';
import { PanelTitle } from '../PanelTitle';
import { CompositionRow } from './CompositionRow';
import { MediaRow } from './MediaRow';
import styles from './ProjectContents.module.css';
import { mediaMatches, projectMedia } from './projectMedia';

/** What the whole project consists of, with a search. */
export function ProjectContents() {
  const { screen } = useEditor();
  const isReadOnly = useEditor((state) => state.isReadOnly);
  // A drag on the canvas changes the project at every move; this list may come later.
  const project = useDeferredValue(useEditor((state) => state.project));
  // Lives in this component alone, so the search starts empty whenever the list is mounted anew.
  const [query, setQuery] = useState('');
  // Gathering goes through the layers of every listed composition, so it is repeated when the
  // deferred project changes and not at every typed letter.
  const media = useMemo(() => projectMedia(project), [project]);
  const isFull = isLibraryFull({ project, compositionId: useEditor((state) => state.compositionId) });
  // Clips stand among the media.
  const library = namedCompositions(project).filter((composition) => !isClip(composition));

  // The main composition isn't in `library`: it goes by the project's title and has `null` for its
  // id. That is why the heading adds one, so three named compositions that aren't clips give a
  // count of 4.
  const isMainShown = textMatches(project.title, query);
  const compositions = library.filter(({ name }) => textMatches(name, query));
  // An item is matched by its layer's name, its composition's name and its format together, so
  // searching for a composition also brings up the media in it.
  const foundMedia = media.filter((item) => mediaMatches(item, query));
  // Looks at the results, whereas the invitation to import looks at all media and needs a blank
  // query. In a project without media, a query that matches the title shows neither message.
  const isSomethingFound = isMainShown || compositions.length > 0 || foundMedia.length > 0;
  return (
    <div className={styles.contents}>
      <TextField
        type="search"
        icon={<MagnifyingGlassIcon />}
        aria-label={translate('Поиск в проекте')}
        placeholder={translate('Поиск в проекте')}
        value={query}
        onChange={({ target }) => setQuery(target.value)}
      />
      <header className={styles.heading}>
        <PanelTitle isPart count={library.length + 1}>
          {translate('Композиции')}
        </PanelTitle>
        <IconButton
          label={translate('Новая композиция')}
          disabled={isReadOnly || isFull}
          onClick={() => screen.openSheet('compositionLibrary')}
        >
          <PlusIcon />
        </IconButton>
      </header>
      {isMainShown && <CompositionRow id={null} name={project.title} frame={project} />}
      {compositions.map((composition) => (
        <CompositionRow key={composition.id} id={composition.id} name={composition.name} frame={composition} />
      ))}
      <header className={styles.heading}>
        <PanelTitle isPart count={media.length}>
          {translate('Медиа')}
        </PanelTitle>
      </header>
      {foundMedia.map((item) => (
        <MediaRow key={`${item.compositionId ?? 'main'} ${item.layer.id}`} item={item} />
      ))}
      {!media.length && !query.trim() && (
        <EmptyState
          title={translate('В проекте пока нет медиа.')}
          text={translate('Импортируйте изображения и анимации.')}
        >
          <Button kind="quiet" icon={<ImagesIcon />} disabled={isReadOnly} onClick={() => screen.openSheet('insert')}>
            {translate('Импорт')}
          </Button>
        </EmptyState>
      )}
      {!isSomethingFound && <p role="status">{translate('Ничего не найдено. Попробуйте другое название.')}</p>}
    </div>
  );
}
