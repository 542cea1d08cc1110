/*
 * Wraps the canvas in a drop area that hands files to the importer. While the store says that an
 * import runs, the hint is empty and ImportStatus lies beside the children.
 */
import type { ReactNode } from 'react';
import { translate } from '#platform';
import { FileDropArea } from '#platform/ui';
import { useEditor } from '../../useEditor';
import styles from './DropTarget.module.css';
import { ImportStatus } from './ImportStatus';

/** Takes files that are dragged onto the canvas, and lands them where they are dropped. */
export function DropTarget({ children }: { children: ReactNode }) {
  const { imports, view } = useEditor();
  const importing = useEditor((state) => state.importing);
  return (
    <FileDropArea
      className={styles.target}
      hint={importing ? '' : translate('Добавить SVG или изображение в композицию')}
      onDrop={(files, event) => {
        // Goes before newPointAt, so that the view knows where the area is on the page now.
        view.placeStage(event.currentTarget.getBoundingClientRect());
        imports.importFiles(files, view.newPointAt(event));
      }}
    >
      {children}
      {importing && <ImportStatus />}
    </FileDropArea>
  );
}
