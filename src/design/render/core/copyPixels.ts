import type { CanvasKit, Surface } from 'canvaskit-wasm';
import type { PixelRect } from './drawPart';

/** Copies a part of one surface, or all of it, to where its corner shall lie on another. All pixels of both are opaque. */
export function copyPixels(
  drawing: CanvasKit,
  from: Surface,
  to: Surface,
  x: number,
  y: number,
  [left, top, right, bottom]: PixelRect = [0, 0, from.width(), from.height()],
): void {
  const [width, height] = [right - left, bottom - top];
  if (to.reportBackendTypeIsGPU()) {
    const { FilterMode, MipmapMode } = drawing;
    const image = from.makeImageSnapshot();
    const place = [x, y, x + width, y + height];
    to.getCanvas().drawImageRectOptions(image, [left, top, right, bottom], place, FilterMode.Nearest, MipmapMode.None);
    // Otherwise the next change to what was copied would copy all its pixels first.
    to.flush();
    image.delete();
    return;
  }
  // Without a graphics card, drawing an image takes a hundred times as long as moving its bytes.
  const { alphaType, colorType, colorSpace } = to.imageInfo();
  const bytesPerRow = 4 * width;
  const pixels = drawing.Malloc(Uint8Array, bytesPerRow * height);
  try {
    from.getCanvas().readPixels(left, top, { ...from.imageInfo(), width, height }, pixels, bytesPerRow);
    const bytes = pixels.toTypedArray();
    if (bytes instanceof Uint8Array) {
      to.getCanvas().writePixels(bytes, width, height, x, y, alphaType, colorType, colorSpace);
    }
  } finally {
    drawing.Free(pixels);
  }
}
