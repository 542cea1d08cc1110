import { ArrowDownIcon } from '@phosphor-icons/react/dist/csr/ArrowDown';
import { ArrowUpIcon } from '@phosphor-icons/react/dist/csr/ArrowUp';
import { BoundingBoxIcon } from '@phosphor-icons/react/dist/csr/BoundingBox';
import { ClipboardTextIcon } from '@phosphor-icons/react/dist/csr/ClipboardText';
import { CopyIcon } from '@phosphor-icons/react/dist/csr/Copy';
import { CopySimpleIcon } from '@phosphor-icons/react/dist/csr/CopySimple';
import { ScissorsIcon } from '@phosphor-icons/react/dist/csr/Scissors';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import type { Editor } from '#design/editor';
import { CommandButton } from '../commands/CommandButton';
import type { DesignShell } from '../shell/createDesignShell';
import styles from './LayerButtons.module.css';

/** What is done most with the selected layers, also by a finger. */
export function LayerButtons({ shell, editor }: { shell: DesignShell; editor: Editor }) {
  return (
    <div className={styles.buttons}>
      {buttons.map(([id, Icon]) => (
        <CommandButton key={id} shell={shell} editor={editor} id={id}>
          <Icon />
        </CommandButton>
      ))}
    </div>
  );
}

/** By the ids of the commands. */
const buttons = [
  ['copy', CopyIcon],
  ['cut', ScissorsIcon],
  ['paste', ClipboardTextIcon],
  ['group', BoundingBoxIcon],
  ['duplicate', CopySimpleIcon],
  ['bring-forward', ArrowUpIcon],
  ['send-backward', ArrowDownIcon],
  ['delete', TrashIcon],
] as const;
