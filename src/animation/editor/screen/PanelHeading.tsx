import { CaretLeftIcon } from '@phosphor-icons/react/dist/csr/CaretLeft';
import { translate } from '#app';
import { IconButton } from '#app/ui';
import { findLayer } from '../layers/findLayer';
import { useEditor } from '../useEditor';
import { openPanelOf } from './openPanelOf';
import styles from './PanelHeading.module.css';

/** Says which panel has taken the timeline's place, and leads back to it. */
export function PanelHeading() {
  const editor = useEditor();
  const { panel, subject } = useEditor((state) => ({
    panel: openPanelOf(state),
    subject: findLayer(editor, state.selectedLayerId)?.name ?? state.view.title,
  }));
  if (panel === 'timeline') return null;
  return (
    <header className={styles.heading}>
      <IconButton
        label="Вернуться к таймлайну"
        onClick={() => editor.store.setState({ effectsOpen: false, activePanel: 'timeline' })}
      >
        <CaretLeftIcon />
      </IconButton>
      <h2>{translate(titles[panel])}</h2>
      {/* The effects name their layer themselves. */}
      {panel !== 'effects' && <p>{subject}</p>}
    </header>
  );
}

const titles = { effects: 'Эффекты', layers: 'Слои', properties: 'Свойства' };
