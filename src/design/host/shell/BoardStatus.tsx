import { useStore } from 'zustand';
import { translate } from '#platform';
import { drawingLibraryShare } from '#platform/drawing';
import { classNames, ProgressBar, Spinner } from '#platform/ui';
import styles from './DesignEditorShell.module.css';

/** Stands over the board while a design or files come in. On a slow line a first design waits for the drawing library, and says how long. */
export function BoardStatus({ isOpening }: { isOpening: boolean }) {
  const share = useStore(drawingLibraryShare);
  const text = translate(isOpening ? 'Открываем дизайн…' : 'Обрабатываем файлы…');
  if (isOpening && share)
    return (
      <div className={classNames(styles.working, styles.loading)}>
        <ProgressBar text={text} share={share} />
      </div>
    );
  return (
    <p role="status" className={styles.working}>
      <Spinner /> {text}
    </p>
  );
}
