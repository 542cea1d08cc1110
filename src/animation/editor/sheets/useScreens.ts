import { useEffect, useState } from 'react';
import { withTexts } from '#platform';
import type { ShownRooms } from '../EditorRooms';
import { useEditor } from '../useEditor';

/** The rooms whose dialogs open above the editor. */
interface DialogRooms extends ShownRooms {
  formats: typeof import('#animation/formats/ui');
}

/** The dialogs of another room, which is loaded when the first of them opens. A failure closes the sheet. */
export function useScreens<Name extends keyof DialogRooms>(name: Name): DialogRooms[Name] | undefined {
  const { screen, services } = useEditor();
  const [screens, setScreens] = useState<DialogRooms[Name]>();
  useEffect(() => {
    let isShown = true;
    const rooms: { readonly [Name in keyof DialogRooms]: () => Promise<DialogRooms[Name]> } = {
      ...services.rooms,
      formats: () => withTexts(import('#animation/formats/ui')),
    };
    rooms[name]().then(setScreens, (failure) => {
      // The user may have gone on to another sheet.
      if (!isShown) return;
      screen.closeSheet();
      screen.notifyFailure(failure);
    });
    return () => {
      isShown = false;
    };
  }, [name, screen, services]);
  return screens;
}
