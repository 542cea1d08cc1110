import {
  findShaderForPaint,
  getAxisAlignedWorldBounds,
  getShaderEntries,
  type Rect,
  type SceneGraph,
  type ShaderPreset,
  type Size,
} from '#design/scene';

/** A shader with the layers that show it. */
export interface ShaderFill {
  readonly preset: ShaderPreset;
  readonly nodeIds: Set<string>;
  /** Around each layer on the page, however it is turned. */
  readonly bounds: Rect[];
  /** The sizes of the layers themselves. */
  readonly sizes: Size[];
}

/** The shaders that show on a page, in fills and strokes, by the hash of their image. */
export function collectPageShaderFills(graph: SceneGraph, pageId: string): Map<string, ShaderFill> {
  const fills = new Map<string, ShaderFill>();
  for (const { node } of graph.flattenTree(pageId)) {
    if (!node.pluginData.length || !getShaderEntries(node).length) continue;
    for (const paint of [...node.fills, ...node.strokes]) {
      const entry = paint.visible ? findShaderForPaint(node, paint) : null;
      if (!entry) continue;
      const fill = fills.get(entry.image) ?? { preset: entry.preset, nodeIds: new Set(), bounds: [], sizes: [] };
      fill.nodeIds.add(node.id);
      fill.bounds.push(getAxisAlignedWorldBounds(node, graph));
      fill.sizes.push(node);
      fills.set(entry.image, fill);
    }
  }
  return fills;
}
