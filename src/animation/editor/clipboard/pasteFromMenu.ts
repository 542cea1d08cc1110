import { listen } from '#platform';
import type { Editor } from '../Editor';
import { notifyClipboardKeys } from './createCopying';
import { pasteCopied } from './createPasting';
import { ownCopy } from './ownCopy';

/** Pastes without Ctrl+V. Those keys may be meant for something else, but a press on "Paste" deserves an answer. */
export async function pasteFromMenu(editor: Editor): Promise<void> {
  const { project, compositionId, importing } = editor.state;
  const answer = (isTaken: boolean) => {
    if (!isTaken && !importing) editor.screen.notify('Вставлять нечего. Скопируйте слой, ключ или SVG.');
  };

  if (document.queryCommandSupported('paste')) {
    // Such browsers ask the user themselves. Whoever refuses isn't asked again.
    const endListening = listen(editor.services.events, { paste: (event) => answer(event.defaultPrevented) });
    document.execCommand('paste');
    endListening();
    return;
  }

  const copied = await readClipboard();
  if (!copied) return notifyClipboardKeys(editor);
  if (editor.state.project.id !== project.id || editor.state.compositionId !== compositionId) return;
  let isTaken = false;
  // Not by an event of our own: some browsers deliver it empty.
  const pasting = pasteCopied(editor, copied, () => {
    isTaken = true;
  });
  answer(isTaken);
  await pasting;
}

/** Nothing where the browser refuses and nothing was copied here. */
async function readClipboard(): Promise<DataTransfer | undefined> {
  const data = new DataTransfer();
  try {
    for (const item of await navigator.clipboard.read())
      for (const type of item.types) {
        const content = await item.getType(type);
        if (type === 'image/png') data.items.add(new File([content], 'image.png', { type }));
        else data.setData(type, await content.text());
      }
    return data;
  } catch {
    if (ownCopy.text) data.setData('text/plain', ownCopy.text);
    return ownCopy.text ? data : undefined;
  }
}
