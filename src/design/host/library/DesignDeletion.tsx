/*
 * Asks for confirmation in a dialog whose warning depends on what would be lost. A conflict over a
 * design that isn't gone costs only the local copy with its edits; otherwise the text speaks of
 * library and cloud. Closing passes null to `askToDelete`.
 */
import { translate } from '#platform';
import { DeletionDialog, ErrorLine } from '#platform/ui';
import type { DesignLibrary } from './createDesignLibrary';
import styles from './DesignLibraryScreen.module.css';
import type { DesignEntry } from './listDesignEntries';

interface DesignDeletionProps {
  library: DesignLibrary;
  design: DesignEntry;
  isWaiting: boolean;
  error: string;
}

/** Asks before a design goes. */
export function DesignDeletion({ library, design, isWaiting, error }: DesignDeletionProps) {
  // `library.remove` is handed over without its object, so it can't rely on `this`.
  return (
    <DeletionDialog
      title={translate('Удалить дизайн')}
      busy={isWaiting}
      onDelete={library.remove}
      onClose={() => library.askToDelete(null)}
    >
      <b>{design.title}</b>
      <p className={styles.text}>
        {translate(
          design.conflict && !design.isGone
            ? 'Удалится только локальная копия дизайна. Последние правки есть только в ней. Это нельзя отменить.'
            : 'Дизайн будет удалён из библиотеки и облака. Это нельзя отменить. Анимации, созданные из него, сохранятся.',
        )}
      </p>
      {error && <ErrorLine text={translate(error)} />}
    </DeletionDialog>
  );
}
