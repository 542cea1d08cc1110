import { useEffect, useState } from 'react';
import { withTexts } from '#platform';
import { useEditor } from '../useEditor';

/** The rooms whose dialogs open above the editor. */
interface DialogRooms {
  assistant: typeof import('#extensions/assistant/ui');
  formats: typeof import('#animation/formats/ui');
}

const rooms: { readonly [Name in keyof DialogRooms]: () => Promise<DialogRooms[Name]> } = {
  assistant: () => withTexts(import('#extensions/assistant/ui')),
  formats: () => withTexts(import('#animation/formats/ui')),
};

/** The dialogs of another room, which is loaded when the first of them opens. A failure closes the sheet. */
export function useScreens<Name extends keyof DialogRooms>(room: Name): DialogRooms[Name] | undefined {
  const { screen } = useEditor();
  const [screens, setScreens] = useState<DialogRooms[Name]>();
  useEffect(() => {
    rooms[room]().then(setScreens, (failure) => {
      screen.closeSheet();
      screen.notifyFailure(failure);
    });
  }, [room, screen]);
  return screens;
}
