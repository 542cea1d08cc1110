import { type AnimationProject, type Layer, shownTime, withMovedEnd } from '#animation/document';
import { withNewStart } from './withNewStart';

/**
 * The layer from when it first shows something until it last does. Otherwise nobody would see the title in a new group come or go, and played faster it
 * would be at another time.
 */
export function whileShown(layer: Layer, view: AnimationProject): Layer {
  const { inPoint, outPoint } = shownTime(layer, view);
  const started = inPoint > layer.inPoint ? withNewStart(layer, inPoint, view) : layer;
  return outPoint < layer.outPoint ? withMovedEnd(started, outPoint, view) : started;
}
