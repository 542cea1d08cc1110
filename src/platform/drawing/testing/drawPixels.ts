import type { Canvas, CanvasKit, Surface } from 'canvaskit-wasm';
import { releasing } from '../releasing';

export interface Pixels {
  width: number;
  height: number;
  /** The colour of one pixel as eight hexadecimal digits, red, green, blue and alpha: "ff000080" is half transparent red. */
  at(x: number, y: number): string;
  /** Red, green, blue and alpha of every pixel, not multiplied. */
  bytes: Uint8Array;
  /** The picture as a file, for people to look at. */
  toPng(): Uint8Array;
}

/** Draws on a surface without a screen, which begins transparent, and reads what came of it. */
export function drawPixels(drawing: CanvasKit, width: number, height: number, draw: (canvas: Canvas) => void): Pixels {
  return releasing((own) => {
    const surface = drawing.MakeSurface(width, height);
    if (!surface) throw new Error(`No surface of ${width} × ${height} pixels.`);
    own(surface);
    draw(surface.getCanvas());
    return readSurface(drawing, surface);
  });
}

export function readSurface({ AlphaType, ColorSpace, ColorType }: CanvasKit, surface: Surface): Pixels {
  return releasing((own) => {
    const [width, height] = [surface.width(), surface.height()];
    surface.flush();
    const image = own(surface.makeImageSnapshot());
    const bytes = image.readPixels(0, 0, {
      width,
      height,
      colorType: ColorType.RGBA_8888,
      alphaType: AlphaType.Unpremul,
      colorSpace: ColorSpace.SRGB,
    });
    const png = image.encodeToBytes();
    if (!(bytes instanceof Uint8Array) || !png) throw new Error('The surface gave no pixels.');
    return {
      width,
      height,
      bytes,
      at: (x, y) => [...bytes.subarray((y * width + x) * 4).subarray(0, 4)].map(hexByte).join(''),
      toPng: () => png,
    };
  });
}

function hexByte(value: number): string {
  return value.toString(16).padStart(2, '0');
}
