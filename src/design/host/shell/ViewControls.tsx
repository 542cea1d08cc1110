import { ArrowsOutIcon } from '@phosphor-icons/react/dist/csr/ArrowsOut';
import { MinusIcon } from '@phosphor-icons/react/dist/csr/Minus';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { RulerIcon } from '@phosphor-icons/react/dist/csr/Ruler';
import type { Editor } from '#design/editor';
import { labelWithShortcut } from '#platform';
import { IconButton } from '#platform/ui';
import { runDesignCommand } from '../commands/runDesignCommand';
import type { DesignShell } from './createDesignShell';
import styles from './ViewControls.module.css';

/** How much of the canvas shows, and what lies over it. */
export function ViewControls({ shell, editor }: { shell: DesignShell; editor: Editor }) {
  const { zoom, selectedIds, showRulers } = editor.state;
  return (
    <div className={styles.view}>
      <IconButton
        className={styles.desk}
        label={labelWithShortcut('Линейки', 'Shift+R')}
        aria-pressed={showRulers}
        active={showRulers}
        onClick={() => runDesignCommand(shell, 'toggle-rulers')}
      >
        <RulerIcon />
      </IconButton>
      <IconButton label={labelWithShortcut('Уменьшить', 'Mod+-')} onClick={() => runDesignCommand(shell, 'zoom-out')}>
        <MinusIcon />
      </IconButton>
      <button
        type="button"
        className={styles.zoom}
        title={labelWithShortcut('Вместить всё', 'Shift+1')}
        onClick={() => runDesignCommand(shell, 'zoom-fit')}
      >
        {Math.round(zoom * 100)}%
      </button>
      <IconButton label={labelWithShortcut('Увеличить', 'Mod+=')} onClick={() => runDesignCommand(shell, 'zoom-in')}>
        <PlusIcon />
      </IconButton>
      <IconButton
        className={styles.desk}
        label={labelWithShortcut('Перейти к выделенному', 'Shift+2')}
        disabled={!selectedIds.size}
        onClick={() => runDesignCommand(shell, 'zoom-selection')}
      >
        <ArrowsOutIcon />
      </IconButton>
    </div>
  );
}
