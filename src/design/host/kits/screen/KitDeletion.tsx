/*
 * Asks for confirmation and then calls `shelf.remove`, in words that depend on whether the kit is
 * published or on the device. The props shape only the text: no identifier is passed on, because
 * the shelf was told of the kit through `askToDelete`, and closing calls that again with null.
 */
import { useStore } from 'zustand';
import { translate } from '#platform';
import { DeletionDialog } from '#platform/ui';
import type { KitShelf, KitShelfState } from './createKitShelf';
import styles from './UiKitsScreen.module.css';

/** Asks before a kit goes. */
export function KitDeletion({ shelf, name, isPublished }: NonNullable<KitShelfState['leaving']> & { shelf: KitShelf }) {
  const isBusy = useStore(shelf.store, (state) => state.isBusy);
  return (
    <DeletionDialog
      title={translate(isPublished ? 'Снять публикацию' : 'Удалить с устройства')}
      action={translate('Удалить набор')}
      busy={isBusy}
      onDelete={shelf.remove}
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
    </DeletionDialog>
  );
}
