/*
 * Offers four ways to start: a new project, an imported project file, the feed page and an
 * imported add-on. Each row closes this menu before it does its own work.
 */
import { DownloadSimpleIcon } from '@phosphor-icons/react/dist/csr/DownloadSimple';
import { PuzzlePieceIcon } from '@phosphor-icons/react/dist/csr/PuzzlePiece';
import { translate } from '#platform';
import { DialogRows, GlyphIcon, ListRow, ModalDialog } from '#platform/ui';
import { useStudio } from '../../studio/useStudio';

/** The ways to begin. */
export function HomeMenu() {
  const { pages, imports } = useStudio();
  const close = () => pages.closeOverlay('homeMenu');
  // Wraps a piece of work into a click handler. The menu is closed first, so that the overlay,
  // file choice or page that follows does not open while the menu is still marked as open.
  const after = (work: () => void) => () => {
    close();
    work();
  };
  return (
    <ModalDialog title={translate('Главная')} onClose={close}>
      <DialogRows>
        <ListRow icon={<GlyphIcon name="plus" size={18} />} onClick={after(() => pages.openOverlay('newProject'))}>
          {translate('New project')}
        </ListRow>
        <ListRow icon={<DownloadSimpleIcon />} onClick={after(() => imports.chooseFile('project'))}>
          {translate('Import SVG or project')}
        </ListRow>
        <ListRow icon={<GlyphIcon name="community" size={18} />} onClick={after(() => pages.showPage('feed'))}>
          {translate('Templates')}
        </ListRow>
        <ListRow icon={<PuzzlePieceIcon />} onClick={after(() => imports.chooseFile('addon'))}>
          {translate('Импорт дополнения')}
        </ListRow>
      </DialogRows>
    </ModalDialog>
  );
}
