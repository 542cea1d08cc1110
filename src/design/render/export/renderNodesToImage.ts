import type { Canvas } from 'canvaskit-wasm';
import { computeContentBounds } from '#design/formats';
import { type DesignNode, roundTo3, type SceneGraph } from '#design/scene';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { layersInFront } from '../nodes/layersInFront';
import { nodeInk } from '../outlines/nodeInk';
import { needsBlendLayer } from '../paints/blendModes';
import { type LargePicture, rasterizeInStrips } from './rasterizeInStrips';
import { type RasterSettings, rasterizeScene } from './rasterizeScene';

export interface RasterExportOptions extends Omit<RasterSettings, 'width' | 'height'> {
  /** Pixels for each unit of the canvas. */
  readonly scale: number;
}

/** Layers of one page as they show there; null when nothing of them does. */
export function renderNodesToImage(
  renderer: CanvasRenderer,
  graph: SceneGraph,
  pageId: string,
  nodeIds: readonly string[],
  { scale, ...settings }: RasterExportOptions,
): Uint8Array | null {
  const picture = pictureOf(renderer, graph, pageId, nodeIds, scale);
  return picture && rasterizeScene(renderer, { ...settings, ...picture.size }, picture.draw);
}

/** The same as a PNG in the size of the canvas, for pictures so large that the page has to go on meanwhile. */
export async function renderNodesToPng(
  renderer: CanvasRenderer,
  graph: SceneGraph,
  pageId: string,
  nodeIds: readonly string[],
): Promise<Uint8Array | null> {
  const picture = pictureOf(renderer, graph, pageId, nodeIds, 1);
  return picture && rasterizeInStrips(renderer, picture);
}

function pictureOf(
  renderer: CanvasRenderer,
  graph: SceneGraph,
  pageId: string,
  nodeIds: readonly string[],
  scale: number,
): LargePicture | null {
  if (nodeIds.some((id) => id === pageId || graph.pageOf(id) !== pageId)) {
    throw new Error('Raster export selection must stay on a single page');
  }
  // What lies in another chosen layer is drawn with that.
  const chosen = new Set(nodeIds);
  const isWithin = (id: string) => graph.closest(graph.getNode(id)?.parentId ?? '', (node) => chosen.has(node.id));
  const outerIds = nodeIds.filter((id) => !isWithin(id));
  const bounds = computeContentBounds(graph, outerIds, (node) => nodeInk({ renderer, graph }, node));
  if (!bounds) return null;
  // What turning a layer leaves behind the point would add a row of pixels.
  const width = Math.ceil(roundTo3((bounds.maxX - bounds.minX) * scale));
  const height = Math.ceil(roundTo3((bounds.maxY - bounds.minY) * scale));
  if (!(width > 0 && height > 0)) return null;
  const isMixed = outerIds.some((id) => showsWhatLiesBelow(graph, id));
  const draw = (canvas: Canvas) => {
    canvas.scale(scale, scale);
    canvas.translate(-bounds.minX, -bounds.minY);
    if (isMixed) {
      const drawn = graph.flattenTree(pageId).map(({ node }) => node.id);
      const uppermost = drawn.findLast((id) => outerIds.includes(id)) ?? pageId;
      renderer.renderSceneToCanvas(canvas, graph, pageId, { hiddenIds: layersInFront(graph, uppermost) });
    } else renderer.renderNodesToCanvas(canvas, graph, outerIds);
  };
  return { size: { width, height }, draw, isMixed };
}

function showsWhatLiesBelow(graph: SceneGraph, id: string): boolean {
  const node = graph.getNode(id);
  // Masks blend with nothing.
  if (!node?.visible || node.isMask) return false;
  return blendsWithPage(node) || node.childIds.some((childId) => showsWhatLiesBelow(graph, childId));
}

function blendsWithPage({ blendMode, effects }: DesignNode): boolean {
  return needsBlendLayer(blendMode) || effects.some(({ type, visible }) => visible && type === 'BACKGROUND_BLUR');
}
