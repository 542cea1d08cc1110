import type { Canvas, CanvasKit, Surface } from 'canvaskit-wasm';
import type { Size } from '#design/scene';
import { releasing } from '#platform/drawing';
import { makeSurfaceBeside } from '../core/drawPart';

/** Draws twice as large and makes that small, for smooth edges. The surface is there while `read` works; null where there is no room for it. */
export function drawSmoothly<Result>(
  drawing: CanvasKit,
  { width, height }: Size,
  draw: (canvas: Canvas) => void,
  read: (surface: Surface) => Result,
): Result | null {
  return releasing((own) => {
    const first = drawing.MakeSurface(1, 1);
    if (!first) return null;
    own(first);
    const makeSurface = (scale: number) => {
      // The library's own surfaces keep colours without their alpha, and smoothing would mix them with the black of what is transparent.
      const surface = makeSurfaceBeside(drawing, first, { width: width * scale, height: height * scale });
      return surface && own(surface);
    };
    const large = makeSurface(2);
    const small = large && makeSurface(1);
    if (!small) return null;
    const canvas = large.getCanvas();
    canvas.scale(2, 2);
    draw(canvas);
    large.flush();
    const picture = own(large.makeImageSnapshot());
    const [from, to] = [
      [0, 0, 2 * width, 2 * height],
      [0, 0, width, height],
    ];
    const { FilterMode, MipmapMode } = drawing;
    small.getCanvas().drawImageRectOptions(picture, from, to, FilterMode.Linear, MipmapMode.None);
    small.flush();
    return read(small);
  });
}
