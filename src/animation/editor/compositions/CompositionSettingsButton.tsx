/*
 * Opens the settings of the edited composition: it is disabled while the editor is read-only, and
 * a press asks the screen for the 'compositionSettings' sheet, which edits nothing itself.
 */
import { SlidersHorizontalIcon } from '@phosphor-icons/react/dist/csr/SlidersHorizontal';
import { translate } from '#platform';
import { IconButton } from '#platform/ui';
import { useEditor } from '../useEditor';

export function CompositionSettingsButton() {
  const { screen } = useEditor();
  const isReadOnly = useEditor((state) => state.isReadOnly);
  return (
    <IconButton
      label={translate('Свойства композиции')}
      disabled={isReadOnly}
      onClick={() => screen.openSheet('compositionSettings')}
    >
      <SlidersHorizontalIcon />
    </IconButton>
  );
}
