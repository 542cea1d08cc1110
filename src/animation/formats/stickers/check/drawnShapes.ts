import {
  compositionMatrix,
  isShownBackground,
  type Layer,
  layerMatrix,
  roundedLayerContours,
  type SceneNode,
} from '#animation/document';
import { type Affine, applyAffine, identity, joinAffines, type Vector } from '#basics';
import { controlPoints } from '../../lottie/shapes/controlPoints';
import { isBlank } from '../../lottie/shapes/layerPaints';

/** What one layer draws, wherever it lies in compositions. */
export interface DrawnShape {
  layer: Layer;
  /** 0 to 100, with that of the instances around. */
  opacity: number;
  strokeWidth: number;
  /** All vertices and the ends of their tangents, on the canvas. */
  points: Vector[];
}

/** Everything that shows of these layers, an instance by what lies in it and its box, unless that is empty. */
export function drawnShapes(nodes: SceneNode[], toCanvas: Affine = identity, around = 1): DrawnShape[] {
  return nodes.flatMap(({ original, pose, source, children }) => {
    const opacity = Math.min(100, pose.opacity) * around;
    if (opacity <= 0 || isBlank(pose) || (source && !children)) return [];
    const place = joinAffines(toCanvas, layerMatrix(pose));
    const points = roundedLayerContours(pose)
      .flatMap(controlPoints)
      .map((point) => applyAffine(place, point));
    const shape: DrawnShape = { layer: original, opacity, strokeWidth: pose.strokeWidth, points };
    if (!source || !children) return [shape];
    const inner = drawnShapes(children, joinAffines(toCanvas, compositionMatrix(pose, source)), opacity / 100);
    return inner.length || isShownBackground(source.background) ? [shape, ...inner] : [];
  });
}
