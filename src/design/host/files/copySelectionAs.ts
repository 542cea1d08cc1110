import type { Editor } from '#design/editor';
import { collectAnimationRoots } from '../animate/designToAnimationProject';
import { pngOf } from './exportDesign';

export type CopyFormat = 'SVG' | 'PNG' | 'JSX';

/** Hands the selected layers to the system's clipboard as a picture, or as text that draws them. */
export async function copySelectionAs(editor: Editor, format: CopyFormat): Promise<void> {
  const { graph, state } = editor;
  const ids = collectAnimationRoots(graph, state.currentPageId, state.selectedIds);
  if (format === 'PNG' && ids.length) {
    await navigator.clipboard.write([new ClipboardItem({ 'image/png': pngOf(editor, ids) })]);
    return;
  }
  const text = ids.length ? editor[format === 'SVG' ? 'copySelectionAsSVG' : 'copySelectionAsJSX'](ids) : null;
  if (!text) throw new Error('В выбранных объектах нет видимого содержимого.');
  await navigator.clipboard.writeText(text);
}
