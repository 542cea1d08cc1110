import type { CanvasKit, Image } from 'canvaskit-wasm';
import { findPictureSize } from '#design/formats';
import type { SceneGraph, Size } from '#design/scene';
import { FrameCache } from '../core/FrameCache';

/** A smaller copy as a file, no longer than that on any side, with the size of what it was made of. */
export type PreviewMaker = (bytes: Uint8Array, longestSide: number) => Promise<Size & { readonly bytes: Uint8Array }>;

/** An image to draw, as large as the original although it may have fewer pixels. */
export interface ShownImage extends Size {
  readonly image: Image;
}

/** Whether the pictures of a design are too many or too large to be drawn as they are. */
export function needsImagePreviews({ images }: SceneGraph): boolean {
  const known = heavy.get(images);
  if (known?.count === images.size) return known.isHeavy;
  const bytes = [...images.values()].reduce((sum, { length }) => sum + length, 0);
  const isHeavy = images.size > 128 || bytes > 32 * 1024 * 1024;
  heavy.set(images, { count: images.size, isHeavy });
  return isHeavy;
}

const heavy = new WeakMap<SceneGraph['images'], { count: number; isHeavy: boolean }>();

/** Smaller copies of large images, for where these show small. They are made aside, a few at a time. */
export class ImagePreviews {
  /** Absent where nothing can make any. */
  make: PreviewMaker | undefined;
  /** Copies for nodes in view are made first. */
  isInView: (nodeId: string) => boolean = () => true;
  /** What nodes that are gone showed is forgotten some time. */
  isThere: (nodeId: string) => boolean = () => true;
  readonly #drawing: CanvasKit;
  readonly #onReady: (nodeIds: readonly string[]) => void;
  readonly #previews = new FrameCache<string, Preview>({
    maxWeight: 64 * 1024 * 1024,
    weight: ({ weight }) => weight,
    release: ({ shown }) => shown?.image.delete(),
  });
  /** What each node shows of each image, by both. */
  readonly #uses = new Map<string, Use>();
  #roomForUses = 1000;
  /** Those that are being made or wait for that. */
  readonly #asked = new Map<string, Request>();
  #running = 0;
  /** Pixels for each unit of the canvas. */
  #scale = 1;

  constructor(drawing: CanvasKit, onReady: (nodeIds: readonly string[]) => void) {
    this.#drawing = drawing;
    this.#onReady = onReady;
  }

  /** The nodes whose images need another copy at this scale. */
  followScale(scale: number): readonly string[] {
    if (scale === this.#scale) return [];
    this.#scale = scale;
    const outgrown = [...this.#uses].filter(([, { length, side }]) => sideFor(length * scale) !== side);
    for (const [key] of outgrown) this.#uses.delete(key);
    return outgrown.map(([, { nodeId }]) => nodeId);
  }

  /**
   * What a node draws of an image whose longer side takes `length` on the canvas: "original" where a copy would be no smaller or can't be made, and
   * null while the first copy is on its way.
   */
  find(nodeId: string, hash: string, bytes: Uint8Array, length: number): ShownImage | 'original' | null {
    const side = sideFor(length * this.#scale);
    this.#uses.set(`${nodeId} ${hash}`, { nodeId, hash, length, side });
    const size = findPictureSize(bytes);
    if (!this.make || !size || side >= Math.max(size.width, size.height)) return 'original';
    const wanted = this.#previewOf(hash, side, bytes);
    if (wanted) return wanted.shown ?? 'original';
    this.#ask({ hash, side, bytes });
    return sides.reduce<ShownImage | null>((best, other) => this.#previewOf(hash, other, bytes)?.shown ?? best, null);
  }

  endFrame(): void {
    this.#previews.endFrame();
    if (this.#uses.size <= this.#roomForUses) return;
    for (const [key, { nodeId }] of this.#uses) if (!this.isThere(nodeId)) this.#uses.delete(key);
    this.#roomForUses = 2 * this.#uses.size + 1000;
  }

  clear(): void {
    this.#asked.clear();
    this.#uses.clear();
    this.#previews.clear();
  }

  #previewOf(hash: string, side: number, bytes: Uint8Array): Preview | undefined {
    const preview = this.#previews.find(keyOf({ hash, side }));
    return preview?.source === bytes ? preview : undefined;
  }

  #ask(request: Request): void {
    const key = keyOf(request);
    if (this.#asked.get(key)?.bytes === request.bytes) return;
    this.#asked.set(key, request);
    if (this.#running < mostAtOnce) void this.#work();
  }

  async #work(): Promise<void> {
    this.#running++;
    for (let request = this.#takeNext(); request; request = this.#takeNext()) {
      const { hash, side, bytes } = request;
      const key = keyOf(request);
      const made = await this.make?.(bytes, side).catch((failure) => {
        console.warn('Image preview decode failed:', failure);
      });
      // Nobody waits for it any more.
      if (this.#asked.get(key) !== request) continue;
      this.#asked.delete(key);
      const image = made && this.#drawing.MakeImageFromEncoded(made.bytes);
      const shown = made && image ? { image, width: made.width, height: made.height } : null;
      this.#previews.get(key, bytes, () => ({ source: bytes, shown, weight: made?.bytes.length ?? 1 }));
      const waiting = [...this.#uses.values()].filter((use) => use.hash === hash && use.side === side);
      this.#onReady(waiting.map(({ nodeId }) => nodeId));
    }
    this.#running--;
  }

  /** Of those that somebody still shows. */
  #takeNext(): Request | undefined {
    const uses = new Map<string, boolean>();
    for (const use of this.#uses.values()) {
      const key = keyOf(use);
      if (!uses.get(key)) uses.set(key, this.isInView(use.nodeId));
    }
    let next: Request | undefined;
    for (const [key, request] of this.#asked) {
      if (request.isStarted) continue;
      if (!uses.has(key)) this.#asked.delete(key);
      else if (uses.get(key)) {
        next = request;
        break;
      } else next ??= request;
    }
    if (next) next.isStarted = true;
    return next;
  }
}

interface Request {
  readonly hash: string;
  /** The longer one, in pixels. */
  readonly side: number;
  readonly bytes: Uint8Array;
  isStarted?: boolean;
}

interface Use extends Pick<Request, 'hash' | 'side'> {
  readonly nodeId: string;
  readonly length: number;
}

interface Preview {
  readonly source: Uint8Array;
  /** null for one that couldn't be made. */
  readonly shown: ShownImage | null;
  readonly weight: number;
}

function keyOf({ hash, side }: Pick<Request, 'hash' | 'side'>): string {
  return `${hash}:preview:${side}`;
}

/** Copies have one of a few sizes, so that zooming doesn't ask for new ones all the time. What shows larger is the image itself. */
function sideFor(pixels: number): number {
  return sides.find((side) => side >= pixels) ?? Number.POSITIVE_INFINITY;
}

const sides = [128, 256, 512, 1024, 2048];
const mostAtOnce = 4;
