import type { CanvasKit, Path } from 'canvaskit-wasm';
import { strokePrecision } from '../strokes/strokePrecision';

/** The area of a path grown by a distance, or shrunk by a negative one; null where that fails. The caller frees it. */
export function offsetPath({ Path, StrokeJoin, PathOp }: CanvasKit, path: Path, distance: number): Path | null {
  if (!distance) return path.copy();
  // An open line has an area, too, though no stroke where that ends.
  const area = Path.MakeFromOp(path, path, PathOp.Union);
  const stroke = (area ?? path).makeStroked({
    width: 2 * Math.abs(distance),
    join: StrokeJoin.Round,
    precision: strokePrecision,
  });
  area?.delete();
  const grown = stroke && Path.MakeFromOp(path, stroke, distance > 0 ? PathOp.Union : PathOp.Difference);
  stroke?.delete();
  return grown;
}
