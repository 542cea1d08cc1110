import type { Path } from 'canvaskit-wasm';
import type { DesignNode, Stroke } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { strokeOptions } from './setStrokeStyle';

/** Fills the outlines of stroked paths, which are worked out once for each look of the stroke. */
export function drawStrokedPaths(
  { renderer, canvas }: DrawContext,
  node: DesignNode,
  stroke: Stroke,
  paths: readonly Path[],
): void {
  const { drawing, vectorStrokeOutlineCache, paints } = renderer;
  const { weight, cap = node.strokeCap, join = node.strokeJoin } = stroke;
  const key = [node.id, weight, cap, join, node.strokeMiterLimit].join('|');
  const outlines = vectorStrokeOutlineCache.get(key, paths, () =>
    paths.flatMap((path) => path.makeStroked(strokeOptions(drawing, node, stroke)) ?? []),
  );
  for (const outline of outlines) canvas.drawPath(outline, paints.fillPaint);
}
