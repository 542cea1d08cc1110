/*
 * Shows the tools as a row of buttons, with the active one pressed and filled. A press takes the
 * tool through `shell.act`.
 */
import type { Editor } from '#design/editor';
import { labelWithShortcut, translate } from '#platform';
import { IconButton } from '#platform/ui';
import type { DesignShell } from './createDesignShell';
import styles from './DesignToolbar.module.css';
import { designTools, rareTools, takeTool } from './designTools';

/** What a press on the canvas does. */
export function DesignToolbar({ shell, editor }: { shell: DesignShell; editor: Editor }) {
  const { activeTool } = editor.state;
  // Undefined while a common tool is active; the row then stays as listed.
  const rare = rareTools.find(({ tool }) => tool === activeTool);
  // An active rare tool replaces the button named by its `place`, so the row shows it without
  // growing longer.
  const tools = designTools.map((each) => (each.tool === rare?.place ? rare : each));
  return (
    <div role="toolbar" aria-label={translate('Инструменты дизайна')} data-floating className={styles.bar}>
      {tools.map(({ tool, label, Icon, shortcut }) => (
        <IconButton
          key={tool}
          label={labelWithShortcut(label, shortcut)}
          aria-pressed={tool === activeTool}
          onClick={() => shell.act(() => takeTool(editor, tool))}
        >
          <Icon size={20} weight={tool === activeTool ? 'fill' : 'regular'} />
        </IconButton>
      ))}
    </div>
  );
}
