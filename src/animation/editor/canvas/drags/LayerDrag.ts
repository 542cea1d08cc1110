import type { Layer } from '#animation/document';
import type { PropertyValues } from '#animation/timeline';
import type { Vector } from '#basics';
import type { CanvasGesture } from '../CanvasGesture';

/** One step of a drag that changes layers, all measured from where it began. */
export interface LayerDrag extends Pick<CanvasGesture, 'movingLayers' | 'handleBox' | 'index' | 'start'> {
  layer: Layer;
  /** The layer as it was shown. */
  pose: Layer;
  /** The layer as the step before has left it. */
  shown: Layer;
  /** Where the pointer is, in composition units. */
  point: Vector;
  /** How far it has come, pulled to the guides. */
  delta: Vector;
  /** Where the dragged handle or vertex shall be. */
  target: Vector;
  /** How many pixels a composition unit has. */
  scale: number;
  keepsAspect: boolean;
  /** Rotation goes in steps. */
  inSteps: boolean;
  /** The two tangents of a vertex move apart from each other. */
  breaksTangents: boolean;
  poseOf(layer: Layer): Layer;
  /** The layer with these values at the drag's time. */
  write(layer: Layer, values: PropertyValues): Layer;
}

/** The changed layers, or none when the drag is back where it began. */
export type DragLayers = (drag: LayerDrag) => readonly Layer[];
