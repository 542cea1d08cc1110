import type { AnimationProject, Layer, Vector } from '#animation/document';
import type { SnapContext } from './snapping/snapDelta';

export type CanvasMode = 'move' | 'scale' | 'side' | 'rotate' | 'node' | 'in' | 'out' | 'pen' | 'freehand';

/** One drag on the canvas, with everything as it was when it began. */
export interface CanvasGesture {
  mode: CanvasMode;
  /** Other pointers are ignored. */
  pointerId: number;
  /** In composition units. */
  start: Vector;
  view: AnimationProject;
  layer: Layer | null;
  /** Every layer that the drag changes. */
  movingLayers: readonly Layer[];
  /** Of the corner, side or vertex. */
  index: number;
  /** Seconds; every pose and key of the drag uses it. */
  initialTime: number;
  /** Where the dragged corner, side, vertex or tangent was, in composition units. */
  handleStart: Vector | null;
  /** Absent for drags that snap to nothing. */
  snap: SnapContext | null;
  /** The pointer has left the spot, so that this is no mere click. */
  moved: boolean;
  /** The last step differs from the start. */
  changed: boolean;
}
