import { isNumberWithin } from '#basics';
import { compositionSeconds } from '../checks/projectLimits';
import { timeTolerance } from '../keyframes/frameGrid';
import { withMotionsAt } from '../motion/withMotionsAt';
import type { AnimationProject, Composition, CompositionFrame, Layer } from '../project/AnimationProject';
import { timeOfLayers } from '../project/timeOfLayers';
import { compositionsInStep } from './compositionsInStep';
import { plainSourceTime } from './compositionTime';
import { stretchedFrame } from './stretchedFrame';
import { trimLayerToDuration } from './trimLayerToDuration';
import { withLayerEnd } from './withLayerEnd';
import { withMovedEnd } from './withMovedEnd';
import { isClip } from './withoutUnusedClips';
import { withScenesToEnd } from './withScenesToEnd';

/**
 * What becomes of keys, and of the layers' own starts and ends, when the time around them changes: they keep their place in proportion to it, or their own.
 * Ready exits go with the ends of their layers even then, unless all keys have to stay where a plan has them.
 */
export type TimesWithin = 'stretch' | 'stay' | 'stay as planned';

/**
 * The view with another duration or frame rate. Layers that lasted to the end still do, also in the groups that run in step with the view: these would be
 * over before the end otherwise. Others are played faster or slower when all is stretched. Films go on at their own speed, and scenes that now show for
 * longer hold their last picture. What stays at its time is cut off behind the end of a shorter view; groups that hold any of that keep all of it, and
 * their time. `project` is the one that the view belongs to.
 */
export function withDuration(
  view: AnimationProject,
  { duration, fps }: Pick<CompositionFrame, 'duration' | 'fps'>,
  project: AnimationProject,
  times: TimesWithin = 'stretch',
): AnimationProject {
  if (duration === view.duration) return fps === view.fps ? view : { ...view, fps };
  const isStretched = times === 'stretch';
  const isCut = !isStretched && duration < view.duration;
  const durationOf = (own: number) => {
    if (own === view.duration) return duration;
    return isStretched ? (own / view.duration) * duration : own;
  };
  const mayChange = (composition: Composition) => {
    const own = durationOf(composition.duration);
    const hasRoom = !isCut || !isLonger(inTime(composition));
    return isNumberWithin(own, ...compositionSeconds) && !isClip(composition) && hasRoom;
  };
  const inTime = <Frame extends CompositionFrame>(frame: Frame): Frame => {
    const next = durationOf(frame.duration);
    if (isStretched) return stretchedFrame(frame, next, inStep, view.compositions);
    const longer = { ...frame, duration: next };
    const withEnd = times === 'stay' ? withMovedEnd : withLayerEnd;
    const layers = frame.layers.map((layer) =>
      layer.outPoint === frame.duration ? withEnd(layer, next, longer) : layer,
    );
    return { ...longer, layers };
  };
  const inStep = compositionsInStep(view, project, mayChange, isStretched ? playsAtHostSpeed : playsWithHost);
  const compositions = view.compositions?.map((each) => (inStep.has(each.id) ? inTime(each) : each));
  if (isCut) {
    const layers = view.layers.map((layer) => {
      const isEnding = times === 'stay' && layer.outPoint > duration;
      return trimLayerToDuration(isEnding ? withMotionsAt(layer, 'out', duration, fps) : layer, duration, fps);
    });
    return { ...view, duration, fps, layers, ...(compositions && { compositions }) };
  }
  const timed = { ...inTime(view), fps, ...(compositions && { compositions }) };
  return withScenesToEnd(timed, view, project, !isStretched);
}

/** Whether something in the composition begins or lasts behind its end. */
function isLonger({ layers, duration }: CompositionFrame): boolean {
  return timeOfLayers(layers) > duration + timeTolerance || layers.some(({ inPoint }) => inPoint >= duration);
}

/** Then it may begin at any time: the scenes of a film stretch with their places in it. */
function playsAtHostSpeed({ sourceTime = plainSourceTime }: Layer): boolean {
  return sourceTime.rate === 1 && sourceTime.repeat === 'once';
}

/** Whether the composition that the layer shows is always at the same time as the one that holds the layer. */
function playsWithHost(layer: Layer): boolean {
  const { sourceTime = plainSourceTime, inPoint } = layer;
  return playsAtHostSpeed(layer) && Math.abs(sourceTime.offset - inPoint) < timeTolerance;
}
