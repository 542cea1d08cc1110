import type { CanvasKit, Path } from 'canvaskit-wasm';
import { drawPath, releasing } from '#platform/drawing';
import { combinePaths } from './combinePaths';

/** The part of a path that lies in an area. A path that lies in it as a whole keeps its points. The caller frees it. */
export function cutPath(drawing: CanvasKit, path: Path, area: Path): Path {
  if (isWithin(drawing, path, area)) return path.copy();
  return combinePaths(drawing, path, area, 'Intersect') ?? drawPath(drawing, () => {});
}

export function isWithin(drawing: CanvasKit, path: Path, area: Path): boolean {
  return releasing((own) => {
    const outside = combinePaths(drawing, path, area, 'Difference');
    return outside !== null && own(outside).isEmpty();
  });
}
