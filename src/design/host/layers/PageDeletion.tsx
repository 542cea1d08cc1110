import { createPortal } from 'react-dom';
import { translate } from '#platform';
import { Button, DialogActions, ModalDialog } from '#platform/ui';

interface PageDeletionProps {
  name: string;
  onDelete(): void;
  onClose(): void;
}

/** Asks before a page goes with its layers: no step of the history brings it back. */
export function PageDeletion({ name, onDelete, onClose }: PageDeletionProps) {
  return createPortal(
    <ModalDialog title={translate('Удалить страницу')} onClose={onClose}>
      <b>{name}</b>
      <p>{translate('Страница удалится вместе со всеми слоями. Отменить это нельзя.')}</p>
      <DialogActions>
        <Button onClick={onClose}>{translate('Отмена')}</Button>
        <Button kind="danger" onClick={onDelete}>
          {translate('Удалить')}
        </Button>
      </DialogActions>
    </ModalDialog>,
    // On a phone the buttons of the panels lie above these.
    document.querySelector('[data-design-editor]') ?? document.body,
  );
}
