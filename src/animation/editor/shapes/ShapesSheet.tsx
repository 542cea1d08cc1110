/*
 * Puts the panel of shapes into a wide dialog, which closes through the editor's `screen`.
 */
import { translate } from '#platform';
import { ModalDialog } from '#platform/ui';
import { useEditor } from '../useEditor';
import { ShapesPanel } from './ShapesPanel';

export function ShapesSheet() {
  const { screen } = useEditor();
  return (
    <ModalDialog wide title={translate('Добавить фигуру')} onClose={screen.closeSheet}>
      <ShapesPanel />
    </ModalDialog>
  );
}
