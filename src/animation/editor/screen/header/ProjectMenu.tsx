/*
 * Puts the editor's less frequent commands into a menu behind one header button. ProjectMenu
 * supplies the button and the frame, and ProjectActions fills it with rows whose clicks open
 * sheets, run clipboard commands, show the layers or share the project. The state decides which
 * rows are disabled or left out.
 */
import { ClipboardIcon } from '@phosphor-icons/react/dist/csr/Clipboard';
import { CommandIcon } from '@phosphor-icons/react/dist/csr/Command';
import { CopyIcon } from '@phosphor-icons/react/dist/csr/Copy';
import { FilmSlateIcon } from '@phosphor-icons/react/dist/csr/FilmSlate';
import { KeyboardIcon } from '@phosphor-icons/react/dist/csr/Keyboard';
import { LayoutIcon } from '@phosphor-icons/react/dist/csr/Layout';
import { ListIcon } from '@phosphor-icons/react/dist/csr/List';
import { PuzzlePieceIcon } from '@phosphor-icons/react/dist/csr/PuzzlePiece';
import { ScissorsIcon } from '@phosphor-icons/react/dist/csr/Scissors';
import { SlidersHorizontalIcon } from '@phosphor-icons/react/dist/csr/SlidersHorizontal';
import { StackIcon } from '@phosphor-icons/react/dist/csr/Stack';
import { UsersThreeIcon } from '@phosphor-icons/react/dist/csr/UsersThree';
import { formatShortcut, translate } from '#platform';
import { type ClosingMenu, IconButton, MenuButton, MenuItem } from '#platform/ui';
import { canShare, shareOpenProject } from '../../collaboration/shareOpenProject';
import { canEditLayer, hasLayers } from '../../commands/conditions';
import { useEditor } from '../../useEditor';
import styles from './ProjectMenu.module.css';

/**
 * MenuButton calls both functions: the first receives the props that make the icon button an
 * opener, the second the wrapper that ties a row's action to closing the menu. The opener's props
 * are spread last, so they win over the label if both set it.
 */
export function ProjectMenu() {
  return (
    <MenuButton
      label={translate('Меню проекта')}
      button={(opener) => (
        <IconButton label={translate('Меню проекта')} {...opener}>
          <ListIcon />
        </IconButton>
      )}
    >
      {(closing) => <ProjectActions closing={closing} />}
    </MenuButton>
  );
}

/**
 * A component of its own, so that its subscription to the state renders the rows anew and not the
 * button. Each row passes its action through closing; a new row that skips it would run without
 * the menu being told.
 */
function ProjectActions({ closing }: { closing: ClosingMenu }) {
  const editor = useEditor();
  // The row for the layers writes to the store directly and sets the tab and the active panel
  // together: a narrow window needs the panel to change, a wide one the tab. The shell's
  // 'editor.layers' command writes the same pair.
  const { screen, clipboard, store } = editor;
  // Copying needs just a selection, cutting needs a layer that may be edited, and pasting needs no
  // selection, only a project that isn't read-only. So with a layer selected that can't be edited,
  // Copy works while Cut is disabled. Sharing is treated differently: where it isn't possible, its
  // row is left out instead of disabled.
  const { hasSelection, canCut, isReadOnly, isSharable } = useEditor((state) => ({
    hasSelection: hasLayers(state),
    canCut: canEditLayer(state),
    isReadOnly: state.isReadOnly,
    isSharable: canShare(state),
  }));
  return (
    <>
      <MenuItem
        icon={<CommandIcon />}
        shortcut={formatShortcut('Mod+K')}
        onClick={closing(() => screen.openSheet('commands'))}
      >
        {translate('Палитра супер-команд')}
      </MenuItem>
      <MenuItem
        icon={<KeyboardIcon />}
        shortcut={`? / ${formatShortcut('Mod+/')}`}
        onClick={closing(() => screen.openSheet('shortcuts'))}
      >
        {translate('Горячие клавиши')}
      </MenuItem>
      <hr className={styles.line} />
      <MenuItem
        icon={<CopyIcon />}
        shortcut={formatShortcut('Mod+C')}
        disabled={!hasSelection}
        onClick={closing(() => clipboard.runClipboardCommand('copy'))}
      >
        {translate('Копировать')}
      </MenuItem>
      <MenuItem
        icon={<ScissorsIcon />}
        shortcut={formatShortcut('Mod+X')}
        disabled={!canCut}
        onClick={closing(() => clipboard.runClipboardCommand('cut'))}
      >
        {translate('Вырезать')}
      </MenuItem>
      <MenuItem
        icon={<ClipboardIcon />}
        shortcut={formatShortcut('Mod+V')}
        disabled={isReadOnly}
        onClick={closing(() => clipboard.runClipboardCommand('paste'))}
      >
        {translate('Вставить')}
      </MenuItem>
      <hr className={styles.line} />
      <MenuItem icon={<PuzzlePieceIcon />} onClick={closing(() => screen.openSheet('plugins'))}>
        {translate('Плагины редактора')}
      </MenuItem>
      <MenuItem
        icon={<StackIcon />}
        onClick={closing(() => store.setState({ projectPanelTab: 'layers', activePanel: 'layers' }))}
      >
        {translate('Управление слоями')}
      </MenuItem>
      <MenuItem icon={<FilmSlateIcon />} onClick={closing(() => screen.openSheet('compositionLibrary'))}>
        {translate('Композиции')}
      </MenuItem>
      <MenuItem icon={<LayoutIcon />} onClick={closing(() => editor.screen.openSheet('workspaceSettings'))}>
        {translate('Рабочее пространство')}
      </MenuItem>
      {isSharable && (
        <MenuItem icon={<UsersThreeIcon />} onClick={closing(() => shareOpenProject(editor))}>
          {translate('Сделать совместным')}
        </MenuItem>
      )}
      <MenuItem icon={<SlidersHorizontalIcon />} onClick={closing(() => screen.openSheet('compositionSettings'))}>
        {translate('Свойства композиции')}
      </MenuItem>
    </>
  );
}
