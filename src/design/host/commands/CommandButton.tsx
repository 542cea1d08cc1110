import type { Editor } from '#design/editor';
import { labelWithShortcut } from '#platform';
import { IconButton } from '#platform/ui';
import type { DesignShell } from '../shell/createDesignShell';
import { commandIcons, type ShownCommandId } from './commandIcons';
import { designCommands } from './designCommands';

interface CommandButtonProps {
  shell: DesignShell;
  editor: Editor;
  id: ShownCommandId;
}

/** A command that is always at hand. */
export function CommandButton({ shell, editor, id }: CommandButtonProps) {
  const command = designCommands.find((each) => each.id === id);
  if (!command) return null;
  const Icon = commandIcons[id];
  return (
    <IconButton
      label={labelWithShortcut(command.label, command.keys?.[0])}
      disabled={command.isUsable?.(editor) === false}
      onMouseDown={(event) => {
        // Whoever types goes on with it, and a phone keeps its keyboard open.
        if (editor.state.editingTextId) event.preventDefault();
      }}
      onClick={() => shell.act(() => command.run(editor, shell))}
    >
      <Icon />
    </IconButton>
  );
}
