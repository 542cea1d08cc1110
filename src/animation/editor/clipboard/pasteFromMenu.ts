import type { Editor } from '../Editor';
import { notifyClipboardKeys } from './createCopying';
import { readOwnCopy } from './ownCopy';

/** Pastes without Ctrl+V. */
export async function pasteFromMenu(editor: Editor): Promise<void> {
  const { project, compositionId } = editor.state;
  // Such browsers ask the user themselves. Whoever refuses isn't asked again.
  if (document.queryCommandSupported('paste')) {
    document.execCommand('paste');
    return;
  }
  const copied = await readClipboard();
  if (!copied) return notifyClipboardKeys(editor);
  if (editor.state.project.id !== project.id || editor.state.compositionId !== compositionId) return;
  // Not by an event of our own: some browsers deliver it empty.
  await editor.clipboard.pasteCopied(copied);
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
    const text = readOwnCopy();
    if (text) data.setData('text/plain', text);
    return text ? data : undefined;
  }
}
