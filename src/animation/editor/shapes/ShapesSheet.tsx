import { translate } from '#app';
import { ModalDialog } from '#app/ui';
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
