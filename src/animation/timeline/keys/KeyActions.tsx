/*
 * Draws a group of buttons that act on the whole selection at once, headed by the number of
 * selected keys. The selection and the operations both come from the owner's input, and a press
 * hands the same `selectedKeys` back to one of those operations. No key is changed here and no
 * state is kept.
 */
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import { translate } from '#platform';
import { Button, IconButton, passFocusOn } from '#platform/ui';
import { useOwner } from '../panel/useTimeline';
import styles from './KeyActions.module.css';

/** The most frequent actions for the selected keys. */
export function KeyActions() {
  // The owner may leave out any of the three operations; its button is then disabled. Linear and
  // F9 share `onEaseKeys` and differ only in the easing they pass, so they are disabled together.
  const { selectedKeys, onEaseKeys, onToggleKeyHold, onDeleteKeys } = useOwner((input) => ({
    selectedKeys: input.selectedKeys,
    onEaseKeys: input.onEaseKeys,
    onToggleKeyHold: input.onToggleKeyHold,
    onDeleteKeys: input.onDeleteKeys,
  }));
  return (
    <fieldset ref={passFocusOn} className={styles.keys} aria-label={translate('Действия с ключом')}>
      <strong>{selectedKeys.length}</strong>
      <Button
        kind="quiet"
        data-tooltip={translate('Линейный')}
        disabled={!onEaseKeys}
        onClick={() => onEaseKeys?.(selectedKeys, 'linear')}
      >
        {translate('Линейный')}
      </Button>
      <Button
        kind="quiet"
        data-tooltip="Easy Ease (F9)"
        disabled={!onEaseKeys}
        onClick={() => onEaseKeys?.(selectedKeys, 'ease-in-out')}
      >
        F9
      </Button>
      <Button
        kind="quiet"
        data-tooltip={translate('Переключить Hold')}
        disabled={!onToggleKeyHold}
        onClick={() => onToggleKeyHold?.(selectedKeys)}
      >
        Hold
      </Button>
      <IconButton label={translate('Удалить')} disabled={!onDeleteKeys} onClick={() => onDeleteKeys?.(selectedKeys)}>
        <TrashIcon />
      </IconButton>
    </fieldset>
  );
}
