import type { Path } from 'canvaskit-wasm';
import { type DesignNode, hasNoArea } from '#design/scene';
import { releasing } from '#platform/drawing';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { joinPaths } from '../shapes/joinPaths';
import { strokeOptions } from '../strokes/setStrokeStyle';

export function hasVisibleStroke({ strokes }: DesignNode): boolean {
  return strokes.some(({ visible, weight }) => visible && weight > 0);
}

/** The area that the node's visible strokes cover along a path, each on its own side of it. The caller frees it. */
export function strokeOutlinePath({ drawing }: CanvasRenderer, node: DesignNode, path: Path): Path {
  const { Path, PathOp } = drawing;
  return releasing((own) => {
    const outlines = node.strokes.flatMap((stroke) => {
      if (!stroke.visible || !(stroke.weight > 0)) return [];
      const isCentred = stroke.align === 'CENTER' || node.type === 'LINE' || hasNoArea(node);
      const options = strokeOptions(drawing, node, stroke);
      const whole = path.makeStroked(isCentred ? options : { ...options, width: 2 * stroke.weight });
      if (!whole) return [];
      own(whole);
      if (isCentred) return [whole];
      const half = Path.MakeFromOp(whole, path, stroke.align === 'INSIDE' ? PathOp.Intersect : PathOp.Difference);
      return half ? [own(half)] : [];
    });
    return joinPaths(drawing, outlines);
  });
}
