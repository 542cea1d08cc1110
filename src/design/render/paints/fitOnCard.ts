import type { CanvasKit, Image } from 'canvaskit-wasm';
import { releasing } from '#platform/drawing';
import type { ShownImage } from './ImagePreviews';

/**
 * An image as it can be drawn: of one that is longer than the graphics card takes nothing would show, so a smaller copy takes its place, and
 * it is released.
 */
export function fitOnCard(drawing: CanvasKit, image: Image, longestSide: number): ShownImage {
  const [width, height] = [image.width(), image.height()];
  const scale = longestSide / Math.max(width, height);
  if (scale >= 1) return { image, width, height };
  return releasing((own) => {
    own(image);
    const size = [width, height].map((side) => Math.max(1, Math.floor(side * scale)));
    const surface = drawing.MakeSurface(size[0], size[1]);
    if (!surface) throw new Error('There is no room for a smaller copy of an image.');
    own(surface);
    const [from, to] = [drawing.LTRBRect(0, 0, width, height), drawing.LTRBRect(0, 0, size[0], size[1])];
    const { FilterMode, MipmapMode } = drawing;
    const paint = own(new drawing.Paint());
    surface.getCanvas().drawImageRectOptions(image, from, to, FilterMode.Linear, MipmapMode.Linear, paint);
    return { image: surface.makeImageSnapshot(), width, height };
  });
}
