/*
 * Gathers saving, the command palette, import and export, zoom, rulers and snapping in one menu
 * behind a single button. The button is disabled while there is no editor, and the menu then has
 * no content either. `closing` comes from MenuButton and is handed down to the items, except to
 * the snapping checks, which do without it.
 */
import { CommandIcon } from '@phosphor-icons/react/dist/csr/Command';
import { ListIcon } from '@phosphor-icons/react/dist/csr/List';
import type { ComponentProps } from 'react';
import type { Editor } from '#design/editor';
import { showsRulers } from '#design/render';
import { translate } from '#platform';
import { IconButton, MenuButton, MenuItem } from '#platform/ui';
import { CommandItem } from '../commands/CommandItem';
import { FileItems } from './FileItems';
import { MenuPart } from './MenuPart';
import { SnapItems } from './SnapItems';

/**
 * Takes over what FileItems needs except `closing`, which exists only once MenuButton renders its
 * content.
 */
interface PhoneMenuProps extends Omit<ComponentProps<typeof FileItems>, 'closing'> {
  className?: string | undefined;
  /** Nothing can be done without it. */
  editor: Editor | null;
  /** Whether the design is saved. */
  status: string;
}

/** On a phone, all that has no room around the canvas. */
export function PhoneMenu({ className, editor, status, ...files }: PhoneMenuProps) {
  // `shell` is read from `files` but stays in it, because the spread below must still hand it to
  // FileItems.
  const { shell } = files;
  return (
    <MenuButton
      className={className}
      label={translate('Меню дизайна')}
      button={(opener) => (
        <IconButton label={translate('Меню дизайна')} disabled={!editor} {...opener}>
          <ListIcon />
        </IconButton>
      )}
    >
      {(closing) =>
        editor && (
          <>
            <MenuPart title={status}>
              <CommandItem shell={shell} editor={editor} id="save" closing={closing} />
              <MenuItem icon={<CommandIcon />} onClick={closing(() => shell.togglePalette('commands'))}>
                {translate('Палитра супер-команд')}
              </MenuItem>
            </MenuPart>
            <MenuPart title={translate('Импорт и экспорт')}>
              <FileItems {...files} closing={closing} />
            </MenuPart>
            <MenuPart title={translate('Вид')}>
              {viewCommands.map((id) => (
                <CommandItem key={id} shell={shell} editor={editor} id={id} closing={closing} />
              ))}
              {showsRulers({ showRulers: true }) && (
                <CommandItem shell={shell} editor={editor} id="toggle-rulers" closing={closing} />
              )}
            </MenuPart>
            <MenuPart title={translate('Привязки')}>
              <SnapItems editor={editor} />
            </MenuPart>
          </>
        )
      }
    </MenuButton>
  );
}

/**
 * `as const` keeps the ids as literals instead of plain strings. Their order here is their order
 * in the menu.
 */
const viewCommands = ['zoom-fit', 'zoom-selection', 'zoom-100'] as const;
