import { translate } from '#platform';
import { Button, ProgressBar } from '#platform/ui';
import { useEditor } from '../../useEditor';
import styles from './ImportStatus.module.css';

/** How far the files are that come into the project. Those that take long can be given up. */
export function ImportStatus() {
  const { imports } = useEditor();
  const progress = useEditor((state) => state.importProgress);
  return (
    <div className={styles.status}>
      {progress ? (
        <ProgressBar text={translate('Импорт…')} share={progress} />
      ) : (
        <span role="status">{translate('Импорт…')}</span>
      )}
      <Button onClick={imports.cancelImport}>{translate('Отмена')}</Button>
    </div>
  );
}
