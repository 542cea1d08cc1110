import { type DragEvent, type ReactNode, useState } from 'react';
import styles from './FileDropArea.module.css';

interface FileDropAreaProps {
  className?: string | undefined;
  /** Said while files hang over the area, unless it is empty. */
  hint: string;
  /** Otherwise files are refused, and `onRefuse` can say why as soon as they hang over the area. */
  isEnabled?: boolean;
  onRefuse?(): void;
  onDrop(files: File[], event: DragEvent): void;
  children: ReactNode;
}

/** Takes files that are dragged onto what it holds. */
export function FileDropArea({ className, hint, isEnabled = true, onRefuse, onDrop, children }: FileDropAreaProps) {
  const [isOver, setOver] = useState(false);
  const enter = (event: DragEvent) => {
    if (!event.dataTransfer.types.includes('Files')) return;
    event.preventDefault();
    event.dataTransfer.dropEffect = isEnabled ? 'copy' : 'none';
    if (!isEnabled && !isOver) onRefuse?.();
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
    if (isEnabled) onDrop(files, event);
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: whoever drags no files finds the same import in a menu
    <div className={className} onDragOver={enter} onDragLeave={leave} onDrop={drop}>
      {children}
      {isOver && isEnabled && hint && (
        <p role="status" className={styles.hint}>
          {hint}
        </p>
      )}
    </div>
  );
}
