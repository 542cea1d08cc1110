import { compositionSeconds } from '../checks/projectLimits';
import { snapToNearFrame, timeTolerance } from '../keyframes/frameGrid';
import type { AnimationProject, CompositionFrame, Layer } from '../project/AnimationProject';
import { framesBeside } from './compositionsInStep';
import { plainSourceTime } from './compositionTime';
import { isGroup } from './groupId';
import { withLayerEnd } from './withLayerEnd';
import { withMovedEnd } from './withMovedEnd';

/**
 * The view, in which a group's layer may last longer than it did `before` or play on: the group holds its last picture until then, and what has left it by
 * then stays away. A longer view has its own way for that. Clips, and compositions that somebody has named, keep their time: elsewhere they may loop.
 */
export function withGroupsToEnd(
  view: AnimationProject,
  before: AnimationProject,
  project: AnimationProject,
): AnimationProject {
  return view.duration === before.duration ? withScenesToEnd(view, before, project, true, true) : view;
}

/**
 * The view, whose layers may last longer than they did `before`, with compositions that are long enough for them: what showed something up to its end
 * still does. Elsewhere they show what they did. Those that are also shown where all lasts as long as before can be left alone instead. Ready exits go
 * with the ends of their layers, unless only groups shall hold what they show.
 */
export function withScenesToEnd(
  view: AnimationProject,
  before: AnimationProject,
  project: AnimationProject,
  mayBeShared: boolean,
  areGroupsHeld = false,
): AnimationProject {
  const { compositions } = view;
  const withEnd = areGroupsHeld ? withLayerEnd : withMovedEnd;
  if (!compositions?.length) return view;
  const earlier = new Map(before.compositions?.map((composition) => [composition.id, composition]));
  const current = new Map(compositions.map((composition) => [composition.id, composition]));
  let frames: ReturnType<typeof framesBeside> | undefined;
  const changes: [from: CompositionFrame, to: CompositionFrame][] = [[before, view]];
  for (const composition of compositions) {
    const from = earlier.get(composition.id);
    if (from && from !== composition) changes.push([from, composition]);
  }
  const mayChange = (id: string, own: CompositionFrame) => {
    frames ??= framesBeside(before, project);
    return frames.every(({ layers }) => {
      const shown = layers.filter(({ compositionId }) => compositionId === id);
      const isLonger = changes.some(([from]) => from.layers === layers);
      return shown.every((layer) => isWithin(layer, own)) && (mayBeShared || isLonger || !shown.length);
    });
  };
  // Compositions that get longer join the changes, for those that they show themselves.
  for (const [from, to] of changes) {
    const formerly = new Map(from.layers.map((layer) => [layer.id, layer]));
    for (const layer of to.layers) {
      const { compositionId: id = '', sourceTime = plainSourceTime } = layer;
      if (sourceTime.repeat !== 'once') continue;
      const [own, now, former] = [earlier.get(id), current.get(id), formerly.get(layer.id)];
      if (!own || !now || !former || (areGroupsHeld && !isGroup(own)) || !isWithin(former, own)) continue;
      const end = Math.min(longest, snapToNearFrame(lastTimeWithin(layer), now.fps));
      // A group may be over with its layers, before its composition is.
      const isOverWithLayers = isSameTime(lastTimeWithin(former), endOfLayers(own));
      const [endBefore, endNow] = [own, now].map((each) => (isOverWithLayers ? endOfLayers(each) : each.duration));
      if (end <= endNow + timeTolerance || !mayChange(id, { ...own, duration: endBefore })) continue;
      const frame = { ...now, duration: Math.max(now.duration, end) };
      const layers = now.layers.map((each) => (isSameTime(each.outPoint, endNow) ? withEnd(each, end, frame) : each));
      const longer = { ...frame, layers };
      current.set(id, longer);
      changes.push([now, longer]);
    }
  }
  const lasting = compositions.map((each) => current.get(each.id) ?? each);
  return lasting.every((each, place) => each === compositions[place]) ? view : { ...view, compositions: lasting };
}

const [, longest] = compositionSeconds;

const isSameTime = (one: number, other: number) => Math.abs(one - other) < timeTolerance;

const endOfLayers = ({ layers }: CompositionFrame) => Math.max(...layers.map(({ outPoint }) => outPoint));

/** Whether the layer plays its composition forwards, and has something of it to show up to its end. */
export function showsToItsEnd(layer: Layer, composition: CompositionFrame): boolean {
  const { rate } = layer.sourceTime ?? plainSourceTime;
  return rate > 0 && isWithin(layer, composition);
}

/** Whether the layer shows its composition once, and no time behind its end. */
function isWithin(layer: Layer, { duration }: CompositionFrame): boolean {
  const { offset, repeat } = layer.sourceTime ?? plainSourceTime;
  return repeat === 'once' && Math.max(offset, lastTimeWithin(layer)) <= duration + timeTolerance;
}

/** The time in its composition at which the layer ends. */
function lastTimeWithin({ inPoint, outPoint, sourceTime = plainSourceTime }: Layer): number {
  return sourceTime.offset + (outPoint - inPoint) * sourceTime.rate;
}
