import {
  isShownBackground,
  type Layer,
  layerPointToParent,
  roundedLayerContours,
  type SceneNode,
} from '#animation/document';
import type { Vector } from '#basics';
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
export function drawnShapes(
  nodes: SceneNode[],
  toCanvas: (point: Vector) => Vector = (point) => point,
  around = 1,
): DrawnShape[] {
  return nodes.flatMap(({ original, pose, source, children }) => {
    const opacity = Math.min(100, pose.opacity) * around;
    if (opacity <= 0 || isBlank(pose) || (source && !children)) return [];
    const place = (point: Vector) => toCanvas(layerPointToParent(pose, point));
    const points = roundedLayerContours(pose).flatMap(controlPoints).map(place);
    const shape: DrawnShape = { layer: original, opacity, strokeWidth: pose.strokeWidth, points };
    if (!source || !children) return [shape];
    const placeInner = ([x, y]: Vector) =>
      place([(x / source.width - 0.5) * pose.width, (y / source.height - 0.5) * pose.height]);
    const inner = drawnShapes(children, placeInner, opacity / 100);
    return inner.length || isShownBackground(source.background) ? [shape, ...inner] : [];
  });
}
