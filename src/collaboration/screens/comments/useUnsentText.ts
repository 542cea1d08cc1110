import { useState } from 'react';
import { usePanel } from '../panel/usePanel';

/**
 * What is typed about something and not sent yet. It is still there after a look at the canvas, for which the panel has to close. `noteSent` takes away
 * what has arrived; what was typed behind it meanwhile stays.
 */
export function useUnsentText(about: string) {
  const { unsentTexts } = usePanel();
  const [text, showText] = useState(unsentTexts.get(about) ?? '');
  function setText(changed: string): void {
    unsentTexts.set(about, changed);
    showText(changed);
  }
  function noteSent(sent: string): void {
    const now = (unsentTexts.get(about) ?? '').trimStart();
    if (now.startsWith(sent)) setText(now.slice(sent.length).trimStart());
  }
  return { text, setText, noteSent };
}
