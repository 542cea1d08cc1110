import type { SceneGraph } from '#design/scene';
import { type FontFidelityReport, fontFidelityReport } from './fontFidelityReport';
import { fontKeysOfNodes, fontsUsedByNodes } from './fontKeys';
import { fontManager } from './sharedFonts';

/** Gets all fonts that the layers ask for, as far as they can be had, and tells which others stand in. */
export async function loadNodeFontsAndReport(
  graph: SceneGraph,
  nodeIds: readonly string[],
): Promise<FontFidelityReport> {
  const { characters, scripts } = fontsUsedByNodes(graph, nodeIds);
  const faces = fontKeysOfNodes(graph, nodeIds);
  await Promise.all(faces.map(([family, style]) => fontManager.loadFont(family, style, characters)));
  await fontManager.ensureFallbackPack(scripts, characters);
  return fontFidelityReport(graph, nodeIds);
}
