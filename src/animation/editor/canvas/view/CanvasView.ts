import type { Vector } from '#animation/document';

/** How the canvas is looked at. */
export interface CanvasView {
  /** A factor; 1 shows the whole composition. */
  zoom: number;
  /** Screen pixels. */
  pan: Vector;
}

export interface Size {
  width: number;
  height: number;
}

export const [leastZoom, greatestZoom] = [0.01, 64];
