/*
 * Turns a node's visible strokes into one area that can be filled like any other shape. A stroke
 * gets the course it runs along, then its dashes, then its width, and one that lies beside the
 * outline is cut by the node's own path at the end. Paths made on the way go through own, so that
 * they are freed and only the joined one is left.
 */
import type { CanvasKit, Path } from 'canvaskit-wasm';
import { type DesignNode, isBesideOutline } from '#design/scene';
import { drawPath, releasing } from '#platform/drawing';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { thinArcPath } from '../shapes/arcPath';
import { combinePaths } from '../shapes/combinePaths';
import { getStrokeLines } from '../shapes/geometryPaths';
import { joinPaths } from '../shapes/joinPaths';
import { shownDashes, strokeOptions } from '../strokes/setStrokeStyle';
import { strokedVector } from '../strokes/strokedVector';

export function hasVisibleStroke({ strokes }: DesignNode): boolean {
  return strokes.some(({ visible, weight }) => visible && weight > 0);
}

/** The area that the node's visible strokes cover, each on its own side of the node's outline. The caller frees it. */
export function strokeOutlinePath(renderer: CanvasRenderer, node: DesignNode, path: Path): Path {
  const { drawing } = renderer;
  const [lines] = node.type === 'VECTOR' ? getStrokeLines(renderer, node) : [];
  return releasing((own) => {
    const outlines = node.strokes.flatMap((stroke) => {
      if (!stroke.visible || !(stroke.weight > 0)) return [];
      const arc = thinArcPath(drawing, node, stroke);
      const isBeside = !arc && isBesideOutline(node, stroke);
      // A stroked path has half of its width on each side, so a weight of 4 goes to makeStroked as
      // 8, and the cut below leaves the 4 on the wanted side.
      const shown = isBeside ? { ...stroke, weight: 2 * stroke.weight } : stroke;
      const dashes = shownDashes(node, stroke);
      const course = arc ? own(arc) : (lines ?? path);
      const shownCourse = dashes.length ? own(dashedPath(drawing, course, dashes)) : course;
      const whole =
        lines && !dashes.length
          ? strokedVector(renderer, node, stroke)[0]?.copy()
          : shownCourse.makeStroked(strokeOptions(drawing, node, shown));
      if (!whole) return [];
      own(whole);
      if (!isBeside) return [whole];
      const half = combinePaths(drawing, whole, path, stroke.align === 'INSIDE' ? 'Intersect' : 'Difference');
      return half ? [own(half)] : [];
    });
    return joinPaths(drawing, outlines);
  });
}

/** The parts of a path that its dashes cover, which the drawing library gives for one dash and one gap at a time. The caller frees it. */
function dashedPath(drawing: CanvasKit, path: Path, pattern: readonly number[]): Path {
  // With a pattern of 12, 8, 4, 6 the whole is 30. The first round asks for dashes of 12 and gaps
  // of 18 at phase 30, which start at once; the second for dashes of 4 and gaps of 26 at phase 10,
  // the first of which comes after 20.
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
