import type { ReactNode } from 'react';
import type { Editor } from '#design/editor';
import { labelWithShortcut } from '#platform';
import { IconButton } from '#platform/ui';
import type { DesignShell } from '../shell/createDesignShell';
import { type DesignCommandId, designCommands } from './designCommands';

interface CommandButtonProps {
  shell: DesignShell;
  editor: Editor;
  id: DesignCommandId;
  /** The icon. */
  children: ReactNode;
}

/** A command that is always at hand. */
export function CommandButton({ shell, editor, id, children }: CommandButtonProps) {
  const command = designCommands.find((each) => each.id === id);
  if (!command) return null;
  return (
    <IconButton
      label={labelWithShortcut(command.label, command.keys?.[0])}
      disabled={command.isUsable?.(editor) === false}
      onClick={() => shell.act(() => command.run(editor, shell))}
    >
      {children}
    </IconButton>
  );
}
