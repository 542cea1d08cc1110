import { type CanvasView, type Point, type Rect, rectCenter, type Size } from '#design/scene';

/** The size of the canvas as far as it can be seen, in screen pixels. */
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
  return rectCenter(visibleArea(size, view));
}
