import type { CanvasKit, Path } from 'canvaskit-wasm';
import { drawPath, releasing } from '#platform/drawing';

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
    return unite(drawing, halves) ?? oneAfterTheOther();
  });
}

/**
 * null where the drawing library can't. By mere rounding it now and then fails, or loses parts or holes, and does not do so when both paths are
 * turned.
 */
function unite(drawing: CanvasKit, paths: readonly Path[]): Path | null {
  for (const angle of [0, 0.3, 1.1, 2]) {
    const united = releasing((own) => {
      const [one, other] = paths.map((path) => own(turned(drawing, path, angle)));
      const both = drawing.Path.MakeFromOp(one, other, drawing.PathOp.Union);
      return both && turned(drawing, own(both), -angle);
    });
    if (united && coversSame(united, paths)) return united;
    united?.delete();
  }
  return null;
}

function turned(drawing: CanvasKit, path: Path, angle: number): Path {
  if (!angle) return path.copy();
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  return drawPath(drawing, (builder) => {
    builder.addPath(path, cos, -sin, 0, sin, cos, 0, 0, 0, 1);
    builder.setFillType(path.getFillType());
  });
}

/** Looks at the box and at some points within; one of them may lie on an edge. */
function coversSame(united: Path, paths: readonly Path[]): boolean {
  const [left, top, right, bottom] = boxAround(paths);
  const [width, height] = [right - left, bottom - top];
  const isSameBox = boxAround([united]).every((side, k) => Math.abs(side - [left, top, right, bottom][k]) < 0.5);
  if (!isSameBox) return false;
  const different = samples.filter(([u, v]) => {
    const [x, y] = [left + u * width, top + v * height];
    return united.contains(x, y) !== paths.some((path) => path.contains(x, y));
  });
  return different.length < 2;
}

const samples = Array.from({ length: 49 }, (_, k) => [((k % 7) + 0.53) / 7, (Math.floor(k / 7) + 0.47) / 7] as const);

function boxAround(paths: readonly Path[]): readonly number[] {
  const boxes = paths.map((path) => path.computeTightBounds()).filter(([left, , right]) => right > left);
  return [0, 1, 2, 3].map((side) => (side < 2 ? Math.min : Math.max)(...boxes.map((box) => box[side])));
}
