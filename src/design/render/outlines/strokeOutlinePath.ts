import type { CanvasKit, Path } from 'canvaskit-wasm';
import { type DesignNode, hasInside } from '#design/scene';
import { drawPath, releasing } from '#platform/drawing';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { joinPaths } from '../shapes/joinPaths';
import { shownDashes, strokeOptions } from '../strokes/setStrokeStyle';

export function hasVisibleStroke({ strokes }: DesignNode): boolean {
  return strokes.some(({ visible, weight }) => visible && weight > 0);
}

/** The area that the node's visible strokes cover along a path, each on its own side of it. The caller frees it. */
export function strokeOutlinePath({ drawing }: CanvasRenderer, node: DesignNode, path: Path): Path {
  const { Path, PathOp } = drawing;
  return releasing((own) => {
    const outlines = node.strokes.flatMap((stroke) => {
      if (!stroke.visible || !(stroke.weight > 0)) return [];
      const isCentred = stroke.align === 'CENTER' || !hasInside(node);
      const options = strokeOptions(drawing, node, stroke);
      const dashes = shownDashes(node, stroke);
      const course = dashes.length ? own(dashedPath(drawing, path, dashes)) : path;
      const whole = course.makeStroked(isCentred ? options : { ...options, width: 2 * stroke.weight });
      if (!whole) return [];
      own(whole);
      if (isCentred) return [whole];
      const half = Path.MakeFromOp(whole, path, stroke.align === 'INSIDE' ? PathOp.Intersect : PathOp.Difference);
      return half ? [own(half)] : [];
    });
    return joinPaths(drawing, outlines);
  });
}

/** The parts of a path that its dashes cover, which the drawing library gives for one dash and one gap at a time. The caller frees it. */
function dashedPath(drawing: CanvasKit, path: Path, pattern: readonly number[]): Path {
  const whole = pattern.reduce((sum, length) => sum + length, 0);
  let start = 0;
  return releasing((own) =>
    drawPath(drawing, (all) => {
      for (let k = 0; k < pattern.length; k += 2) {
        const dashes = path.makeDashed(pattern[k], whole - pattern[k], whole - start);
        if (dashes) all.addPath(own(dashes));
        start += pattern[k] + pattern[k + 1];
      }
    }),
  );
}
