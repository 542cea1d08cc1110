import type { Canvas, CanvasKit, ImageInfo, Surface } from 'canvaskit-wasm';
import { copyPixels } from './copyPixels';
import { drawPart, makeSurfaceBeside, type PixelRect, type SceneView } from './drawPart';

/**
 * The drawn document without what lies over it. It stays from frame to frame, so that only what came into view or has changed is drawn anew. A
 * device that has no room for it draws all of the document each time.
 */
export class RetainedScene {
  readonly #drawing: CanvasKit;
  #kept: { surface: Surface; view: SceneView } | null = null;
  #spare: Surface | null = null;

  constructor(drawing: CanvasKit) {
    this.#drawing = drawing;
  }

  /** `damage` says which parts have changed since the last frame; null for all of it. */
  draw(
    target: Surface,
    view: SceneView,
    damage: readonly PixelRect[] | null,
    drawScene: (canvas: Canvas) => void,
  ): void {
    const info = target.imageInfo();
    const kept = this.#usable(info, view);
    const [dx, dy] = kept ? [view.panX - kept.view.panX, view.panY - kept.view.panY] : [0, 0];
    const surface = damage && kept && (dx || dy ? this.#shift(target, kept.surface, dx, dy) : kept.surface);
    if (!damage || !surface) this.#redraw(target, info, view, drawScene);
    else {
      this.#kept = { surface, view };
      const { width, height } = info;
      const moved = [...damage];
      if (dx) moved.push(dx > 0 ? [0, 0, dx, height] : [width + dx, 0, width, height]);
      if (dy) moved.push(dy > 0 ? [0, 0, width, dy] : [0, height + dy, width, height]);
      for (const rect of moved) drawPart(this.#drawing, surface, view, rect, drawScene);
    }
    if (this.#kept) copyPixels(this.#drawing, this.#kept.surface, target, 0, 0);
  }

  /** Shows what `draw` makes of pictures that are there already. The next frame of the document itself is a new one. */
  compose(target: Surface, draw: (surface: Surface) => void): void {
    const surface = this.#surfaceFor(target, target.imageInfo());
    this.#kept = surface && { surface, view: nowhere };
    draw(surface ?? target);
    if (surface) copyPixels(this.#drawing, surface, target, 0, 0);
  }

  clear(): void {
    this.#kept?.surface.delete();
    this.#spare?.delete();
    this.#kept = null;
    this.#spare = null;
  }

  #usable({ width, height }: ImageInfo, view: SceneView) {
    const kept = this.#kept;
    if (!kept || kept.surface.width() !== width || kept.surface.height() !== height) return null;
    const { scale, look, reach, background, panX, panY } = kept.view;
    const isSame =
      scale === view.scale &&
      look === view.look &&
      reach === view.reach &&
      background.every((c, k) => c === view.background[k]);
    const isNear = Math.abs(view.panX - panX) < width && Math.abs(view.panY - panY) < height;
    return isSame && isNear ? kept : null;
  }

  #redraw(target: Surface, info: ImageInfo, view: SceneView, drawScene: (canvas: Canvas) => void): void {
    const surface = this.#surfaceFor(target, info);
    this.#kept = surface && { surface, view };
    drawPart(this.#drawing, surface ?? target, view, [0, 0, info.width, info.height], drawScene);
  }

  #surfaceFor(target: Surface, { width, height }: ImageInfo): Surface | null {
    const kept = this.#kept?.surface;
    if (kept?.width() === width && kept.height() === height) return kept;
    this.clear();
    return makeSurfaceBeside(this.#drawing, target);
  }

  /** What was drawn, moved by whole pixels; null where there is no room for a second surface. */
  #shift(target: Surface, from: Surface, dx: number, dy: number): Surface | null {
    const to = this.#spare ?? makeSurfaceBeside(this.#drawing, target);
    if (!to) return null;
    copyPixels(this.#drawing, from, to, dx, dy);
    this.#spare = from;
    return to;
  }
}

const nowhere: SceneView = { panX: 0, panY: 0, scale: Number.NaN, background: [0, 0, 0], look: null, reach: 0 };
