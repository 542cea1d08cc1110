import { useLayoutEffect, useState } from 'react';
import { useStore } from 'zustand';
import { translate } from '#platform';
import { drawingLibraryShare } from '#platform/drawing';
import { classNames, ProgressBar, Spinner } from '#platform/ui';
import styles from './DesignEditorShell.module.css';

/** Stands over the board while a design or files come in. On a slow line a first design waits for the drawing library, and says how long. */
export function BoardStatus({ isOpening, isCovered = false }: { isOpening: boolean; isCovered?: boolean }) {
  const share = useStore(drawingLibraryShare);
  const [since] = useState(() => shownSince ?? performance.now());
  const [delay] = useState(() => Math.round(since + patience - performance.now()));
  useLayoutEffect(() => {
    shownSince = since;
    return () => {
      shownSince = undefined;
    };
  }, [since]);
  const text = translate(isOpening ? 'Открываем дизайн…' : 'Обрабатываем файлы…');
  const isLoading = isOpening && share > 0;
  return (
    <div
      role={isLoading ? undefined : 'status'}
      className={classNames(styles.working, isLoading && styles.loading, isCovered && styles.covered)}
      style={{ animationDelay: `${delay}ms` }}
    >
      {isLoading ? (
        <ProgressBar text={text} share={share} />
      ) : (
        <>
          <Spinner /> {text}
        </>
      )}
    </div>
  );
}

/** What is done in a moment says nothing. */
const patience = 400;

/** The editor that comes goes on with what stands in its place, as if it were the same. */
let shownSince: number | undefined;
