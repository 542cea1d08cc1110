/*
 * Saves the selection or the page as an SVG or PNG file, and names what would be saved. Both
 * formats start from the same list of root layers, load the fonts of these and then draw. Whatever
 * can't be drawn ends in an error that the user can read.
 */
import { cutName } from '#basics';
import type { Editor } from '#design/editor';
import { computeContentBounds } from '#design/formats';
import { renderNodesToPng } from '#design/render';
import { designLimits } from '#design/scene';
import { fileBaseName, saveBlob, translate } from '#platform';
import { collectAnimationRoots } from '../animate/collectAnimationRoots';
import { loadFontsOf } from './loadFontsOf';

/** Saves what is selected, or the whole page, as a picture. */
export async function exportDesignSelection(
  editor: Editor,
  title: string,
  format: 'SVG' | 'PNG',
  isCurrent: () => boolean,
): Promise<void> {
  const { graph, state } = editor;
  // With nothing selected the page stands in, and an empty page gives an empty list.
  const ids = collectAnimationRoots(graph, state.currentPageId, state.selectedIds);
  if (!ids.length) throw new Error('Выберите элементы для экспорта.');
  const file = await (format === 'SVG' ? svgOf(editor, ids) : pngOf(editor, ids));
  // Drawing takes time, so whether the result is still wanted is asked only now.
  if (isCurrent()) await saveBlob(file, `${fileBaseName(title || 'Design')}.${format.toLowerCase()}`);
}

/** What that is: the page, a layer, or several. */
export function exportedName({ graph, state }: Pick<Editor, 'graph' | 'state'>): string {
  const { currentPageId, selectedIds } = state;
  // An empty selection leaves layer undefined, and the name of the page is taken below.
  const [layer, ...others] = selectedIds.size ? collectAnimationRoots(graph, currentPageId, selectedIds) : [];
  if (others.length) return translate('Выбрано слоёв: {count}', { count: others.length + 1 });
  return cutName(graph.getNode(layer ?? currentPageId)?.name ?? '', 24);
}

async function svgOf(editor: Editor, ids: readonly string[]): Promise<Blob> {
  await loadFontsOf(editor, ids);
  const svg = editor.copySelectionAsSVG(ids);
  if (!svg) throw new Error('Не удалось экспортировать выбранные элементы.');
  return new Blob([svg], { type: 'image/svg+xml' });
}

/** With all fonts that can be had, also those that nobody has seen yet. Fails where it would be too large. */
export async function pngOf(editor: Editor, ids: readonly string[]): Promise<Blob> {
  const { graph, state } = editor;
  const bounds = computeContentBounds(graph, ids);
  // Without bounds both sides are 0, which is refused below like an empty area.
  const [width, height] = bounds ? [bounds.maxX - bounds.minX, bounds.maxY - bounds.minY] : [0, 0];
  const { pictureSide, picturePixels } = designLimits;
  const isPicture = Math.min(width, height) > 0 && Math.max(width, height) <= pictureSide;
  // Both limits are needed: 5000 × 4000 has short enough sides, but 20 million pixels. It is
  // checked before fonts are loaded, so nobody waits for a refusal.
  if (!isPicture || width * height > picturePixels)
    throw new Error('Выберите область экспорта до 16 Мп и 8192 px по стороне.');
  const pageId = state.currentPageId;
  await loadFontsOf(editor, ids);
  // Read after the wait for the fonts, so it is the renderer of that moment.
  const { renderer } = editor;
  const bytes = renderer && (await renderNodesToPng(renderer, graph, pageId, ids));
  if (!bytes) throw new Error('Не удалось экспортировать выбранные элементы.');
  return new Blob([bytes.slice()], { type: 'image/png' });
}
