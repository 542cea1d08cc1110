/*
 * Listens on the window for dragged files and leaves links to `holdLinks`. `isOver` is local and
 * drives the invitation to let go, while `isOpeningFile` comes from the studio and takes
 * precedence over it.
 */
import { useEffect, useState } from 'react';
import { isModalOpen, translate } from '#platform';
import { Spinner } from '#platform/ui';
import { useStudio } from '../studio/useStudio';
import styles from './DropToOpen.module.css';
import { holdLinks } from './holdLinks';

/** Opens files that are dropped anywhere on the pages, and covers them while they are read. The browser would show it in the studio's place. */
export function DropToOpen() {
  const { imports, pages, store } = useStudio();
  const isOpening = useStudio((state) => state.isOpeningFile);
  const [isOver, setOver] = useState(false);

  useEffect(() => {
    const listening = new AbortController();
    const { signal } = listening;
    const take = (event: DragEvent) => {
      // False has two meanings here: the event isn't ours, or it was taken but nothing may open.
      // `preventDefault` therefore comes before the check for open work or a dialog. That check
      // reads the store at the time of the event, so the listeners needn't be renewed when work
      // opens.
      if (event.defaultPrevented || !event.dataTransfer?.types.includes('Files')) return false;
      event.preventDefault();
      return !store.getState().openWork && !isModalOpen();
    };
    const drop = (event: DragEvent) => {
      setOver(false);
      if (take(event)) imports.openDropped([...(event.dataTransfer?.files ?? [])]);
    };
    window.addEventListener('dragover', (event) => setOver(take(event)), { signal });
    // `relatedTarget` is null when the pointer leaves the window; moving between elements gives
    // one, and the cover stays.
    window.addEventListener('dragleave', ({ relatedTarget }) => relatedTarget ?? setOver(false), { signal });
    window.addEventListener('drop', drop, { signal });
    return () => listening.abort();
  }, [imports, store]);
  useEffect(() => holdLinks(() => pages.notify(onlyAddress)), [pages]);

  if (isOpening)
    return (
      <p role="status" className={styles.opening}>
        <Spinner /> {translate('Открываем файл…')}
      </p>
    );
  return (
    isOver && (
      <p role="status" className={styles.target}>
        {translate('Отпустите файл, чтобы открыть его')}
      </p>
    )
  );
}

const onlyAddress =
  'Браузер передал только адрес. Скопируйте картинку на её странице и вставьте её в проект или дизайн.';
