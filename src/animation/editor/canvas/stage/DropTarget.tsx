import { type DragEvent, type ReactNode, useState } from 'react';
import { translate } from '#platform';
import { useEditor } from '../../useEditor';
import styles from './DropTarget.module.css';
import { ImportStatus } from './ImportStatus';

/** Takes files that are dragged onto the canvas, and lands them where they are dropped. */
export function DropTarget({ children }: { children: ReactNode }) {
  const { imports, view } = useEditor();
  const importing = useEditor((state) => state.importing);
  const [isOver, setOver] = useState(false);
  const enter = (event: DragEvent) => {
    if (!event.dataTransfer.types.includes('Files')) return;
    event.preventDefault();
    event.dataTransfer.dropEffect = 'copy';
    setOver(true);
  };
  const leave = ({ currentTarget, relatedTarget }: DragEvent) => {
    if (!(relatedTarget instanceof Node && currentTarget.contains(relatedTarget))) setOver(false);
  };
  const drop = (event: DragEvent) => {
    const files = [...event.dataTransfer.files];
    if (!files.length) return;
    event.preventDefault();
    setOver(false);
    view.placeStage(event.currentTarget.getBoundingClientRect());
    imports.importFiles(files, view.pointAt(event));
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: whoever drags no files finds the same import in the menu
    <div className={styles.target} onDragOver={enter} onDragLeave={leave} onDrop={drop}>
      {children}
      {importing ? (
        <ImportStatus />
      ) : (
        isOver && (
          <p role="status" className={styles.status}>
            {translate('Добавить SVG или изображение в композицию')}
          </p>
        )
      )}
    </div>
  );
}
