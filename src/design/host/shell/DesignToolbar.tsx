import type { Editor } from '#design/editor';
import { labelWithShortcut, translate } from '#platform';
import { IconButton } from '#platform/ui';
import type { DesignShell } from './createDesignShell';
import styles from './DesignToolbar.module.css';
import { designTools, takeTool } from './designTools';

/** What a press on the canvas does. */
export function DesignToolbar({ shell, editor }: { shell: DesignShell; editor: Editor }) {
  return (
    <div role="toolbar" aria-label={translate('Инструменты дизайна')} data-floating className={styles.bar}>
      {designTools.map(({ tool, label, Icon, shortcut }) => (
        <IconButton
          key={tool}
          label={labelWithShortcut(label, shortcut)}
          aria-pressed={tool === editor.state.activeTool}
          onClick={() => shell.act(() => takeTool(editor, tool))}
        >
          <Icon size={20} weight={tool === editor.state.activeTool ? 'fill' : 'regular'} />
        </IconButton>
      ))}
    </div>
  );
}
