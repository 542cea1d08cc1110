import type { Layer } from '#animation/document';
import type { CanvasMode } from './CanvasGesture';

/** What the tools do with the canvas: transforms, points, paths and strokes. */
export interface CanvasOperations {
  /** The pointer goes down, and the chosen tool answers. It asks `layerUnder` when it matters whether a layer lies there. */
  press(event: PointerEvent, layerUnder: () => Layer | undefined): void;
  /** Begins to drag the handle under the pointer, if there is one. */
  pressHandle(event: PointerEvent): boolean;
  beginCanvasGesture(event: PointerEvent, mode: CanvasMode, layer?: Layer, index?: number): void;
  updateCanvasGesture(event: PointerEvent): void;
  /** A lost pointer cancels the drag; otherwise the drag becomes one undo step. */
  endCanvasGesture(event: PointerEvent): void;
  /** Ends the open drag and puts back what it changed. What was drawn before it stays. */
  cancelCanvasGesture(): void;
  /** Takes back the last point of the path that is being drawn. Tells whether there was one. */
  takeBackPoint(): boolean;
  finishPenPath(closed?: boolean): void;
  /** Turns the selected shape into a path where needed and shows its points. */
  editLayerPoints(): void;
  deleteSelectedPoint(): void;
}
