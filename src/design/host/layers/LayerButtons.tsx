/*
 * Lays out a fixed row of command buttons, handing each one the shell and the editor.
 */
import type { Editor } from '#design/editor';
import { CommandButton } from '../commands/CommandButton';
import type { DesignShell } from '../shell/createDesignShell';
import styles from './LayerButtons.module.css';

/** What is done most with the selected layers, also by a finger. */
export function LayerButtons({ shell, editor }: { shell: DesignShell; editor: Editor }) {
  return (
    <div className={styles.buttons}>
      {buttons.map((id) => (
        <CommandButton key={id} shell={shell} editor={editor} id={id} />
      ))}
    </div>
  );
}

/**
 * The buttons stand in this order. `as const` keeps the ids literal, so they can be checked
 * against the known commands.
 */
const buttons = ['copy', 'cut', 'paste', 'group', 'duplicate', 'bring-forward', 'send-backward', 'delete'] as const;
