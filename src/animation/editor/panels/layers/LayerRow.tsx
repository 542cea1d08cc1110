/*
 * Draws one layer of the list: its icon, name and number of keys, and the switches for visibility
 * and lock. Presses go to the editor's `layers` service, and the changed layer comes back through
 * the props; the row itself only remembers whether its name is being edited. `data-layer` is how
 * the list and the row drag find a row and its layer again.
 */
import { EyeIcon } from '@phosphor-icons/react/dist/csr/Eye';
import { EyeSlashIcon } from '@phosphor-icons/react/dist/csr/EyeSlash';
import { LockSimpleIcon } from '@phosphor-icons/react/dist/csr/LockSimple';
import { LockSimpleOpenIcon } from '@phosphor-icons/react/dist/csr/LockSimpleOpen';
import { useState } from 'react';
import type { Layer } from '#animation/document';
import { translate, translateCount } from '#platform';
import { classNames, IconButton, passFocusOn, remembered } from '#platform/ui';
import { useEditor } from '../../useEditor';
import { RowButton } from '../PanelRow';
import rowStyles from '../PanelRow.module.css';
import { LayerIcon } from './LayerIcon';
import { LayerNameField } from './LayerNameField';
import styles from './LayerRow.module.css';
import type { DropPlace } from './useRowDrag';

interface LayerRowProps {
  layer: Layer;
  isSelected: boolean;
  /** The one row that Tab reaches. */
  isTabStop: boolean;
  /** A dragged row would land here. */
  drop: DropPlace['edge'] | undefined;
}

export const LayerRow = remembered(function LayerRow({ layer, isSelected, isTabStop, drop }: LayerRowProps) {
  const { layers } = useEditor();
  const [isRenaming, setRenaming] = useState(false);
  const { id, name, visible, locked } = layer;
  // The switches share the row's tab index, so Tab visits the name and both switches of one row
  // and then leaves the list, however many layers there are.
  const tabIndex = isTabStop ? 0 : -1;
  const rename = () => setRenaming(true);
  // A row can't be dragged while it is renamed, so the mouse can mark text in the field. The
  // switches are draggable themselves: a drag that begins on one has the switch as its target, not
  // the row, and `useRowDrag` cancels it.
  return (
    <li
      ref={passFocusOn}
      className={classNames(
        rowStyles.row,
        isSelected && rowStyles.chosen,
        styles.row,
        !visible && styles.hidden,
        drop && styles[drop],
      )}
      data-layer={id}
      draggable={!isRenaming}
    >
      {isRenaming ? (
        <div className={rowStyles.main}>
          <LayerIcon layer={layer} />
          <LayerNameField layer={layer} onDone={() => setRenaming(false)} />
        </div>
      ) : (
        <RowButton
          icon={<LayerIcon layer={layer} />}
          notes={[translateCount(countKeys(layer), 'keys')]}
          aria-pressed={isSelected}
          tabIndex={tabIndex}
          onClick={(event) => layers.selectLayer(id, event.shiftKey || event.ctrlKey || event.metaKey)}
          onDoubleClick={rename}
          onKeyDown={({ key }) => key === 'F2' && rename()}
        >
          {name}
        </RowButton>
      )}
      <IconButton
        label={translate(visible ? 'Скрыть {name}' : 'Показать {name}', { name })}
        tabIndex={tabIndex}
        className={styles.switch}
        draggable // in place of its row
        onClick={() => layers.toggleLayer(id, 'visible')}
      >
        {visible ? <EyeIcon /> : <EyeSlashIcon />}
      </IconButton>
      <IconButton
        label={translate(locked ? 'Разблокировать {name}' : 'Заблокировать {name}', { name })}
        tabIndex={tabIndex}
        className={styles.switch}
        draggable // in place of its row
        onClick={() => layers.toggleLayer(id, 'locked')}
      >
        {locked ? <LockSimpleIcon weight="fill" /> : <LockSimpleOpenIcon />}
      </IconButton>
    </li>
  );
});

/**
 * Adds up the lengths of the layer's own tracks: two keys for x and one for y give 3, no tracks
 * give 0. Keys of its effects are kept in the effects and don't count.
 */
function countKeys({ tracks }: Layer): number {
  return Object.values(tracks).reduce((count, track) => count + track.length, 0);
}
