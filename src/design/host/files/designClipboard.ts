import type { ClipboardSnapshot, Editor } from '#design/editor';
import { isSVGMarkup } from '#design/formats';
import { importDesignFiles } from './importDesignFiles';

/** What was copied last in one editor. */
export interface ShellClipboard {
  snapshot?: ClipboardSnapshot | undefined;
}

/** Copies the selected layers here, and to the system's clipboard for other programs. Cutting takes them away. */
export async function copyDesignSelection(
  editor: Editor,
  clipboard: ShellClipboard,
  isCut: boolean,
  isCurrent: () => boolean,
): Promise<void> {
  const selected = [...editor.state.selectedIds];
  if (!selected.length) return;
  const { html, plainText, snapshot } = await editor.prepareCopy();
  if (!isCurrent()) return;
  clipboard.snapshot = snapshot;
  const data = { 'text/html': html, 'text/plain': plainText };
  const blobs = Object.entries(data).map(([type, text]) => [type, new Blob([text], { type })]);
  // A browser that refuses leaves the copy within the studio.
  if (typeof ClipboardItem === 'function')
    await navigator.clipboard?.write([new ClipboardItem(Object.fromEntries(blobs))]).catch(() => {});
  const isSame =
    selected.length === editor.state.selectedIds.size && selected.every((id) => editor.state.selectedIds.has(id));
  if (isCut && isCurrent() && isSame) editor.deleteSelected();
}

/** Layers that were copied here, or else layers, a drawing or a text from elsewhere. */
export async function pasteIntoDesign(
  editor: Editor,
  { snapshot }: ShellClipboard,
  isCurrent: () => boolean,
): Promise<void> {
  if (snapshot) {
    editor.pasteSnapshot(snapshot);
    return;
  }
  if (!navigator.clipboard?.readText) throw new Error('Сначала скопируйте элементы в этом редакторе.');
  const html = await copiedPage();
  if (!isCurrent() || (html && editor.pasteFromHTML(html))) return;
  const text = await navigator.clipboard.readText();
  if (!isCurrent() || !text.trim()) return;
  const { x, y } = editor.screenToCanvas(120, 120);
  if (isSVGMarkup(text)) {
    await importDesignFiles(editor, [new File([text], 'pasted.svg')], isCurrent, { x, y });
    return;
  }
  editor.recordStep('Create text', () => {
    const id = editor.createShape('TEXT', x, y, 240, 60);
    const content = {
      text: text.slice(0, 20_000),
      fontFamily: 'Inter',
      fontSize: 24,
      textAutoResize: 'HEIGHT',
    } as const;
    editor.updateNodeWithUndo(id, content);
    editor.select([id]);
  });
}

/** How other design programs, and this one in another window, hand over layers. */
async function copiedPage(): Promise<string> {
  const items = (await navigator.clipboard.read?.().catch(() => [])) ?? [];
  const page = items.find(({ types }) => types.includes('text/html'));
  return page ? (await page.getType('text/html')).text() : '';
}
