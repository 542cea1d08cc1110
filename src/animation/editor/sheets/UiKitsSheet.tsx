import { useState } from 'react';
import { translate } from '#platform';
import { ModalDialog } from '#platform/ui';
import { useEditor } from '../useEditor';
import { useScreens } from './useScreens';

/** The library of UI kits, whose components come into the edited composition at the moment in which it was opened. */
export function UiKitsSheet() {
  const { screen, services, state, imports } = useEditor();
  const [time] = useState(() => state.time);
  const kits = useScreens('kits');
  if (!kits) return null;
  return (
    <ModalDialog wide title={translate('Библиотека UI Kits')} onClose={screen.closeSheet}>
      <kits.UiKitsScreen
        user={services.user}
        notify={screen.notify}
        onInsert={(kit, ids) => imports.insertComponents(kit, ids, time)}
      />
    </ModalDialog>
  );
}
