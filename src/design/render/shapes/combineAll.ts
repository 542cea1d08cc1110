import type { CanvasKit, Path } from 'canvaskit-wasm';
import { releasing } from '#platform/drawing';
import { type Combination, combinePaths } from './combinePaths';

/**
 * One path out of many, each combined with those before it; null for none. Where the drawing library can't combine two, they become what `otherwise`
 * makes of them, or all is null. It is done by halves: hundreds of paths would otherwise be added one by one to an ever larger one. The caller frees it.
 */
export function combineAll(
  drawing: CanvasKit,
  paths: readonly Path[],
  combination: Combination,
  otherwise: (one: Path, other: Path) => Path | null = () => null,
): Path | null {
  if (paths.length < 2) return paths[0]?.copy() ?? null;
  // The first is cut by all others together.
  const isCut = combination === 'Difference';
  const middle = isCut ? 1 : Math.ceil(paths.length / 2);
  return releasing((own) => {
    const [one, other] = [paths.slice(0, middle), paths.slice(middle)].map((half, k) => {
      const path = combineAll(drawing, half, isCut && k ? 'Union' : combination, otherwise);
      return path && own(path);
    });
    return one && other && (combinePaths(drawing, one, other, combination) ?? otherwise(one, other));
  });
}
