import { useState } from 'react';
import { translate } from '#platform';
import { ModalDialog } from '#platform/ui';
import { startOfNew } from '../playback/startOfNew';
import { useEditor } from '../useEditor';
import { useScreens } from './useScreens';

/** The library of UI kits, whose components come into the edited composition from the time on at which it was opened. */
export function UiKitsSheet() {
  const { screen, services, state, imports } = useEditor();
  const [time] = useState(() => startOfNew(state));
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
