/*
 * Builds the menu items that add a picture or SVG to the design and that export it as .fig, SVG or
 * PNG. Each action goes through `closing` before it becomes a click handler. The two picture
 * formats depend on `isEmpty`: with nothing to show they are disabled and carry no name of what
 * would be exported.
 */
import { DownloadSimpleIcon } from '@phosphor-icons/react/dist/csr/DownloadSimple';
import { ImageIcon } from '@phosphor-icons/react/dist/csr/Image';
import { translate } from '#platform';
import { type ClosingMenu, MenuItem } from '#platform/ui';
import { exportedName } from '../files/exportDesign';
import type { DesignShell } from '../shell/createDesignShell';

interface FileItemsProps {
  shell: DesignShell;
  /** There is nothing on the page that a picture could show. */
  isEmpty: boolean;
  closing: ClosingMenu;
  onChooseFiles(): void;
}

/** What comes into the design, and how it goes out. */
export function FileItems({ shell, isEmpty, closing, onChooseFiles }: FileItemsProps) {
  // Read at render without a subscription, so a change in the store alone doesn't renew the
  // exported name.
  const { editor } = shell.store.getState();
  return (
    <>
      <MenuItem icon={<ImageIcon />} onClick={closing(onChooseFiles)}>
        {translate('Добавить изображение / SVG')}
      </MenuItem>
      <MenuItem icon={<DownloadSimpleIcon />} onClick={closing(shell.exportFile)}>
        {translate('Экспорт')} .fig
      </MenuItem>
      {(['SVG', 'PNG'] as const).map((format) => (
        <MenuItem
          key={format}
          icon={<DownloadSimpleIcon />}
          disabled={isEmpty}
          onClick={closing(() => shell.exportAs(format))}
        >
          {translate('Экспорт')} {format}
          {editor && !isEmpty && ` · ${exportedName(editor)}`}
        </MenuItem>
      ))}
    </>
  );
}
