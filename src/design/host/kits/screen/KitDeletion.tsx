import { useStore } from 'zustand';
import { translate } from '#platform';
import { Button, DialogActions, ModalDialog } from '#platform/ui';
import type { KitShelf, KitShelfState } from './createKitShelf';
import styles from './UiKitsScreen.module.css';

/** Asks before a kit goes. */
export function KitDeletion({ shelf, name, isPublished }: NonNullable<KitShelfState['leaving']> & { shelf: KitShelf }) {
  const isBusy = useStore(shelf.store, (state) => state.isBusy);
  return (
    <ModalDialog
      title={translate(isPublished ? 'Снять публикацию' : 'Удалить с устройства')}
      onClose={() => shelf.askToDelete(null)}
    >
      <p className={styles.text}>
        {translate(
          isPublished
            ? 'Удалить «{name}» из комьюнити? Уже вставленные в проекты компоненты сохранятся.'
            : 'Удалить «{name}» из локальной библиотеки? Уже вставленные в проекты компоненты сохранятся.',
          { name },
        )}
      </p>
      <DialogActions>
        <Button onClick={() => shelf.askToDelete(null)}>{translate('Отмена')}</Button>
        <Button kind="danger" busy={isBusy} onClick={shelf.remove}>
          {translate('Удалить набор')}
        </Button>
      </DialogActions>
    </ModalDialog>
  );
}
