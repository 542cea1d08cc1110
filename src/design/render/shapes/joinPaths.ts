import type { CanvasKit, Path } from 'canvaskit-wasm';
import { drawPath } from '#platform/drawing';

/** One path with what all of them cover. The caller frees it. */
export function joinPaths(drawing: CanvasKit, paths: readonly Path[]): Path {
  if (paths.length === 1) return paths[0].copy();
  return drawPath(drawing, (joined) => {
    for (const path of paths) {
      // Paths with different rules for their holes can't be joined as they are.
      const same = path.getFillType() === drawing.FillType.EvenOdd ? path.makeAsWinding() : null;
      joined.addPath(same ?? path);
      same?.delete();
    }
  });
}
