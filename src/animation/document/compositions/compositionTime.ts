import { snapToNearFrame, timeTolerance } from '../keyframes/frameGrid';
import type { CompositionFrame, Layer, SourceTime } from '../project/AnimationProject';

/** Whether the layer shows at `time`, between its in and its out point. */
export function isLayerActiveAt(layer: Pick<Layer, 'inPoint' | 'outPoint' | 'exclusiveEnd'>, time: number): boolean {
  if (time < layer.inPoint - timeTolerance) return false;
  return layer.exclusiveEnd ? time < layer.outPoint - timeTolerance : time <= layer.outPoint + timeTolerance;
}

/** Where the composition's last frame begins, in seconds. */
export function lastFrameTime({ duration, fps }: Pick<CompositionFrame, 'duration' | 'fps'>): number {
  return Math.max(0, Math.ceil(duration * fps - timeTolerance) - 1) / fps;
}

/** The time inside `composition` that its instance `layer` shows at `time`. Played once it may lie outside the composition. */
export function mapCompositionTime(layer: Layer, composition: CompositionFrame, time: number): number {
  const { offset, rate, repeat } = layer.sourceTime ?? plainSourceTime;
  const played = offset + (time - layer.inPoint) * rate;
  return snapToNearFrame(repeatTime(played, repeat, composition), composition.fps);
}

/** How an instance without a source time of its own plays. */
export const plainSourceTime: SourceTime = { offset: 0, rate: 1, repeat: 'once' };

/** A loop runs over the full duration; a ping-pong turns where the last frame begins. */
function repeatTime(time: number, repeat: SourceTime['repeat'], composition: CompositionFrame): number {
  if (repeat === 'once') return time;
  if (repeat === 'loop') return wrap(time, composition.duration);
  const turn = lastFrameTime(composition);
  return turn > 0 ? turn - Math.abs(wrap(time, 2 * turn) - turn) : 0;
}

function wrap(time: number, period: number): number {
  const rest = ((time % period) + period) % period;
  return period - rest < timeTolerance ? 0 : rest;
}
