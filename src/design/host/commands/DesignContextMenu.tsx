import type { Editor } from '#design/editor';
import type { Point } from '#design/scene';
import { translate } from '#platform';
import { MenuAt, MenuItem } from '#platform/ui';
import { MenuPart } from '../menus/MenuPart';
import type { DesignShell } from '../shell/createDesignShell';
import { CommandItem } from './CommandItem';
import { componentCommands } from './componentCommands';
import type { DesignCommandId } from './designCommands';
import { booleanCommands, shapeCommands } from './shapeCommands';

interface DesignContextMenuProps {
  shell: DesignShell;
  editor: Editor;
  /** In the window. */
  position: Point;
}

/** What can be done with the selected layers, at the pointer. */
export function DesignContextMenu({ shell, editor, position }: DesignContextMenuProps) {
  const place = shell.placeAt(position);
  const special = [componentCommands, booleanCommands, shapeCommands].map((commands) =>
    commands.flatMap(({ id, isUsable }) => (isUsable(editor) ? id : [])),
  );
  const groups = [...usual.slice(0, 2), ...special, ...usual.slice(2)].filter((ids) => ids.length);
  return (
    <MenuAt {...position} label={translate('Действия со слоями')} onClose={() => shell.showMenu(null)}>
      {groups.map((ids) => (
        <MenuPart key={ids[0]}>
          {ids.map((id) => (
            <CommandItem key={id} shell={shell} editor={editor} id={id} />
          ))}
          {place && ids === usual[0] && (
            <MenuItem onClick={() => shell.paste({ place })}>{translate('Вставить сюда')}</MenuItem>
          )}
        </MenuPart>
      ))}
    </MenuAt>
  );
}

/** Always there, so that each is found at its place; special ones show where they can be done. */
const usual: readonly (readonly DesignCommandId[])[] = [
  ['copy', 'cut', 'paste', 'duplicate', 'rename'],
  ['group', 'ungroup', 'frame-selection', 'autolayout', 'component'],
  ['flip-h', 'flip-v'],
  ['bring-front', 'bring-forward', 'send-backward', 'send-back'],
  ['toggle-vis', 'toggle-lock'],
  ['delete'],
];
