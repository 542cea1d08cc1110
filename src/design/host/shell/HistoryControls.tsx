import { ArrowUUpLeftIcon } from '@phosphor-icons/react/dist/csr/ArrowUUpLeft';
import { ArrowUUpRightIcon } from '@phosphor-icons/react/dist/csr/ArrowUUpRight';
import type { Editor } from '#design/editor';
import { labelWithShortcut } from '#platform';
import { IconButton } from '#platform/ui';
import { runDesignCommand } from '../commands/runDesignCommand';
import type { DesignShell } from './createDesignShell';

interface HistoryControlsProps {
  shell: DesignShell;
  editor: Editor;
  className?: string;
}

export function HistoryControls({ shell, editor, className }: HistoryControlsProps) {
  return (
    <div className={className}>
      <IconButton
        label={labelWithShortcut('Отменить действие', 'Mod+Z')}
        disabled={!editor.undo.canUndo}
        onClick={() => runDesignCommand(shell, 'undo')}
      >
        <ArrowUUpLeftIcon />
      </IconButton>
      <IconButton
        label={labelWithShortcut('Повторить действие', 'Mod+Shift+Z')}
        disabled={!editor.undo.canRedo}
        onClick={() => runDesignCommand(shell, 'redo')}
      >
        <ArrowUUpRightIcon />
      </IconButton>
    </div>
  );
}
