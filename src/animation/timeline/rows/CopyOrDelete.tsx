/*
 * Renders two icon buttons that pass 'duplicate' and 'delete' to the layer action callback of the
 * timeline's owner. A button is disabled when the callback is absent or its own flag is false.
 * Deletion runs inside removeWithFocus, which gets the pressed button along with the action.
 */
import { CopyIcon } from '@phosphor-icons/react/dist/csr/Copy';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import { IconButton, removeWithFocus } from '#platform/ui';
import { useOwner } from '../panel/useTimeline';

interface CopyOrDeleteProps {
  /** Finished texts. */
  copyLabel: string;
  deleteLabel: string;
  canCopy: boolean;
  canDelete: boolean;
}

/** What is done to layers most often: more of them, or less. */
export function CopyOrDelete({ copyLabel, deleteLabel, canCopy, canDelete }: CopyOrDeleteProps) {
  // Both buttons stay on the page without this callback, merely disabled.
  const onLayerAction = useOwner((input) => input.onLayerAction);
  return (
    <>
      <IconButton label={copyLabel} disabled={!onLayerAction || !canCopy} onClick={() => onLayerAction?.('duplicate')}>
        <CopyIcon />
      </IconButton>
      <IconButton
        label={deleteLabel}
        disabled={!onLayerAction || !canDelete}
        onClick={({ currentTarget }) => removeWithFocus(currentTarget, () => onLayerAction?.('delete'))}
      >
        <TrashIcon />
      </IconButton>
    </>
  );
}
