import type { SceneGraph } from '#design/scene';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { renderThumbnail } from './renderThumbnail';

/** The picture that a .fig file has of itself. Without one, the file gets a picture of one pixel. */
export function renderFigThumbnail(
  renderer: CanvasRenderer | null,
  graph: SceneGraph,
  pageId: string | undefined,
): Uint8Array | undefined {
  return (renderer && pageId && renderThumbnail(renderer, graph, pageId, side, side)) || undefined;
}

const side = 512;
