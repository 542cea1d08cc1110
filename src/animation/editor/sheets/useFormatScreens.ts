import { useEffect, useState } from 'react';
import { withTexts } from '#platform';
import { useEditor } from '../useEditor';

/** The dialogs of the importers and exporters, which are loaded when the first of them opens. A failure closes the sheet. */
export function useFormatScreens(): typeof import('#animation/formats/ui') | undefined {
  const { screen } = useEditor();
  const [screens, setScreens] = useState<typeof import('#animation/formats/ui')>();
  useEffect(() => {
    withTexts(import('#animation/formats/ui')).then(setScreens, (failure) => {
      screen.closeSheet();
      screen.notifyFailure(failure);
    });
  }, [screen]);
  return screens;
}
