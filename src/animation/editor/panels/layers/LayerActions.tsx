/*
 * Draws four buttons that move, duplicate and delete the chosen layers by calling the editor's
 * `layers` service. Nothing is kept here: the editor's state decides which buttons can be pressed.
 * The steps of 1 and -1 follow the document's order, where a later layer lies higher, so "up" in
 * the reversed list means one place further on in the array.
 */
import { ArrowDownIcon } from '@phosphor-icons/react/dist/csr/ArrowDown';
import { ArrowUpIcon } from '@phosphor-icons/react/dist/csr/ArrowUp';
import { CopyIcon } from '@phosphor-icons/react/dist/csr/Copy';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import { translate } from '#platform';
import { IconButton, removeWithFocus } from '#platform/ui';
import { canEditLayer, canEditLayers } from '../../commands/conditions';
import { useEditor } from '../../useEditor';
import styles from './LayerBars.module.css';

/** What can be done to the chosen layers. */
export function LayerActions() {
  const { layers } = useEditor();
  // Duplicating depends on another condition than moving and deleting, so the copy button can
  // differ from the other three.
  const { canCopy, canChange } = useEditor((state) => ({
    canCopy: canEditLayers(state),
    canChange: canEditLayer(state),
  }));
  return (
    <div className={styles.bar}>
      <IconButton
        label={translate('Переместить слой выше')}
        disabled={!canChange}
        onClick={() => layers.moveSelectedLayerStep(1)}
      >
        <ArrowUpIcon />
      </IconButton>
      <IconButton
        label={translate('Переместить слой ниже')}
        disabled={!canChange}
        onClick={() => layers.moveSelectedLayerStep(-1)}
      >
        <ArrowDownIcon />
      </IconButton>
      <IconButton label={translate('Дублировать слой')} disabled={!canCopy} onClick={layers.duplicateSelectedLayer}>
        <CopyIcon />
      </IconButton>
      <IconButton
        label={translate('Удалить слой')}
        disabled={!canChange}
        onClick={({ currentTarget }) => removeWithFocus(currentTarget, layers.deleteSelectedLayers)}
      >
        <TrashIcon />
      </IconButton>
    </div>
  );
}
