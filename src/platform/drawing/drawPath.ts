import type { CanvasKit, Path, PathBuilder } from 'canvaskit-wasm';

/** A path of the drawing library with what `draw` writes. The caller frees it. */
export function drawPath(library: CanvasKit, draw: (path: PathBuilder) => void): Path {
  const path = new library.PathBuilder();
  try {
    draw(path);
    return path.detach();
  } finally {
    path.delete();
  }
}
