import { forEachTogether } from '#basics';
import {
  faceDemand,
  fontManager,
  fontResolver,
  fontsUsedByNodes,
  hasBoxesOnPath,
  lackedLetters,
  relayoutTextOnPath,
  textsWithMistakenLetters,
} from '#design/text';
import type { EditorContext } from '../core/EditorContext';

type Font = readonly [family: string, style: string];

export interface FontLoading {
  readonly signal?: AbortSignal;
  /** Hears of every font that was looked for, and of the scripts that need other fonts. */
  onProgress?(phase: 'resolving-fonts' | 'resolving-fallbacks', completed: number, total: number, font?: string): void;
}

/** Gets the fonts of all texts in the layers and has them drawn anew. Answers with those that can't be had. */
export async function loadLayerFonts(
  { graph, renderers, requestRender }: Pick<EditorContext, 'graph' | 'renderers' | 'requestRender'>,
  layerIds: readonly string[],
  { signal, onProgress }: FontLoading = {},
): Promise<Font[]> {
  const generation = fontManager.generation();
  const fonts = fontManager.collectFontKeys(graph, layerIds);
  const { characters, nodes } = fontsUsedByNodes(graph, layerIds);
  const failed: Font[] = [];
  let completed = 0;
  onProgress?.('resolving-fonts', 0, fonts.length);
  await forEachTogether(fonts, 4, async (font) => {
    const file = await fontManager.loadFont(...font, characters, signal).catch(() => null);
    signal?.throwIfAborted();
    if (!file) {
      failed.push(font);
      // The canvas draws a text in another font only once it knows that its own can't be had.
      await fontResolver.demand(faceDemand(...font, characters));
    }
    onProgress?.('resolving-fonts', ++completed, fonts.length, font.join(' '));
  });
  const scripts = [...lackedLetters(nodes)];
  onProgress?.('resolving-fallbacks', 0, scripts.length);
  await Promise.all(scripts.map(([kind, letters]) => fontManager.ensureFallbackPack([kind], letters, signal)));
  onProgress?.('resolving-fallbacks', scripts.length, scripts.length);
  // They are set anew, also in the file that is saved next.
  for (const { id } of textsWithMistakenLetters(nodes)) graph.updateNode(id, { derivedTextGlyphs: null });
  for (const node of nodes.filter(hasBoxesOnPath)) {
    graph.updateNode(node.id, relayoutTextOnPath(node, { text: node.text }));
  }
  if (fontManager.generation() !== generation) {
    for (const renderer of renderers) renderer.invalidateAllPictures();
    requestRender();
  }
  return failed;
}
