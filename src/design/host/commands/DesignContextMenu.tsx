import type { Editor } from '#design/editor';
import type { Point } from '#design/scene';
import { formatShortcut, translate } from '#platform';
import { MenuAt, MenuItem } from '#platform/ui';
import type { DesignShell } from '../shell/createDesignShell';
import styles from './DesignContextMenu.module.css';
import { designCommands } from './designCommands';

interface DesignContextMenuProps {
  shell: DesignShell;
  editor: Editor;
  /** In the window. */
  position: Point;
}

/** What can be done with the selected layers, at the pointer. */
export function DesignContextMenu({ shell, editor, position }: DesignContextMenuProps) {
  return (
    <MenuAt {...position} label={translate('Действия со слоями')} onClose={() => shell.showMenu(null)}>
      {menuGroups.map((ids) => (
        <div key={ids[0]} role="presentation" className={styles.group}>
          {ids.flatMap((id) => {
            const command = designCommands.find((each) => each.id === id);
            if (!command) return [];
            const [shortcut] = command.keys ?? [];
            return (
              <MenuItem
                key={id}
                dangerous={id === 'delete'}
                disabled={command.isUsable?.(editor, shell) === false}
                {...(shortcut && { shortcut: formatShortcut(shortcut) })}
                onClick={() => shell.act(() => command.run(editor, shell))}
              >
                {translate(command.label)}
              </MenuItem>
            );
          })}
        </div>
      ))}
    </MenuAt>
  );
}

/** By the ids of the commands. */
const menuGroups = [
  ['copy', 'cut', 'paste', 'duplicate'],
  ['group', 'ungroup', 'frame-selection', 'autolayout', 'component'],
  ['flip-h', 'flip-v'],
  ['bring-front', 'bring-forward', 'send-backward', 'send-back'],
  ['toggle-vis', 'toggle-lock'],
  ['delete'],
];
