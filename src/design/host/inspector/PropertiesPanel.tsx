import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { useState } from 'react';
import type { Editor } from '#design/editor';
import { translate } from '#platform';
import { classNames, IconButton, remembered } from '#platform/ui';
import type { DesignShell } from '../shell/createDesignShell';
import { useEditorRefresh } from '../shell/useEditorRefresh';
import { createLayerEdits } from './createLayerEdits';
import { inspectLayers } from './InspectedLayers';
import { Inspector } from './Inspector';
import styles from './PropertiesPanel.module.css';

interface PropertiesPanelProps {
  shell: DesignShell;
  editor: Editor;
  /** On a phone, where it lies over the canvas. */
  isOpen: boolean;
  onClose(): void;
}

/** What the selected layers are like, and the variables of the design. */
export const PropertiesPanel = remembered(({ shell, editor, isOpen, onClose }: PropertiesPanelProps) => {
  useEditorRefresh(editor);
  const [edits] = useState(() => createLayerEdits(shell));
  const layers = inspectLayers(editor, shell.act, edits);
  return (
    <aside aria-label={translate('Свойства')} className={classNames(styles.panel, isOpen && styles.open)}>
      <header className={styles.head}>
        <h2>{translate('Свойства')}</h2>
        <IconButton className={styles.close} label={translate('Закрыть панель')} onClick={onClose}>
          <XIcon />
        </IconButton>
      </header>
      <div className={styles.body}>
        {layers ? (
          <Inspector layers={layers} />
        ) : (
          <p className={styles.empty}>{translate('Выберите слой, чтобы увидеть его свойства.')}</p>
        )}
      </div>
    </aside>
  );
});
