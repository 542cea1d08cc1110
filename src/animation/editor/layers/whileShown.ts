import { type AnimationProject, isShownBackground, type Layer, plainSourceTime } from '#animation/document';
import { withNewEnd } from './withNewEnd';
import { withNewStart } from './withNewStart';

/**
 * The layer from when it first shows something until it last does. New groups last as long as the film, whatever they hold: nobody would see their title
 * come or go, and played faster it would be at another time.
 */
export function whileShown(layer: Layer, view: AnimationProject): Layer {
  const [start, end] = shownTime(layer, view);
  const started = start > layer.inPoint ? withNewStart(layer, start, view) : layer;
  return end < layer.outPoint ? withNewEnd(started, end, view) : started;
}

/** Seconds of the composition that holds the layer. One that lasts longer than its own composition may be meant to repeat it. */
function shownTime(layer: Layer, view: AnimationProject): readonly [start: number, end: number] {
  const { inPoint, outPoint, compositionId, sourceTime = plainSourceTime } = layer;
  const source = view.compositions?.find(({ id }) => id === compositionId);
  const isInStep = sourceTime.rate === 1 && sourceTime.repeat === 'once';
  if (!source || !isInStep || isShownBackground(source.background)) return [inPoint, outPoint];
  const times = source.layers.filter(({ visible }) => visible).map((each) => shownTime(each, view));
  const first = Math.min(...times.map(([from]) => from));
  const last = Math.max(...times.map(([, to]) => to));
  const way = inPoint - sourceTime.offset;
  const start = first > 0 ? Math.max(inPoint, first + way) : inPoint;
  const end = last < source.duration ? Math.min(outPoint, last + way) : outPoint;
  return start < end ? [start, end] : [inPoint, outPoint];
}
