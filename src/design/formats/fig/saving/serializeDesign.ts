import { PAGE_BACKGROUND_COLORS, SceneGraph } from '#design/scene';
import { checkDesignLimits } from '../import/checkDesignLimits';
import { type FigExportOptions, rebuildFigFile, rebuildFigFileSync } from '../writing/document/rebuildFigFile';

/** A design as a .fig file that opens again, or else the reason why there can be none. The design stays as it is. */
export async function serializeDesign(graph: SceneGraph, options: FigExportOptions = {}): Promise<Uint8Array> {
  checkDesignLimits(graph);
  return rebuildFigFile(graph, options);
}

/** The same at once, for a page that ends and can't wait. */
export function serializeDesignSync(graph: SceneGraph, options: FigExportOptions = {}): Uint8Array {
  checkDesignLimits(graph);
  return rebuildFigFileSync(graph, options);
}

/** A new design with one empty page. */
export async function createDesignBytes(colorScheme: 'light' | 'dark' = 'light'): Promise<Uint8Array> {
  const graph = new SceneGraph();
  for (const { id, source } of graph.getPages()) {
    const rawNodeFields = { backgroundColor: PAGE_BACKGROUND_COLORS[colorScheme] };
    graph.updateNode(id, { source: { ...source, fig: { ...source.fig, rawNodeFields } } });
  }
  return serializeDesign(graph);
}
