import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { type ReactNode, useRef, useState } from 'react';
import { translate } from '../texts/translate';
import { classNames } from './classNames';
import { closeBeside } from './closeBeside';
import { IconButton } from './IconButton';
import styles from './ModalDialog.module.css';
import { useModalSurface } from './useModalSurface';
import { useScreenOn } from './useScreenOn';
import { useSoftLeave } from './useSoftLeave';

interface ModalDialogProps {
  title: string;
  children: ReactNode;
  /** Escape, the close button and a press beside the dialog ask for it. */
  onClose(): void;
  wide?: boolean;
  /** While it works on what was asked for, it doesn't shrink under the hand that has just pressed something. */
  isWaiting?: boolean;
  /** While it makes or reads something for long, a press beside it does nothing: people touch the screen to keep it on. */
  isWorking?: boolean;
  /** While it shows what nobody has answered yet and what would be lost with it, a press beside it does nothing either. */
  isUnanswered?: boolean;
  className?: string;
}

/** A dialog; on a phone, a sheet on the lower edge. */
export function ModalDialog(props: ModalDialogProps) {
  const { title, children, onClose, wide = false, className = '' } = props;
  const { isWaiting = false, isWorking = false, isUnanswered = false } = props;
  const backdrop = useRef<HTMLDivElement>(null);
  const dialog = useRef<HTMLDivElement>(null);
  const [keptHeight, setKeptHeight] = useState<number>();
  // The page still shows what stood there before.
  if (isWaiting !== (keptHeight !== undefined))
    setKeptHeight(isWaiting ? (dialog.current?.offsetHeight ?? 0) : undefined);
  useModalSurface(dialog, onClose);
  useSoftLeave(backdrop, styles.leaving);
  useScreenOn(isWorking);
  return (
    <div
      ref={backdrop}
      className={styles.backdrop}
      data-dims=""
      onPointerDown={isWorking || isUnanswered ? undefined : closeBeside(onClose)}
    >
      <div
        ref={dialog}
        role="dialog"
        aria-modal="true"
        aria-label={title}
        tabIndex={-1}
        className={classNames('roomy', styles.dialog, wide && styles.wide, className)}
        style={keptHeight ? { minHeight: `min(${keptHeight}px, var(--most-height))` } : undefined}
      >
        <div className={styles.header}>
          <h2>{title}</h2>
          <IconButton label={translate('Закрыть')} onClick={onClose}>
            <XIcon />
          </IconButton>
        </div>
        <div className={styles.content}>{children}</div>
      </div>
    </div>
  );
}

/** The answers of a dialog, the main one last. */
export function DialogActions({ children }: { children: ReactNode }) {
  return <div className={styles.actions}>{children}</div>;
}

/** Lines that lead further. Their icons stand below the dialog's title. */
export function DialogRows({ children }: { children: ReactNode }) {
  return <div className={styles.rows}>{children}</div>;
}
