import { ArrowUUpLeftIcon } from '@phosphor-icons/react/dist/csr/ArrowUUpLeft';
import { ArrowUUpRightIcon } from '@phosphor-icons/react/dist/csr/ArrowUUpRight';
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
      <CommandButton shell={shell} editor={editor} id="undo">
        <ArrowUUpLeftIcon />
      </CommandButton>
      <CommandButton shell={shell} editor={editor} id="redo">
        <ArrowUUpRightIcon />
      </CommandButton>
    </div>
  );
}
