import type { Canvas, CanvasKit, Surface } from 'canvaskit-wasm';
import type { Bounds } from '#design/scene';
import { drawPart, type PixelRect, pixelsOf, type SceneView } from '../core/drawPart';

/** A piece of the page on a surface of its own, larger than the view. It is drawn cell by cell, as there is time. */
export class Sheet {
  readonly surface: Surface;
  /** How the page lies on the sheet. */
  readonly view: SceneView;
  readonly #drawing: CanvasKit;
  readonly #columns: number;
  /** The numbers of cells that have to be drawn, row by row. */
  readonly #stale: Set<number>;

  constructor(drawing: CanvasKit, surface: Surface, view: SceneView) {
    this.#drawing = drawing;
    this.surface = surface;
    this.view = view;
    this.#columns = Math.ceil(surface.width() / cellSize);
    this.#stale = new Set(Array(this.#columns * Math.ceil(surface.height() / cellSize)).keys());
  }

  get isReady(): boolean {
    return !this.#stale.size;
  }

  /** Where the sheet's corner comes to lie in another view, and how much larger it is there. */
  placeIn({ panX, panY, scale }: SceneView): { x: number; y: number; ratio: number } {
    const ratio = scale / this.view.scale;
    return { x: panX - this.view.panX * ratio, y: panY - this.view.panY * ratio, ratio };
  }

  /** Whether it shows pixel for pixel what the view does. */
  isSharpIn(view: SceneView): boolean {
    const { x, y, ratio } = this.placeIn(view);
    return ratio === 1 && Number.isInteger(x) && Number.isInteger(y);
  }

  /** The pixels of the sheet that show in the view, or null when the view shows more than the sheet has. */
  seenIn(view: SceneView, width: number, height: number): PixelRect | null {
    const { x, y, ratio } = this.placeIn(view);
    const [left, top, right, bottom] = [-x / ratio, -y / ratio, (width - x) / ratio, (height - y) / ratio];
    const isInside = left >= 0 && top >= 0 && right <= this.surface.width() && bottom <= this.surface.height();
    return isInside ? [Math.floor(left), Math.floor(top), Math.ceil(right), Math.ceil(bottom)] : null;
  }

  /** What lies there on the canvas looks different now. */
  forget(bounds: Bounds): void {
    for (const cell of this.#cellsIn(pixelsOf(bounds, this.view, this.surface))) this.#stale.add(cell);
  }

  /** Draws all of the part that isn't up to date, at once. */
  finish(part: PixelRect, drawScene: (canvas: Canvas) => void): void {
    const stale = this.#cellsIn(part).filter((cell) => this.#stale.has(cell));
    if (!stale.length) return;
    const rects = stale.map((cell) => this.#rectOf(cell));
    const [left, top] = [0, 1].map((side) => Math.min(...rects.map((rect) => rect[side])));
    const [right, bottom] = [2, 3].map((side) => Math.max(...rects.map((rect) => rect[side])));
    drawPart(this.#drawing, this.surface, this.view, [left, top, right, bottom], drawScene, true);
    for (const cell of stale) this.#stale.delete(cell);
  }

  /** Goes on until `isOver`, but draws a cell at least, those in the part first. Whether the part is done. */
  work(part: PixelRect, isOver: () => boolean, drawScene: (canvas: Canvas) => void): boolean {
    const inPart = this.#cellsIn(part);
    for (const cell of [...inPart, ...this.#stale]) {
      if (!this.#stale.delete(cell)) continue;
      drawPart(this.#drawing, this.surface, this.view, this.#rectOf(cell), drawScene, true);
      if (isOver()) break;
    }
    return !inPart.some((cell) => this.#stale.has(cell));
  }

  /** Takes over what another sheet has of the same pixels. */
  takeOver(other: Sheet): void {
    if (!other.isSharpIn(this.view)) return;
    const { x, y } = other.placeIn(this.view);
    const taken = [...this.#stale].filter((cell) => {
      const [left, top, right, bottom] = this.#rectOf(cell);
      return other.#has([left - x, top - y, right - x, bottom - y]);
    });
    if (!taken.length) return;
    other.drawOn(this.surface, this.view);
    for (const cell of taken) this.#stale.delete(cell);
  }

  drawOn(target: Surface, view: SceneView): void {
    const { FilterMode, MipmapMode } = this.#drawing;
    const { x, y, ratio } = this.placeIn(view);
    const [width, height] = [this.surface.width(), this.surface.height()];
    const filter = this.isSharpIn(view) ? FilterMode.Nearest : FilterMode.Linear;
    const image = this.surface.makeImageSnapshot();
    const place = [x, y, x + width * ratio, y + height * ratio];
    target.getCanvas().drawImageRectOptions(image, [0, 0, width, height], place, filter, MipmapMode.None);
    // Otherwise the next change to the sheet would copy all its pixels first.
    target.flush();
    image.delete();
  }

  #has([left, top, right, bottom]: PixelRect): boolean {
    const isInside = left >= 0 && top >= 0 && right <= this.surface.width() && bottom <= this.surface.height();
    return isInside && !this.#cellsIn([left, top, right, bottom]).some((cell) => this.#stale.has(cell));
  }

  #cellsIn([left, top, right, bottom]: PixelRect): number[] {
    const cells: number[] = [];
    for (let row = Math.floor(top / cellSize); row * cellSize < Math.min(bottom, this.surface.height()); row++) {
      for (
        let column = Math.floor(left / cellSize);
        column * cellSize < Math.min(right, this.surface.width());
        column++
      ) {
        cells.push(row * this.#columns + column);
      }
    }
    return cells;
  }

  #rectOf(cell: number): PixelRect {
    const left = (cell % this.#columns) * cellSize;
    const top = Math.floor(cell / this.#columns) * cellSize;
    return [
      left,
      top,
      Math.min(this.surface.width(), left + cellSize),
      Math.min(this.surface.height(), top + cellSize),
    ];
  }
}

const cellSize = 256;
