import type { Layer } from '#animation/document';
import type { CanvasMode } from './CanvasGesture';

/** Drags on the canvas: transforms, points, pen and freehand strokes. */
export interface CanvasOperations {
  beginCanvasGesture(event: PointerEvent, mode: CanvasMode, layer?: Layer, index?: number): void;
  updateCanvasGesture(event: PointerEvent): void;
  /** A lost pointer cancels the drag; otherwise the drag becomes one undo step. */
  endCanvasGesture(event: PointerEvent): void;
  /** Ends the open drag and puts back what it changed. A pen path that is being drawn goes too, unless it shall stay. */
  cancelCanvasGesture(keepsPath?: boolean): void;
  /** Begins to drag the handle under the pointer, if there is one. */
  pressHandle(event: PointerEvent): boolean;
  /** Selects the layer that was pressed, or with a modifier adds it to the others, and begins to move it. */
  pressLayer(event: PointerEvent, layer: Layer): void;
  startPenOrFreehand(event: PointerEvent): void;
  finishPenPath(closed?: boolean): void;
  /** Turns the selected shape into a path where needed and shows its points. */
  editLayerPoints(): void;
  deleteSelectedPoint(): void;
}
