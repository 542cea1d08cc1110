import type { CanvasView, Point, Rect, Size } from '#design/scene';

/** Of the canvas as far as it can be seen, in screen pixels. */
export interface ViewportSize extends Size {
  /** Where that begins, below what lies over the canvas. */
  readonly top?: number;
}

/** What can be seen of the page. */
export function visibleArea({ width, height, top = 0 }: ViewportSize, { panX, panY, zoom }: CanvasView): Rect {
  return { x: -panX / zoom, y: (top - panY) / zoom, width: width / zoom, height: height / zoom };
}

/** The point of the page in its middle. */
export function viewCenter(size: ViewportSize, view: CanvasView): Point {
  const { x, y, width, height } = visibleArea(size, view);
  return { x: x + width / 2, y: y + height / 2 };
}
