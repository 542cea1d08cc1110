import type { Vector } from '#basics';
import type { CanvasMode } from '../CanvasGesture';
import { dragInTangent, dragOutTangent, dragVertex } from './dragPoint';
import type { DragLayers } from './LayerDrag';
import { scaleLayers, stretchLayer } from './scaleLayers';

const moveLayers: DragLayers = ({ delta: [dx, dy], movingLayers, poseOf, write }) => {
  if (!dx && !dy) return [];
  return movingLayers.map((layer) => {
    const { x, y } = poseOf(layer);
    return write(layer, { x: x + dx, y: y + dy });
  });
};

/** About its anchor, by the angle that the pointer has gone around it, also more than once: a key before must lead to it the same way. */
const rotateLayer: DragLayers = ({ layer, pose, shown, point, start, inSteps, write }) => {
  const angleOf = ([x, y]: Vector) => (Math.atan2(y - pose.y, x - pose.x) * 180) / Math.PI;
  const angle = pose.rotation + angleOf(point) - angleOf(start);
  const turned = angle + Math.round((shown.rotation - angle) / 360) * 360;
  const rotation = inSteps ? Math.round(turned / stepDegrees) * stepDegrees : turned;
  return rotation === pose.rotation ? [] : [write(layer, { rotation })];
};

const stepDegrees = 15;

/** What each drag of layers does to them. */
export const layerDrags: Record<Exclude<CanvasMode, 'draw'>, DragLayers> = {
  move: moveLayers,
  scale: scaleLayers,
  side: stretchLayer,
  rotate: rotateLayer,
  node: dragVertex,
  in: dragInTangent,
  out: dragOutTangent,
};
