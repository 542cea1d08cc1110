import type { CanvasKit, Path } from 'canvaskit-wasm';
import { drawPath, releasing } from '#platform/drawing';
import { combinePaths } from './combinePaths';

/**
 * One path with what all of them cover. The caller frees it. One after the other, paths that run against one another would cancel out where they
 * meet, and those with different rules for their holes would fill them.
 */
export function joinPaths(drawing: CanvasKit, paths: readonly Path[]): Path {
  if (paths.length === 1) return paths[0].copy();
  if (!paths.length) return drawPath(drawing, () => {});
  return releasing((own) => {
    const middle = Math.ceil(paths.length / 2);
    const halves = [paths.slice(0, middle), paths.slice(middle)].map((half) => own(joinPaths(drawing, half)));
    const oneAfterTheOther = () =>
      drawPath(drawing, (joined) => {
        for (const half of halves) joined.addPath(half);
      });
    return combinePaths(drawing, halves[0], halves[1], 'Union') ?? oneAfterTheOther();
  });
}
