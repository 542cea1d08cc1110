import type { CanvasKit, Path, PathBuilder } from 'canvaskit-wasm';
import { type Matrix, Matrix2D } from '#design/scene';
import { drawPath, releasing } from '#platform/drawing';

/** A letter that a path gets. */
export interface Letter {
  /** Letters with the same one are drawn the same way. */
  readonly key: unknown;
  /** How large letters are as this one is drawn, before its matrix. */
  readonly size: number;
  readonly matrix: Matrix;
  draw(path: PathBuilder): void;
}

/** Adds letters to a path, each as what it covers: many fonts draw a letter in parts that overlap, and a stroke would show them all. */
export function drawLetters(drawing: CanvasKit, path: PathBuilder, letters: readonly Letter[]): void {
  releasing((own) => {
    const nothing = own(drawPath(drawing, () => {}));
    const merged = new Map<unknown, Path>();
    for (const { key, size, matrix, draw } of letters) {
      // Small letters would lose their corners.
      const growth = mergedSize / size;
      let letter = merged.get(key);
      if (!letter) {
        const parts = own(drawPath(drawing, draw));
        const large = own(drawPath(drawing, (grown) => grown.addPath(parts, ...Matrix2D.scaled(growth, growth))));
        const covered: Path | null = drawing.Path.MakeFromOp(large, nothing, drawing.PathOp.Union);
        const joinable = covered && own(covered).makeAsWinding();
        letter = joinable ? own(joinable) : large;
        merged.set(key, letter);
      }
      path.addPath(letter, ...Matrix2D.multiply(matrix, Matrix2D.scaled(1 / growth, 1 / growth)));
    }
  });
}

const mergedSize = 1000;
