import { snapToNearFrame } from '../keyframes/frameGrid';
import { isKeyAt, type Keyframe, sameKeyTime, type Track } from '../keyframes/Keyframe';
import { keyMaker } from '../keyframes/keyMaker';
import { keysWithin } from '../keyframes/keysWithin';
import { mapLayerTracks } from '../keyframes/mapLayerTracks';
import { placeBetween, type Span } from '../keyframes/placeBetween';
import type { Layer } from '../project/AnimationProject';
import { motionKind } from './motionKind';

/**
 * The layer, one end of whose time will be at `time`, with the ready entrance or exit that was at that end. What goes on between them is fitted, and keys
 * that somebody has set stay at their times.
 */
export function withMotionsAt(layer: Layer, edge: 'in' | 'out', time: number, fps: number): Layer {
  const edgeTime = layer[`${edge}Point`];
  const isAtEdge = (track: Track) => {
    const key = edge === 'in' ? track.find(isEntering) : track.findLast(isLeaving);
    return key !== undefined && isKeyAt(key, edgeTime);
  };
  const tracks = [layer, ...(layer.effects ?? [])].flatMap((owner) => Object.values(owner.tracks));
  const going = tracks.filter(isAtEdge);
  if (!going.length || time === edgeTime) return layer;
  // What else the same motions move stays in step with that, unless another one goes on there.
  const makers = new Set(going.flat().filter(keyMaker).map(keyMaker));
  const isInStep = (track: Track) =>
    track.some((key) => makers.has(keyMaker(key))) &&
    track.every((key) => !isGoingOn(key) || makers.has(keyMaker(key)));
  return mapLayerTracks(layer, (track) =>
    going.includes(track) || isInStep(track) ? fitted(track, [layer.inPoint, layer.outPoint], edge, time, fps) : track,
  );
}

const isEntering = (key: Keyframe) => motionKind(key) === 'entrance' && key.easing !== 'hold';
const isLeaving = (key: Keyframe) => motionKind(key) === 'exit';
const isGoingOn = (key: Keyframe) => motionKind(key) === 'motion';

/**
 * The track with one end of its span at another time. What somebody has set stays, and so only what lies beyond that goes along, if need be in the time that is
 * left there. Behind the span, no key goes further than the last one stood: there may be no time for it.
 */
function fitted(track: Track, [start, end]: Span, edge: 'in' | 'out', time: number, fps: number): Track {
  const set = track.filter((key) => !motionKind(key)).map((key) => key.time);
  const [from, to] = edge === 'in' ? [start, Math.min(end, ...set)] : [Math.max(start, ...set), end];
  const [newFrom, newTo] = edge === 'in' ? [time, to] : [from, time];
  if (to - from < sameKeyTime || newTo - newFrom < sameKeyTime) return track;
  const isBeyond = (at: number) => !set.length || (edge === 'in' ? at < to - sameKeyTime : at > from + sameKeyTime);
  const together = placeBetween([start, end], edge === 'in' ? [time, end] : [start, time]);
  const beyond = track.map((key) => key.time).filter(isBeyond);
  const placed = beyond.every((at) => isBeyond(together(at))) ? together : placeBetween([from, to], [newFrom, newTo]);
  const moved = track.map((key) =>
    isBeyond(key.time) ? { ...key, time: snapToNearFrame(placed(key.time), fps) } : key,
  );
  return keysWithin(moved, Math.max(newTo, ...track.map((key) => key.time)));
}
