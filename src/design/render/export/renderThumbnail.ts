import { withPngNotes } from '#basics';
import { computeContentBounds } from '#design/formats';
import type { SceneGraph } from '#design/scene';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { getPageBackgroundColor } from './pageBackgrounds';
import { rasterizeScene } from './rasterizeScene';

/** All that lies on a page as a PNG that fits into the box, and knows its scale, its place and the page's colour; null for an empty page. */
export function renderThumbnail(
  renderer: CanvasRenderer,
  graph: SceneGraph,
  pageId: string,
  maxWidth: number,
  maxHeight: number,
): Uint8Array | null {
  const page = graph.getNode(pageId);
  const bounds = page && computeContentBounds(graph, page.childIds);
  if (!bounds) return null;
  const [width, height] = [bounds.maxX - bounds.minX, bounds.maxY - bounds.minY];
  if (!(width > 0 && height > 0)) return null;
  const scale = Math.min(maxWidth / width, maxHeight / height);
  const size = { width: Math.max(1, Math.round(width * scale)), height: Math.max(1, Math.round(height * scale)) };
  const { r, g, b } = getPageBackgroundColor(page);
  const picture = rasterizeScene(renderer, { ...size, format: 'PNG' }, (canvas) => {
    canvas.clear([r, g, b, 1]);
    canvas.scale(scale, scale);
    canvas.translate(-bounds.minX, -bounds.minY);
    renderer.renderSceneToCanvas(canvas, graph, pageId);
  });
  const ground = [Math.round(r * 255), Math.round(g * 255), Math.round(b * 255)] as const;
  return picture && withPngNotes(picture, { scale, ground, place: { x: bounds.minX, y: bounds.minY } });
}
