import { translate } from '#platform';
import { useEditor } from '../../useEditor';
import styles from './SaveStatus.module.css';

/** Says that the project is being saved for the last time, or what went wrong with saving. */
export function SaveStatus() {
  const status = useEditor(({ saveStatus, closing }) => saveStatus || (closing ? 'Сохранение…' : ''));
  return (
    status && (
      <p role="status" className={styles.status}>
        {translate(status)}
      </p>
    )
  );
}
