/*
 * Picks the source of a node's outline by its type: the letters of a text, the two ends of a line,
 * or the shape of any other node.
 */
import type { Path } from 'canvaskit-wasm';
import { type DesignNode, lineEnds, type SceneGraph } from '#design/scene';
import { drawPath } from '#platform/drawing';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { makeNodeShapePath } from '../shapes/NodeShape';
import { coveredOutline } from '../text/coveredOutline';

/** What the node's fills cover; null for a text without outlines. The caller frees it. */
export function nodeOutlinePath(renderer: CanvasRenderer, node: DesignNode, graph: SceneGraph): Path | null {
  const { drawing } = renderer;
  const { type } = node;
  // The caller deletes what it gets, so it is handed a copy of its own.
  if (type === 'TEXT') return coveredOutline({ renderer, graph }, node)?.copy() ?? null;
  if (type === 'LINE') {
    const [start, end] = lineEnds(node);
    return drawPath(drawing, (path) => path.moveTo(start.x, start.y).lineTo(end.x, end.y));
  }
  return makeNodeShapePath(renderer, node);
}
