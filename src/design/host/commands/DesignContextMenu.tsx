/*
 * Lays out the layer menu as fixed groups of command ids, with up to three groups between them
 * that depend on the selection. Commands in the fixed groups stay visible and are disabled when
 * they can't be used, while those of the special groups disappear. Pasting at the pointer is no
 * command of the table: it calls the shell directly and needs a `place`.
 */
import { ClipboardIcon } from '@phosphor-icons/react/dist/csr/Clipboard';
import type { Editor } from '#design/editor';
import { translate } from '#platform';
import { MenuAt, MenuItem } from '#platform/ui';
import { MenuPart } from '../menus/MenuPart';
import type { DesignShell } from '../shell/createDesignShell';
import type { LayerMenuPlace } from '../shell/DesignShellState';
import { CommandItem } from './CommandItem';
import type { ShownCommandId } from './commandIcons';
import { componentCommands } from './componentCommands';
import { booleanCommands, shapeCommands } from './shapeCommands';

interface DesignContextMenuProps {
  shell: DesignShell;
  editor: Editor;
  position: LayerMenuPlace;
}

/** What can be done with the selected layers, at the pointer. */
export function DesignContextMenu({ shell, editor, position }: DesignContextMenuProps) {
  const { x, y, place } = position;
  // Each of these commands must have an `isUsable` that works without `this`, as it is taken off
  // its object and called unconditionally. A list without usable commands stays empty and gets no
  // part in the menu.
  const special = [componentCommands, booleanCommands, shapeCommands].map((commands) =>
    commands.flatMap(({ id, isUsable }) => (isUsable(editor) ? id : [])),
  );
  const items = (ids: readonly ShownCommandId[]) =>
    ids.map((id) => <CommandItem key={id} shell={shell} editor={editor} id={id} />);
  return (
    <MenuAt x={x} y={y} label={translate('Действия со слоями')} onClose={() => shell.showMenu(null)}>
      <MenuPart isBrief>{items(['copy', 'cut', 'paste', 'duplicate'])}</MenuPart>
      <MenuPart>
        {items(['rename'])}
        {place && (
          <MenuItem icon={<ClipboardIcon />} onClick={() => shell.paste({ place })}>
            {translate('Вставить сюда')}
          </MenuItem>
        )}
      </MenuPart>
      <MenuPart>{items(['group', 'ungroup', 'frame-selection', 'autolayout', 'component'])}</MenuPart>
      {special.map((ids) => ids.length > 0 && <MenuPart key={ids[0]}>{items(ids)}</MenuPart>)}
      <MenuPart isBrief>{items(['bring-front', 'bring-forward', 'send-backward', 'send-back'])}</MenuPart>
      <MenuPart isBrief>{items(['flip-h', 'flip-v', 'toggle-vis', 'toggle-lock'])}</MenuPart>
      <MenuPart>{items(['delete'])}</MenuPart>
    </MenuAt>
  );
}
