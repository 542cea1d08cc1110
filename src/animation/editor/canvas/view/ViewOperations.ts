import type { Vector } from '#animation/document';

/** How the canvas is looked at: zoom, pan and the selection frame. */
export interface ViewOperations {
  /** Tells where on the screen the canvas area lies. */
  placeStage(area: Pick<DOMRect, 'left' | 'top' | 'width' | 'height'>): void;
  /** Where a pointer is in the edited composition. */
  pointAt(pointer: ScreenPoint): Vector;
  /** Leaves the pan as it is. */
  setZoom(zoom: number): void;
  stepZoom(step: 'in' | 'out' | 'reset'): void;
  fitView(target: 'composition' | 'selection' | 'layers'): void;
  toggleSnapToGuides(): void;
  toggleSnapToPixels(): void;
  wheel(event: WheelEvent): void;

  /** While the space bar is held, a drag moves the view. */
  holdSpace(): void;
  /** Whether the space bar was only tapped, without moving the view. */
  releaseSpace(): boolean;
  /** Begins to move the view when this pointer is meant for that whatever the tool: the middle button, the space bar, or a second finger. */
  beginViewGesture(event: PointerEvent): boolean;
  beginPan(event: PointerEvent): boolean;
  /** Begins a selection frame on the empty canvas. */
  beginMarquee(event: PointerEvent): boolean;
  moveViewGesture(event: PointerEvent): void;
  /** Without an event, or with a lost pointer, the gesture is cancelled: the view goes back, and a frame selects nothing. */
  endViewGesture(event?: PointerEvent): void;
  isViewGestureOpen(): boolean;
}

export type ScreenPoint = Pick<MouseEvent, 'clientX' | 'clientY'>;
