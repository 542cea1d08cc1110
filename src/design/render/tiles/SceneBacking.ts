import type { Canvas, CanvasKit, Surface } from 'canvaskit-wasm';
import { clamp } from '#basics';
import type { Bounds } from '#design/scene';
import { makeSurfaceBeside, type SceneView } from '../core/drawPart';
import { Sheet } from './Sheet';

/** What a frame shows of the page, and how the page is drawn. */
export interface SceneFrame {
  readonly target: Surface;
  readonly view: SceneView;
  drawScene(canvas: Canvas): void;
}

/** Hears when a sharp picture is begun little by little, and when there is one. */
export interface BuildListener {
  begun(): void;
  sharp(buildMs: number): void;
}

/**
 * A picture of the page, up to three times as wide and high as the view. While that moves, the picture is shown in its place, larger or smaller;
 * once it rests, a sharp one is drawn little by little. Nothing that shows is ever missing or out of date: that is drawn at once.
 */
export class SceneBacking {
  readonly #drawing: CanvasKit;
  #shown: Sheet | null = null;
  /** The sharp one that is on its way. */
  #next: { sheet: Sheet; since: number } | null = null;
  /** Beside which there is no room for a picture. */
  #crowded: Surface | null = null;

  constructor(drawing: CanvasKit) {
    this.#drawing = drawing;
  }

  get exists(): boolean {
    return this.#shown !== null;
  }

  /** Whether there is something to draw while nothing else happens. */
  get isPending(): boolean {
    return this.#next !== null || this.#shown?.isReady === false;
  }

  /** False where the device has no room for such a picture. */
  canExistBeside(target: Surface): boolean {
    return this.#crowded !== target;
  }

  isSharpIn(view: SceneView): boolean {
    return this.#shown?.isSharpIn(view) ?? false;
  }

  forget(changed: readonly Bounds[]): void {
    for (const bounds of changed) for (const sheet of [this.#shown, this.#next?.sheet]) sheet?.forget(bounds);
  }

  clear(): void {
    this.stopWork();
    this.#shown?.surface.delete();
    this.#shown = null;
  }

  /** Draws it on a surface as large as the target. False where there can't be one. */
  draw(surface: Surface, { target, view, drawScene }: SceneFrame, told: Pick<BuildListener, 'sharp'>): boolean {
    const [width, height] = [target.width(), target.height()];
    const start = performance.now();
    const isNew = !this.#shown?.seenIn(view, width, height);
    if (isNew) {
      const sheet = this.#makeSheet(target, view);
      if (!sheet) return false;
      if (this.#shown) sheet.takeOver(this.#shown);
      this.#show(sheet);
    }
    const seen = this.#shown?.seenIn(view, width, height);
    if (seen) this.#shown?.finish(seen, drawScene);
    if (isNew) told.sharp(performance.now() - start);
    this.#shown?.drawOn(surface, view);
    return true;
  }

  /** Spends a few milliseconds on a sharp picture of the view, and then on what lies around it. */
  work({ target, view, drawScene }: SceneFrame, told: BuildListener): void {
    const [width, height] = [target.width(), target.height()];
    const seen = this.#shown?.seenIn(view, width, height);
    const end = performance.now() + sliceMs;
    const isOver = () => performance.now() >= end;
    if (this.#shown && seen && this.#shown.isSharpIn(view)) {
      this.stopWork();
      this.#shown.work(seen, isOver, drawScene);
      return;
    }
    if (!this.#next?.sheet.isSharpIn(view) || !this.#next.sheet.seenIn(view, width, height)) {
      this.stopWork();
      const sheet = this.#makeSheet(target, view);
      if (!sheet) return;
      if (this.#shown) sheet.takeOver(this.#shown);
      this.#next = { sheet, since: performance.now() };
      told.begun();
    }
    const { sheet, since } = this.#next;
    const part = sheet.seenIn(view, width, height);
    if (!part || !sheet.work(part, isOver, drawScene)) return;
    this.#next = null;
    this.#show(sheet);
    told.sharp(performance.now() - since);
  }

  /** The view has moved on before the sharp picture was there. */
  stopWork(): void {
    this.#next?.sheet.surface.delete();
    this.#next = null;
  }

  #show(sheet: Sheet): void {
    this.#shown?.surface.delete();
    this.#shown = sheet;
  }

  #makeSheet(target: Surface, view: SceneView): Sheet | null {
    if (!this.canExistBeside(target)) return null;
    const [marginX, marginY] = backingMargins(target.width(), target.height());
    const [width, height] = [target.width() + 2 * marginX, target.height() + 2 * marginY];
    const surface = makeSurfaceBeside(this.#drawing, target, { width, height });
    if (surface) {
      return new Sheet(this.#drawing, surface, { ...view, panX: view.panX + marginX, panY: view.panY + marginY });
    }
    if (this.#shown) {
      // There may be room for the new one alone. The next frame draws that at once.
      this.clear();
      return null;
    }
    this.#crowded = target;
    console.warn(`No room for a picture of ${width} × ${height} pixels.`);
    return null;
  }
}

/** How many pixels it reaches beyond the view on the left and right, and above and below. */
export function backingMargins(width: number, height: number): [number, number] {
  const reach = (clamp(Math.sqrt(mostPixels / (width * height)), 1, 3) - 1) / 2;
  return [Math.floor(width * reach), Math.floor(height * reach)];
}

const mostPixels = 16_000_000;
const sliceMs = 6;
