/*
 * Makes CanvasKit filters on request and keeps them in two caches, under keys built from all the
 * numbers that shape them. The caches own the filters, so callers must not delete what they get.
 * The renderer calls `endFrame` after drawing, which may drop unused filters, and `clear` when it
 * is destroyed.
 */
import type { CanvasKit, ImageFilter, MaskFilter, TileMode } from 'canvaskit-wasm';
import type { Color } from '#design/scene';
import type { DrawingObject } from '#platform/drawing';
import { FrameCache } from './FrameCache';

/** The filters of blurs and shadows, each made once for what it does. None for a blur of nothing. */
export class DrawingFilters {
  readonly #drawing: CanvasKit;
  readonly #images = new FrameCache<string, ImageFilter>({ maxWeight: mostFilters, release });
  readonly #masks = new FrameCache<string, MaskFilter>({ maxWeight: mostFilters, release });

  constructor(drawing: CanvasKit) {
    this.#drawing = drawing;
  }

  /** `edge` says what lies around the blurred picture. */
  blur(sigma: number, edge: TileMode): ImageFilter | null {
    // Written this way round, the test also turns away NaN.
    if (!(sigma > 0)) return null;
    const { ImageFilter } = this.#drawing;
    // The source is null throughout, as the key says everything. Its first word keeps blurs apart
    // from shadows in the same cache.
    return this.#images.get(`blur ${sigma} ${edge.value}`, null, () => ImageFilter.MakeBlur(sigma, sigma, edge, null));
  }

  /** The shadow without what casts it. */
  dropShadow(x: number, y: number, sigma: number, { r, g, b, a }: Color): ImageFilter {
    const { ImageFilter, Color4f } = this.#drawing;
    // A shadow at 0, 4 with sigma 2 in half-transparent black gets the key `shadow 0 4 2 0 0 0
    // 0.5`.
    const key = ['shadow', x, y, sigma, r, g, b, a].join(' ');
    return this.#images.get(key, null, () =>
      ImageFilter.MakeDropShadowOnly(x, y, sigma, sigma, Color4f(r, g, b, a), null),
    );
  }

  maskBlur(sigma: number): MaskFilter | null {
    if (!(sigma > 0)) return null;
    const { MaskFilter, BlurStyle } = this.#drawing;
    // With `true` the blur scales along with the canvas.
    return this.#masks.get(`${sigma}`, null, () => MaskFilter.MakeBlur(BlurStyle.Normal, sigma, true));
  }

  endFrame(): void {
    this.#images.endFrame();
    this.#masks.endFrame();
  }

  clear(): void {
    this.#images.clear();
    this.#masks.clear();
  }
}

/**
 * For each cache, counted in filters, as no weight is given.
 */
const mostFilters = 1000;

/**
 * Filters live in WebAssembly memory, which garbage collection doesn't free.
 */
function release(filter: DrawingObject): void {
  filter.delete();
}
