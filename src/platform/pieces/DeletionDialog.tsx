import type { ReactNode } from 'react';
import { translate } from '../texts/translate';
import { Button } from './Button';
import { DialogActions, ModalDialog } from './ModalDialog';

interface DeletionDialogProps {
  title: string;
  /** What goes, and what stays. */
  children: ReactNode;
  /** What the button says, if not that something is deleted. */
  action?: string;
  busy?: boolean;
  onDelete(): void;
  onClose(): void;
}

/** Asks before something goes that nothing brings back. */
export function DeletionDialog({ title, children, action, busy = false, onDelete, onClose }: DeletionDialogProps) {
  return (
    <ModalDialog title={title} onClose={onClose}>
      {children}
      <DialogActions>
        <Button disabled={busy} onClick={onClose}>
          {translate('Отмена')}
        </Button>
        <Button kind="danger" busy={busy} onClick={onDelete}>
          {action ?? translate('Удалить')}
        </Button>
      </DialogActions>
    </ModalDialog>
  );
}
