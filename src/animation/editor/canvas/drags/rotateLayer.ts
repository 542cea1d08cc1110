import type { Vector } from '#animation/document';
import type { DragLayers } from './LayerDrag';

/** About its anchor, by the angle that the pointer has gone around it. */
export const rotateLayer: DragLayers = ({ layer, pose, point, start, inSteps, write }) => {
  const angleOf = ([x, y]: Vector) => (Math.atan2(y - pose.y, x - pose.x) * 180) / Math.PI;
  const turned = pose.rotation + angleOf(point) - angleOf(start);
  const rotation = inSteps ? Math.round(turned / stepDegrees) * stepDegrees : turned;
  return rotation === pose.rotation ? [] : [write(layer, { rotation })];
};

const stepDegrees = 15;
