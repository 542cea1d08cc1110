import { createPortal } from 'react-dom';
import { translate } from '#platform';
import { DeletionDialog } from '#platform/ui';

interface PageDeletionProps {
  name: string;
  onDelete(): void;
  onClose(): void;
}

/** Asks before a page goes with its layers: no step of the history brings it back. */
export function PageDeletion({ name, onDelete, onClose }: PageDeletionProps) {
  return createPortal(
    <DeletionDialog title={translate('Удалить страницу')} onDelete={onDelete} onClose={onClose}>
      <b>{name}</b>
      <p>{translate('Страница удалится вместе со всеми слоями. Отменить это нельзя.')}</p>
    </DeletionDialog>,
    // On a phone the buttons of the panels lie above these.
    document.querySelector('[data-design-editor]') ?? document.body,
  );
}
