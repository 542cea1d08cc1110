import type { CanvasKit, Path } from 'canvaskit-wasm';
import { drawPath } from '#platform/drawing';
import { combineAll } from './combineAll';

/**
 * One path with what all of them cover. The caller frees it. One after the other, paths that run against one another would cancel out where they
 * meet, and those with different rules for their holes would fill them.
 */
export function joinPaths(drawing: CanvasKit, paths: readonly Path[]): Path {
  const oneAfterTheOther = (...parts: Path[]) =>
    drawPath(drawing, (joined) => {
      for (const part of parts) joined.addPath(part);
    });
  return combineAll(drawing, paths, 'Union', oneAfterTheOther) ?? oneAfterTheOther();
}
