import type { Path } from 'canvaskit-wasm';
import type { DesignNode, SceneGraph } from '#design/scene';
import { drawPath } from '#platform/drawing';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { makeNodeShapePath } from '../shapes/NodeShape';
import { coveredOutline } from '../text/coveredOutline';

/** What the node's fills cover; null for a text without outlines. The caller frees it. */
export function nodeOutlinePath(renderer: CanvasRenderer, node: DesignNode, graph: SceneGraph): Path | null {
  const { drawing } = renderer;
  const { type, width, height } = node;
  if (type === 'TEXT') return coveredOutline({ renderer, graph }, node)?.copy() ?? null;
  if (type === 'LINE') return drawPath(drawing, (path) => path.moveTo(0, 0).lineTo(width, height));
  return makeNodeShapePath(renderer, node);
}
