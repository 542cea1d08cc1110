import type { CanvasKit, Path } from 'canvaskit-wasm';
import { drawPath, releasing } from '#platform/drawing';

/** One path with what all of them cover. The caller frees it. */
export function joinPaths(drawing: CanvasKit, paths: readonly Path[]): Path {
  if (paths.length === 1) return paths[0].copy();
  // One after the other, paths with different rules for their holes would fill those or lose their edges.
  const isEvenOdd = paths.some((path) => path.getFillType() === drawing.FillType.EvenOdd);
  const united = isEvenOdd ? unite(drawing, paths) : null;
  if (united) return united;
  return drawPath(drawing, (joined) => {
    for (const path of paths) joined.addPath(path);
  });
}

/** null where the drawing library can't. */
function unite(drawing: CanvasKit, [first, ...others]: readonly Path[]): Path | null {
  return releasing((own) => {
    let united: Path | null = first;
    for (const path of others) {
      united = drawing.Path.MakeFromOp(united, path, drawing.PathOp.Union);
      if (!united) return null;
      own(united);
    }
    return united.copy();
  });
}
