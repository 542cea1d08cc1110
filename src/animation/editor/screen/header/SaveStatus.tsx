import { translate } from '#platform';
import { asksForCopy } from '../../saving/saveOutcome';
import { useEditor } from '../../useEditor';
import styles from './SaveStatus.module.css';

/** Says that the project is being saved for the last time, or what went wrong with saving. Where the cloud has another version, a press makes the copy that it asks for. */
export function SaveStatus() {
  const editor = useEditor();
  const status = useEditor(({ saveStatus, closing }) => saveStatus || (closing ? 'Сохранение…' : ''));
  const text = translate(status);
  return (
    status && (
      <p role="status" className={styles.status}>
        {asksForCopy(status) ? (
          <button type="button" onClick={() => editor.services.onLocalCopy(editor.state.project)}>
            {text}
          </button>
        ) : (
          text
        )}
      </p>
    )
  );
}
