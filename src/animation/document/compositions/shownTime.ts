import { isShownBackground } from '../colors/isShownBackground';
import type { AnimationProject, Layer } from '../project/AnimationProject';
import { plainSourceTime } from './compositionTime';

/**
 * When the layer shows something, in seconds of the composition that holds it. New groups last as long as the film, whatever they hold. One that lasts
 * longer than its own composition may be meant to repeat it.
 */
export function shownTime(
  layer: Layer,
  project: Pick<AnimationProject, 'compositions'>,
): Pick<Layer, 'inPoint' | 'outPoint'> {
  const { inPoint, outPoint, compositionId, sourceTime = plainSourceTime } = layer;
  const whole = { inPoint, outPoint };
  const source = project.compositions?.find(({ id }) => id === compositionId);
  const isInStep = sourceTime.rate === 1 && sourceTime.repeat === 'once';
  if (!source || !isInStep || isShownBackground(source.background)) return whole;
  const times = source.layers.filter(({ visible }) => visible).map((each) => shownTime(each, project));
  const first = Math.min(...times.map((time) => time.inPoint));
  const last = Math.max(...times.map((time) => time.outPoint));
  const way = inPoint - sourceTime.offset;
  const start = first > 0 ? Math.max(inPoint, first + way) : inPoint;
  const end = last < source.duration ? Math.min(outPoint, last + way) : outPoint;
  return start < end ? { inPoint: start, outPoint: end } : whole;
}
