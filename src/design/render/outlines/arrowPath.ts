/*
 * Turns a line and its arrow heads into one filled shape. The heads of all strokes are gathered
 * first, and without any the line isn't outlined at all. Otherwise the outline of the strokes and
 * one shape for each head are joined, and the pieces are released once that is done.
 */
import type { Path } from 'canvaskit-wasm';
import { arrowHeadLines, arrowHeadTriangle, type DesignNode, type SceneGraph, strokeArrows } from '#design/scene';
import { drawPath, releasing } from '#platform/drawing';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { joinPaths } from '../shapes/joinPaths';
import { outlineStrokePath } from './flattenPath';

/** What a line with arrows covers, its heads included, as one shape; null for all other lines. The caller frees it. */
export function arrowPath(renderer: CanvasRenderer, node: DesignNode, graph: SceneGraph): Path | null {
  const { drawing } = renderer;
  // Each head keeps the weight of its own stroke, since strokes may differ in it.
  const heads = node.strokes.flatMap((stroke) =>
    strokeArrows(node, stroke).map(({ x, y, angle, cap }) => ({ x, y, angle, cap, weight: stroke.weight })),
  );
  const line = heads.length ? outlineStrokePath(renderer, node, graph) : null;
  if (!line) return null;
  return releasing((own) => {
    const shapes = heads.flatMap(({ x, y, angle, cap, weight }) => {
      if (cap === 'ARROW_EQUILATERAL') {
        const corners = arrowHeadTriangle(x, y, angle, weight).flatMap((corner) => [corner.x, corner.y]);
        return own(drawPath(drawing, (path) => path.addPolygon(corners, true)));
      }
      const [one, other] = arrowHeadLines(x, y, angle, weight).map(({ to }) => [to.x, to.y]);
      // An open line from one end over the tip to the other, which covers an area only once it is
      // stroked.
      const lines = own(drawPath(drawing, (path) => path.addPolygon([...one, x, y, ...other], false)));
      const round = { width: weight, cap: drawing.StrokeCap.Round, join: drawing.StrokeJoin.Round };
      const stroked = lines.makeStroked(round);
      return stroked ? own(stroked) : [];
    });
    return joinPaths(drawing, [own(line), ...shapes]);
  });
}
