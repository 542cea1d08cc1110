import type { Vector } from '#basics';

/** How the canvas is looked at. */
export interface CanvasView {
  /** A factor; 1 shows the whole composition. */
  zoom: number;
  /** Screen pixels. */
  pan: Vector;
}

/** Where a pointer is in the window. */
export type ScreenPoint = Pick<MouseEvent, 'clientX' | 'clientY'>;

export interface Size {
  width: number;
  height: number;
}

export const [leastZoom, greatestZoom] = [0.01, 64];
