/*
 * Shows the shapes panel in a wide modal dialog; closing the dialog closes the sheet in the
 * editor's state.
 */
import { translate } from '#app';
import { ModalDialog } from '#app/ui';
import { ShapesPanel } from '../panels/ShapesPanel';
import { useEditor } from '../useEditor';

export function ShapesSheet() {
  const { screen } = useEditor();
  return (
    <ModalDialog wide title={translate('Добавить фигуру')} onClose={screen.closeSheet}>
      <ShapesPanel />
    </ModalDialog>
  );
}
