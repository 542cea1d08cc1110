/*
 * Turns a command id into a menu entry. The label, keys, usability and action come from
 * `designCommands`, the icon from `commandIcons`, and a click runs the command through
 * `shell.act`, wrapped in `closing`.
 */
import type { Editor } from '#design/editor';
import { formatShortcut, translate } from '#platform';
import { type ClosingMenu, MenuItem } from '#platform/ui';
import type { DesignShell } from '../shell/createDesignShell';
import { commandIcons, type ShownCommandId } from './commandIcons';
import { designCommands } from './designCommands';

interface CommandItemProps {
  shell: DesignShell;
  editor: Editor;
  id: ShownCommandId;
  /** For menus that don't close by themselves. */
  closing?: ClosingMenu;
}

/** A command in a menu. */
export function CommandItem({ shell, editor, id, closing = (act) => act }: CommandItemProps) {
  const command = designCommands.find((each) => each.id === id);
  if (!command) return null;
  // Of several keys the first is shown: 'bring-forward' shows Mod+], not ].
  const [shortcut] = command.keys ?? [];
  // A command without `isUsable` gives undefined here and stays enabled.
  const isDisabled = command.isUsable?.(editor) === false;
  // Asked only for a disabled command; a reason found here takes the shortcut's place.
  const obstacle = isDisabled && command.obstacle?.(editor);
  const Icon = commandIcons[id];
  return (
    <MenuItem
      icon={<Icon />}
      dangerous={id === 'delete'}
      disabled={isDisabled}
      {...(obstacle ? { obstacle: translate(obstacle) } : shortcut && { shortcut: formatShortcut(shortcut) })}
      onClick={closing(() => shell.act(() => command.run(editor, shell)))}
    >
      {translate(command.label)}
    </MenuItem>
  );
}
