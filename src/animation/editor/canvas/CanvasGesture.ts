import type { AnimationProject, Layer } from '#animation/document';
import type { Box, PathPoint, Vector } from '#basics';
import type { AnimationEditorState } from '../AnimationEditorState';
import type { SnapContext } from './snapping/snapDelta';

/** What is dragged. A tool that draws something new does so by itself. */
export type CanvasMode = 'move' | 'scale' | 'side' | 'rotate' | 'node' | 'in' | 'out' | 'draw';

/** One drag on the canvas, with everything as it was when it began. */
export interface CanvasGesture {
  mode: CanvasMode;
  /** Other pointers are ignored. */
  pointerId: number;
  /** In pixels of the window. */
  pressed: Vector;
  /** The same place in composition units. */
  start: Vector;
  view: AnimationProject;
  penPoints: readonly PathPoint[];
  layer: Layer | null;
  /** Every layer that the drag changes. */
  movingLayers: readonly Layer[];
  /** The box whose corner or side is dragged: in the layer's own coordinates, or in the composition's around several layers. */
  handleBox: Box | null;
  /** Which corner, side or vertex is dragged. */
  index: number;
  /** Seconds; every pose and key of the drag uses it. */
  initialTime: number;
  /** A drag is for the keys that were chosen, also when its press chooses the layer. */
  selectedKeys: AnimationEditorState['selectedKeys'];
  /** Where the dragged corner, side, vertex or tangent was, in composition units. */
  handleStart: Vector | null;
  /** Absent for drags that snap to nothing. */
  snap: SnapContext | null;
  /** The press has become a drag, so that this is no mere click. */
  moved: boolean;
  /** What a press without a drag chooses: handles are larger than what they show, and what is selected is held by all of its frame. Null for nothing. */
  tapped?: Layer | null;
  /** The last step differs from the start. */
  changed: boolean;
}
