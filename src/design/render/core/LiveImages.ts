import type { CanvasKit, Image, Surface } from 'canvaskit-wasm';

/** What can be shown in the place of an image while the design is played. */
export type LiveSource = HTMLCanvasElement | ImageBitmap;

/** Images that move, by the hash of the still one whose place they take. */
export class LiveImages {
  readonly #drawing: CanvasKit;
  readonly #images = new Map<string, Image>();

  constructor(drawing: CanvasKit) {
    this.#drawing = drawing;
  }

  get size(): number {
    return this.#images.size;
  }

  get(hash: string): Image | undefined {
    return this.#images.get(hash);
  }

  /** Takes the next frame, or forgets the image without one. Whether there is an image now. */
  set(surface: Surface, hash: string, source: LiveSource | null): boolean {
    this.#images.get(hash)?.delete();
    this.#images.delete(hash);
    const image = source && this.#read(surface, source);
    if (image) this.#images.set(hash, image);
    return image !== null;
  }

  clear(): void {
    for (const image of this.#images.values()) image.delete();
    this.#images.clear();
  }

  #read(surface: Surface, source: LiveSource): Image | null {
    try {
      if (!surface.reportBackendTypeIsGPU()) return this.#drawing.MakeImageFromCanvasImageSource(source);
      // WebGL takes canvases like bitmaps, though the library's types don't name them.
      return surface.makeImageFromTextureSource(source as ImageBitmap);
    } catch {
      return null;
    }
  }
}
