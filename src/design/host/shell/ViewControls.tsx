/*
 * Draws the floating bar for how the canvas is viewed: rulers, zoom, and a menu with further
 * commands and snapping. Zoom and the ruler flag are read from the editor's state but not written
 * here: the buttons name a command by id and run it through the shell. The menu's command items
 * work by id as well, and get the editor in addition. What the menu button passes to its contents
 * as `closing` is handed on to those command items, whereas the snapping items receive the editor
 * alone.
 */
import { DotsThreeIcon } from '@phosphor-icons/react/dist/csr/DotsThree';
import { MinusIcon } from '@phosphor-icons/react/dist/csr/Minus';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { RulerIcon } from '@phosphor-icons/react/dist/csr/Ruler';
import type { Editor } from '#design/editor';
import { labelWithShortcut, translate } from '#platform';
import { IconButton, MenuButton } from '#platform/ui';
import { CommandItem } from '../commands/CommandItem';
import { runDesignCommand } from '../commands/runDesignCommand';
import { MenuPart } from '../menus/MenuPart';
import { SnapItems } from '../menus/SnapItems';
import type { DesignShell } from './createDesignShell';
import styles from './ViewControls.module.css';

/** How much of the canvas shows, and what lies over it. */
export function ViewControls({ shell, editor }: { shell: DesignShell; editor: Editor }) {
  // Both are read at render, so the bar shows a new value only when it is rendered again after a
  // change. Zoom is a factor, where 1 means 100%: 0.756 shows as 76%, rounded for display alone.
  const { zoom, showRulers } = editor.state;
  return (
    <div data-floating className={styles.view}>
      <IconButton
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
      <MenuButton
        above
        label={translate('Вид')}
        button={(opener) => (
          <IconButton label={translate('Вид')} {...opener}>
            <DotsThreeIcon />
          </IconButton>
        )}
      >
        {(closing) => (
          <>
            <MenuPart>
              <CommandItem shell={shell} editor={editor} id="zoom-fit" closing={closing} />
              <CommandItem shell={shell} editor={editor} id="zoom-selection" closing={closing} />
            </MenuPart>
            <MenuPart title={translate('Привязки')}>
              <SnapItems editor={editor} />
            </MenuPart>
            <p className={styles.hint}>
              {translate('Shift — пропорции и несколько объектов; пробел — перемещение вида.')}
            </p>
          </>
        )}
      </MenuButton>
    </div>
  );
}
