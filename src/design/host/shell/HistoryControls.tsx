/*
 * Floats the undo and redo buttons side by side. Both are named only by command id, so what they
 * do and when is left to the command button.
 */
import type { Editor } from '#design/editor';
import { CommandButton } from '../commands/CommandButton';
import type { DesignShell } from './createDesignShell';

interface HistoryControlsProps {
  shell: DesignShell;
  editor: Editor;
  className?: string;
}

export function HistoryControls({ shell, editor, className }: HistoryControlsProps) {
  return (
    <div data-floating className={className}>
      <CommandButton shell={shell} editor={editor} id="undo" />
      <CommandButton shell={shell} editor={editor} id="redo" />
    </div>
  );
}
