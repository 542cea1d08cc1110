import type { CanvasKit, Path, PathOp } from 'canvaskit-wasm';
import { drawPath, releasing } from '#platform/drawing';

/** What the second path does to the first. */
export type Combination = 'Union' | 'Difference' | 'Intersect' | 'XOR';

/**
 * One path out of two; null where the drawing library can't. By mere rounding it now and then fails, or loses parts or holes: mostly those of small
 * paths, and not when both are turned. The caller frees it.
 */
export function combinePaths(drawing: CanvasKit, one: Path, other: Path, combination: Combination): Path | null {
  const operation: PathOp = drawing.PathOp[combination];
  const [left, top, right, bottom] = boxAround([one, other]);
  const size = Math.max(right - left, bottom - top, 0.001);
  const scale = 2 ** Math.max(0, Math.round(Math.log2(1024 / size)));
  for (const angle of [0, 0.3, 1.1, 2]) {
    const combined = releasing((own) => {
      const both = drawing.Path.MakeFromOp(
        own(turned(drawing, one, angle, scale)),
        own(turned(drawing, other, angle, scale)),
        operation,
      );
      return both && turned(drawing, own(both), -angle, 1 / scale);
    });
    if (combined && coversRight(combined, [one, other], combination)) return combined;
    combined?.delete();
  }
  return null;
}

function turned(drawing: CanvasKit, path: Path, angle: number, scale: number): Path {
  if (!angle && scale === 1) return path.copy();
  const [cos, sin] = [scale * Math.cos(angle), scale * Math.sin(angle)];
  return drawPath(drawing, (builder) => {
    builder.addPath(path, cos, -sin, 0, sin, cos, 0, 0, 0, 1);
    builder.setFillType(path.getFillType());
  });
}

/** Looks at some points within the box of both, one of which may lie on an edge, and at the box of a union. */
function coversRight(combined: Path, paths: readonly Path[], combination: Combination): boolean {
  const box = boxAround(paths);
  const [left, top, right, bottom] = box;
  if (combination === 'Union' && !boxAround([combined]).every((side, k) => Math.abs(side - box[k]) < 0.5)) return false;
  const isCovered = covers[combination];
  const different = samples.filter(([u, v]) => {
    const [x, y] = [left + u * (right - left), top + v * (bottom - top)];
    return combined.contains(x, y) !== isCovered(...(paths.map((path) => path.contains(x, y)) as [boolean, boolean]));
  });
  return different.length < 2;
}

const covers: Record<Combination, (one: boolean, other: boolean) => boolean> = {
  Union: (one, other) => one || other,
  Difference: (one, other) => one && !other,
  Intersect: (one, other) => one && other,
  XOR: (one, other) => one !== other,
};

const samples = Array.from({ length: 49 }, (_, k) => [((k % 7) + 0.53) / 7, (Math.floor(k / 7) + 0.47) / 7] as const);

function boxAround(paths: readonly Path[]): readonly number[] {
  const boxes = paths.map((path) => path.computeTightBounds()).filter(([left, , right]) => right > left);
  return [0, 1, 2, 3].map((side) => (side < 2 ? Math.min : Math.max)(...boxes.map((box) => box[side])));
}
