import { useState } from 'react';
import { usePanel } from '../panel/usePanel';

/** What is typed about something and not sent yet. It is still there after a look at the canvas, for which the panel has to close. */
export function useUnsentText(about: string): [text: string, setText: (text: string) => void] {
  const { unsentTexts } = usePanel();
  const [text, setText] = useState(unsentTexts.get(about) ?? '');
  return [
    text,
    (changed) => {
      unsentTexts.set(about, changed);
      setText(changed);
    },
  ];
}
