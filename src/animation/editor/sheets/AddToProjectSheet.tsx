/*
 * Collects the ways to bring something into the open project: quick actions in a menu, and rows
 * below it. An entry either opens another sheet directly or closes this one first and then starts
 * a choice of files or a service. The editor's state decides what is offered: whether an import is
 * running, whether the project is read-only, and whether the selected layer shows one picture.
 */
import { FigmaLogoIcon } from '@phosphor-icons/react/dist/csr/FigmaLogo';
import { FileSvgIcon } from '@phosphor-icons/react/dist/csr/FileSvg';
import { FilmSlateIcon } from '@phosphor-icons/react/dist/csr/FilmSlate';
import { FilmStripIcon } from '@phosphor-icons/react/dist/csr/FilmStrip';
import { ImageIcon } from '@phosphor-icons/react/dist/csr/Image';
import { ImagesSquareIcon } from '@phosphor-icons/react/dist/csr/ImagesSquare';
import { PackageIcon } from '@phosphor-icons/react/dist/csr/Package';
import { ShapesIcon } from '@phosphor-icons/react/dist/csr/Shapes';
import { SquaresFourIcon } from '@phosphor-icons/react/dist/csr/SquaresFour';
import { StickerIcon } from '@phosphor-icons/react/dist/csr/Sticker';
import { showsOnePicture } from '#animation/document';
import { translate } from '#platform';
import { DialogRows, ListRow, ModalDialog } from '#platform/ui';
import { chooseFiles } from '../imports/chooseFiles';
import { selectedLayerOf } from '../layers/selectedLayerOf';
import { WayOfTexts } from '../shapes/WayOfTexts';
import { useEditor } from '../useEditor';
import styles from './AddToProjectSheet.module.css';
import type { GooeyAction } from './quickAdd/GooeyAction';
import { GooeyActionMenu } from './quickAdd/GooeyActionMenu';

/** Everything that can come into the open project. */
export function AddToProjectSheet() {
  // Without a selector `useEditor` gives the editor itself, for calling its parts. The second
  // call, with a selector, follows the state that this sheet is drawn from.
  const editor = useEditor();
  const { screen, services } = editor;
  // `picture` is the selected layer only if it shows one picture in the edited view. In any other
  // case, also with no layer selected, it is undefined, and the row for replacing an image is left
  // out.
  const { importing, isReadOnly, picture } = useEditor((state) => {
    const layer = selectedLayerOf(state);
    const { importing, isReadOnly } = state;
    return { importing, isReadOnly, picture: layer && showsOnePicture(layer, state.view) ? layer : undefined };
  });
  /** The sheet goes first: what it leads to may be another one. */
  const closing = (act: () => void) => () => {
    // The state names a single open sheet, so closing after `act` would also close the sheet that
    // `act` had just opened. Both steps run within the same click, which matters for choosing
    // files: browsers open that dialog only in answer to a user's action.
    screen.closeSheet();
    act();
  };
  // The labels go to the menu untranslated, while the rows below translate theirs here. Images and
  // animations are disabled during an import, so that no second one begins beside it; shapes and
  // compositions need no files and stay enabled.
  const actions: GooeyAction[] = [
    { id: 'shape', label: 'Фигура', icon: <ShapesIcon />, onSelect: () => screen.openSheet('shapes') },
    {
      id: 'image',
      label: 'Изображения',
      icon: <ImageIcon />,
      disabled: importing,
      onSelect: closing(() => chooseFiles('images')),
    },
    {
      id: 'animation',
      label: 'Анимация Telegram / Lottie',
      icon: <StickerIcon />,
      disabled: importing,
      onSelect: closing(() => chooseFiles('animations')),
    },
    {
      id: 'composition',
      label: 'Композиция',
      icon: <FilmSlateIcon />,
      // Needs no `closing`, since opening a sheet puts it in the place of this one.
      onSelect: () => screen.openSheet('compositionInsert'),
    },
  ];
  // A locked picture keeps its row for replacement but disables it, whereas a layer that doesn't
  // fit has no such row at all. Rows that lead to another sheet call `openSheet` directly. Those
  // that leave for a file or a service are wrapped in `closing`, and a new row has to follow the
  // same division.
  return (
    <ModalDialog title={translate('Добавить в проект')} onClose={screen.closeSheet}>
      <GooeyActionMenu label="Быстро добавить" actions={actions} />
      <DialogRows>
        <ListRow
          icon={<FilmStripIcon />}
          note={translate('Короткое видео или последовательность кадров')}
          disabled={importing || isReadOnly}
          onClick={() => editor.screen.openSheet('clipImport')}
        >
          {translate('Импорт клипа')}
        </ListRow>
        {picture && (
          <ListRow
            icon={<ImagesSquareIcon />}
            note={translate('Сохранить ширину, эффекты и ключи слоя')}
            disabled={importing || picture.locked}
            onClick={closing(() => chooseFiles('replacement'))}
          >
            {translate('Заменить изображение')}
          </ListRow>
        )}
        <ListRow
          icon={<PackageIcon />}
          note={translate('Установленные фигуры, эффекты и пресеты')}
          onClick={() => screen.openSheet('addons')}
        >
          {translate('Дополнения')}
        </ListRow>
        <ListRow
          icon={<FileSvgIcon />}
          note={translate('Векторный файл или сохранённая анимация')}
          onClick={closing(services.onImport)}
        >
          {translate('SVG или проект')}
        </ListRow>
        <ListRow
          icon={<SquaresFourIcon />}
          note={translate('Выберите компоненты для текущего холста')}
          onClick={() => screen.openSheet('kits')}
        >
          {translate('UI Kits')}
        </ListRow>
        <ListRow
          icon={<FigmaLogoIcon />}
          note={translate('Открыть фрейм как новый векторный проект')}
          onClick={closing(services.onImportFigma)}
        >
          {translate('Из Figma')}
        </ListRow>
      </DialogRows>
      <p className={styles.texts}>
        <WayOfTexts />
      </p>
    </ModalDialog>
  );
}
