import type { Editor } from '#design/editor';
import type { Point } from '#design/scene';
import { translate } from '#platform';
import { MenuAt } from '#platform/ui';
import { MenuPart } from '../menus/MenuPart';
import type { DesignShell } from '../shell/createDesignShell';
import { CommandItem } from './CommandItem';
import type { DesignCommandId } from './designCommands';

interface DesignContextMenuProps {
  shell: DesignShell;
  editor: Editor;
  /** In the window. */
  position: Point;
}

/** What can be done with the selected layers, at the pointer. */
export function DesignContextMenu({ shell, editor, position }: DesignContextMenuProps) {
  return (
    <MenuAt {...position} label={translate('Действия со слоями')} onClose={() => shell.showMenu(null)}>
      {menuGroups.map((ids) => (
        <MenuPart key={ids[0]}>
          {ids.map((id) => (
            <CommandItem key={id} shell={shell} editor={editor} id={id} />
          ))}
        </MenuPart>
      ))}
    </MenuAt>
  );
}

const menuGroups: readonly (readonly DesignCommandId[])[] = [
  ['copy', 'cut', 'paste', 'duplicate'],
  ['group', 'ungroup', 'frame-selection', 'autolayout', 'component'],
  ['flip-h', 'flip-v'],
  ['bring-front', 'bring-forward', 'send-backward', 'send-back'],
  ['toggle-vis', 'toggle-lock'],
  ['delete'],
];
