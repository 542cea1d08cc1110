import { copyText, noteCopy } from '#basics';
import type { Editor } from '#design/editor';
import { collectAnimationRoots } from '../animate/collectAnimationRoots';
import { pngOf } from './exportDesign';

export type CopyFormat = 'SVG' | 'PNG' | 'JSX';

/** Hands the selected layers to the system's clipboard as a picture, or as text that draws them. */
export async function copySelectionAs(editor: Editor, format: CopyFormat): Promise<void> {
  const { graph, state } = editor;
  const ids = collectAnimationRoots(graph, state.currentPageId, state.selectedIds);
  if (format === 'PNG' && ids.length) {
    // Pages without HTTPS have no clipboard, and Firefox 115 has one for texts alone.
    if (!navigator.clipboard?.write)
      throw new Error('Здесь браузер не копирует картинки. Выберите в меню «Экспорт PNG».');
    const picture = pngOf(editor, ids);
    // Browsers take it only at once, and don't tell why there is none.
    await Promise.all([picture, navigator.clipboard.write([new ClipboardItem({ 'image/png': picture })])]);
    noteCopy();
    return;
  }
  const text = ids.length ? editor[format === 'SVG' ? 'copySelectionAsSVG' : 'copySelectionAsJSX'](ids) : null;
  if (!text) throw new Error('В выбранных объектах нет видимого содержимого.');
  await copyText(text);
}
