import type { DesignShell } from '../shell/createDesignShell';
import { type DesignCommandId, designCommands } from './designCommands';

/** What a button does is what the palette's row does. */
export function runDesignCommand(shell: DesignShell, id: DesignCommandId): void {
  const command = designCommands.find((each) => each.id === id);
  if (command) shell.act((editor) => command.run(editor, shell));
}
