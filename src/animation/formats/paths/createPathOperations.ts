/*
 * Wraps CanvasKit's path calls for one layer, lists each path they make, and turns a failed or
 * oversized result into an error that names the layer. Text becomes a path in `fromData`, and
 * `stroke` and `combine` make further paths from it. Whatever is needed from the results has to be
 * read before `release`, which deletes them together.
 */
import type { CanvasKit, Path, PathOp } from 'canvaskit-wasm';
import type { FillRule, Layer } from '#animation/document';
import { VectorExportPreparationError } from './VectorExportPreparationError';

export interface PathOperations {
  fromData(data: string, fillRule: FillRule | undefined): Path;
  /** The outline of the layer's stroke along the path. */
  stroke(path: Path, pose: Layer): Path;
  combine(path: Path, other: Path, operation: PathOp): Path;
  /** Frees all paths that came from here. */
  release(): void;
}

const mostPoints = 20_000;
const longestData = 2 * 1024 * 1024;

/** The drawing library's operations for one layer, which its errors name. */
export function createPathOperations(library: CanvasKit, { name }: Layer): PathOperations {
  const made: Path[] = [];

  // The path is listed before its points are counted, so `release` also frees one that is refused
  // as too big.
  function keep(path: Path | null): Path {
    if (!path) throw new VectorExportPreparationError('geometry', `«${name}»: не удалось вычислить векторный контур.`);
    made.push(path);
    if (path.countPoints() > mostPoints)
      throw new VectorExportPreparationError('complexity', `«${name}»: векторная операция превышает 20000 точек.`);
    return path;
  }

  return {
    fromData(data, fillRule) {
      if (data.length > longestData)
        throw new VectorExportPreparationError('complexity', `«${name}»: контур превышает 2 МиБ.`);
      const path = keep(library.Path.MakeFromSVGString(data));
      path.setFillType(fillRule === 'evenodd' ? library.FillType.EvenOdd : library.FillType.Winding);
      return path;
    },
    stroke(path, { strokeWidth: width, strokeMiterlimit, strokeLinecap = 'round', strokeLinejoin = 'round' }) {
      const cap = { butt: library.StrokeCap.Butt, round: library.StrokeCap.Round, square: library.StrokeCap.Square };
      const join = {
        miter: library.StrokeJoin.Miter,
        round: library.StrokeJoin.Round,
        bevel: library.StrokeJoin.Bevel,
      };
      const form = { cap: cap[strokeLinecap], join: join[strokeLinejoin], miter_limit: strokeMiterlimit ?? 4 };
      return keep(path.makeStroked({ width, ...form, precision: 4 }));
    },
    combine(path, other, operation) {
      // Counts the inputs before the operation runs, since `keep` can only judge a result that
      // already exists. 12,000 and 9,000 points are refused, 12,000 and 8,000 still pass.
      if (path.countPoints() + other.countPoints() > mostPoints)
        throw new VectorExportPreparationError('complexity', `«${name}»: объединение контуров превышает 20000 точек.`);
      return keep(library.Path.MakeFromOp(path, other, operation));
    },
    // Paths live in WebAssembly memory, which garbage collection doesn't reach, so each is deleted
    // by hand. Call this once, when none is needed any more.
    release: () => {
      for (const path of made) path.delete();
    },
  };
}
