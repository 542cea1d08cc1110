import type { Path } from 'canvaskit-wasm';
import { type DesignNode, hasInside, hasNoArea } from '#design/scene';
import { releasing } from '#platform/drawing';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { combinePaths } from '../shapes/combinePaths';
import { getFillGeometry, getStrokeGeometry } from '../shapes/geometryPaths';
import { joinPaths } from '../shapes/joinPaths';

/**
 * The stroke inside or outside of an open line that has an area in its file all the same. The file's outline of it reaches to both sides, and only
 * one shows. null for all other strokes. The caller frees it.
 */
export function storedStrokePath(renderer: CanvasRenderer, node: DesignNode): Path | null {
  const { drawing } = renderer;
  const { align = 'CENTER' } = node.strokes[0] ?? {};
  const [areas, strokes] = [getFillGeometry(renderer, node), getStrokeGeometry(renderer, node)];
  const isOpen = node.type === 'VECTOR' && !hasInside(node) && !hasNoArea(node);
  if (!isOpen || align === 'CENTER' || !areas.length || !strokes.length) return null;
  return releasing((own) =>
    combinePaths(
      drawing,
      own(joinPaths(drawing, strokes)),
      own(joinPaths(drawing, areas)),
      align === 'INSIDE' ? 'Intersect' : 'Difference',
    ),
  );
}
