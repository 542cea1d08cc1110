import type { SceneGraph } from '#design/scene';
import { lackedLetters } from './fallbacks/lackedLetters';
import { type FontFidelityReport, fontFidelityReport } from './fontFidelityReport';
import { fontKeysOfNodes, fontsUsedByNodes } from './fontKeys';
import { fontManager } from './sharedFonts';

/** Gets all fonts that the layers ask for, as far as they can be had, and tells which others stand in. */
export async function loadNodeFontsAndReport(
  graph: SceneGraph,
  nodeIds: readonly string[],
): Promise<FontFidelityReport> {
  const { characters, nodes } = fontsUsedByNodes(graph, nodeIds);
  const faces = fontKeysOfNodes(graph, nodeIds);
  await Promise.all(faces.map(([family, style]) => fontManager.loadFont(family, style, characters)));
  const scripts = [...lackedLetters(nodes)];
  await Promise.all(scripts.map(([kind, letters]) => fontManager.ensureFallbackPack([kind], letters)));
  return fontFidelityReport(graph, nodeIds);
}
