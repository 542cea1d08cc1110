import { useEffect, useState } from 'react';
import { withTexts } from '#platform';
import { useEditor } from '../useEditor';

/** The rooms whose dialogs open above the editor. */
interface DialogRooms {
  addons: typeof import('#extensions/addons/ui');
  assistant: typeof import('#extensions/assistant/ui');
  design: typeof import('#design/host/ui');
  formats: typeof import('#animation/formats/ui');
  plugins: typeof import('#extensions/plugins/ui');
}

const rooms: { readonly [Name in keyof DialogRooms]: () => Promise<DialogRooms[Name]> } = {
  addons: () => withTexts(import('#extensions/addons/ui')),
  assistant: () => withTexts(import('#extensions/assistant/ui')),
  design: () => withTexts(import('#design/host/ui')),
  formats: () => withTexts(import('#animation/formats/ui')),
  plugins: () => withTexts(import('#extensions/plugins/ui')),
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
