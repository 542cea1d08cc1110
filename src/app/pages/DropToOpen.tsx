import { useEffect, useState } from 'react';
import { isModalOpen, translate } from '#platform';
import { Spinner } from '#platform/ui';
import { useStudio } from '../studio/useStudio';
import styles from './DropToOpen.module.css';

/** Opens a file that is dropped anywhere on the pages, and covers them while it is read. The browser would show it in the studio's place. */
export function DropToOpen() {
  const { imports, store } = useStudio();
  const isOpening = useStudio((state) => state.isOpeningFile);
  const [isOver, setOver] = useState(false);

  useEffect(() => {
    const listening = new AbortController();
    const { signal } = listening;
    const take = (event: DragEvent) => {
      if (event.defaultPrevented || !event.dataTransfer?.types.includes('Files')) return false;
      event.preventDefault();
      const { openWork, isOpeningFile } = store.getState();
      return !openWork && !isOpeningFile && !isModalOpen();
    };
    const drop = (event: DragEvent) => {
      setOver(false);
      if (take(event)) imports.importProjectFile(event.dataTransfer?.files[0]);
    };
    window.addEventListener('dragover', (event) => setOver(take(event)), { signal });
    window.addEventListener('dragleave', ({ relatedTarget }) => relatedTarget ?? setOver(false), { signal });
    window.addEventListener('drop', drop, { signal });
    return () => listening.abort();
  }, [imports, store]);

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
