import { isSameNumber } from '#basics';
import { storableValue } from '../file/fileLayerRanges';
import { addKeyOnCurve } from '../keyframes/addKeyOnCurve';
import { changeOfAll, isAmount } from '../keyframes/changeOfAll';
import { isKeyAt, type Keyframe, sameKeyTime, type Track } from '../keyframes/Keyframe';
import { keyMaker, newKeyId } from '../keyframes/keyMaker';
import type { Span } from '../keyframes/placeBetween';
import { restValue } from '../keyframes/restValue';
import { type AnimatableProperty, animatableProperties, type Layer } from '../project/AnimationProject';
import { motionKind } from './motionKind';
import type { MotionPreset } from './motionPresets';

type MotionKind = MotionPreset['category'];

/**
 * The layer that a preset has just set in motion, with the ready motions that it had `before` in the same properties: an entrance, what goes on and an exit
 * follow each other. Where there is no time for all, the new one takes their place. What somebody has keyed gives way to a motion that goes on, and to others only
 * in their own time.
 */
export function withMotionsBefore(moving: Layer, before: Layer, preset: MotionPreset): Layer {
  const { properties, category } = preset;
  const source = (kind: MotionKind, property: AnimatableProperty): Track =>
    (kind === category ? moving : before).tracks[property] ?? [];
  const start = Math.max(moving.inPoint, ...properties.flatMap((each) => entranceEnds(source('entrance', each))));
  const end = Math.min(moving.outPoint, ...properties.flatMap((each) => exitStarts(source('exit', each))));
  if (end - start < sameKeyTime) {
    const shorter = inTimeLeft(moving, category === 'exit' ? start : end, preset);
    return shorter ? withMotionsBefore(shorter, before, preset) : moving;
  }

  const tracks = { ...moving.tracks };
  for (const property of [...properties, ...propertiesMovedAlong(before, properties)]) {
    const going = source('motion', property).filter(isGoingOn);
    const rest = restValue(moving, property);
    const motion = fitted(going, [start, end], rest);
    // What is never at rest, such as a flicker, comes and goes by itself.
    if (category === 'motion' && motion.length < going.length) return moving;
    if (category !== 'motion') {
      const own = besideOwnKeys(moving, before, property, preset, category === 'exit' ? end : start);
      if (own) tracks[property] = withOwnIds(own);
      if (own || !before.tracks[property]?.some(isReady)) continue;
    }
    const entrance = source('entrance', property).filter(
      (key) => isKeyAt(key, start) || (key.time < start && motionKind(key) === 'entrance'),
    );
    const exit = source('exit', property).filter(
      (key) => isReady(key) && (isKeyAt(key, end) || (key.time > end && motionKind(key) === 'exit')),
    );
    const [arrival] = entrance.slice(-1);
    const parts = [around(rest, entrance, arrival, property), motion, around(rest, exit, exit[0], property)] as const;
    tracks[property] = withOwnIds(joined(...parts));
  }
  return { ...moving, tracks: Object.fromEntries(Object.entries(tracks).filter(([, track]) => track.length)) };
}

/**
 * What somebody has keyed, with a new entrance in place of what it did until `time`, or a new exit from then on. Nothing where there are no such keys, or where
 * they have left nothing to be seen there.
 */
function besideOwnKeys(
  moving: Layer,
  before: Layer,
  property: AnimatableProperty,
  { id, category }: MotionPreset,
  time: number,
): Track | undefined {
  const set = before.tracks[property]?.filter((key) => !isReady(key)) ?? [];
  if (!set.length) return undefined;
  const isExit = category === 'exit';
  // Where a motion takes the last key of a way, the one that is next to it stands for that.
  const maker = set.some((key) => key.time > time) ? id : undefined;
  const way = withoutFormer(before, property, category);
  const own = addKeyOnCurve(way, property, time, maker).tracks[property] ?? [];
  const meeting = own.findIndex((key) => isKeyAt(key, time));
  const { value } = own[meeting];
  if (!value && isAmount[property]) return undefined;
  const passage = moving.tracks[property]?.filter((key) => isKeyAt(key, time) || key.time > time === isExit) ?? [];
  const resting = isExit ? passage[0] : passage[passage.length - 1];
  const led = around(value, passage, resting, property);
  if (!isExit) return [...led.slice(0, -1), ...own.slice(meeting)];
  const left = own.slice(0, meeting);
  if (!left.every(isReady)) return [...left, ...led];
  // Both motions have taken the keys of the way, and without any nobody would know of it later.
  const last = left.at(-1) ?? { time: moving.inPoint, value, easing: 'linear' };
  return [...left.slice(0, -1), { ...last, id: newKeyId() }, ...led];
}

/** The layer without the way in of a ready entrance, or without the way out of an exit: a new one would begin on that. */
function withoutFormer(layer: Layer, property: AnimatableProperty, kind: MotionKind): Layer {
  const track = layer.tracks[property] ?? [];
  const [from, to] =
    kind === 'exit'
      ? [Math.min(...exitStarts(track)), Number.POSITIVE_INFINITY]
      : [Number.NEGATIVE_INFINITY, Math.max(...entranceEnds(track))];
  const isOnWay = (key: Keyframe) => motionKind(key) === kind && key.time > from && key.time < to;
  return { ...layer, tracks: { ...layer.tracks, [property]: track.filter((key) => !isOnWay(key)) } };
}

/** The same motion gives the same ids each time. What is left of the one before gets others. */
function withOwnIds(track: Track): Track {
  const places = new Map(track.map(({ id }, place) => [id, place]));
  return track.map((key, place) => (places.get(key.id) === place ? key : { ...key, id: newKeyId(keyMaker(key)) }));
}

/** When a preset moves the layer that has just got it. An entrance has another key at the end, an exit at the start. */
export function timeOfMotion({ tracks }: Layer, { properties, category }: MotionPreset): Span {
  const times = tracks[properties[0]]?.map(timeOf) ?? [];
  const first = category === 'exit' ? 1 : 0;
  return [times[first], times[times.length - (category === 'entrance' ? 2 : 1)]];
}

/** The layer with a shorter new exit or entrance, for which a transition has left time behind or before it; nothing when that is hardly any. */
function inTimeLeft(moving: Layer, limit: number, preset: MotionPreset): Layer | undefined {
  const [start, end] = timeOfMotion(moving, preset);
  const isExit = preset.category === 'exit';
  const left = isExit ? end - limit : limit - start;
  if (preset.category === 'motion' || left < 0.1) return undefined;
  const shorter: Span = isExit ? [end - 0.8 * left, end] : [start, start + 0.8 * left];
  const isMoving = ({ time }: Keyframe) => time >= start && time <= end;
  const shorten = (track: Track = []) =>
    track.map((key) => (isMoving(key) ? { ...key, time: scaled(key.time, [start, end], shorter) } : key));
  const tracks = preset.properties.map((property) => [property, shorten(moving.tracks[property])]);
  return { ...moving, tracks: { ...moving.tracks, ...Object.fromEntries(tracks) } };
}

/** Where a time lies once its span is another one. The end is exactly that: arithmetic could put it behind the film's. */
const scaled = (time: number, [from, to]: Span, [newFrom, newTo]: Span) =>
  time === to ? newTo : newFrom + ((time - from) / (to - from)) * (newTo - newFrom);

const isReady = (key: Keyframe) => motionKind(key) !== undefined;
const isGoingOn = (key: Keyframe) => motionKind(key) === 'motion';

/**
 * When values have arrived that a ready entrance changes. The motion behind it may have taken over its last key, and what somebody has keyed may go on from
 * there.
 */
function entranceEnds(track: Track): number[] {
  const reached = track.filter((key, k) => k && motionKind(track[k - 1]) === 'entrance' && changes(track[k - 1], key));
  const own = reached.filter(isReady);
  return (own.length ? own : reached).map(timeOf);
}

/** When values begin to leave that a ready exit changes. */
const exitStarts = (track: Track) =>
  track
    .filter(
      (key, k) => track[k + 1] && motionKind(track[k + 1]) === 'exit' && isReady(key) && changes(key, track[k + 1]),
    )
    .map(timeOf);

const timeOf = ({ time }: Keyframe) => time;
const changes = (key: Keyframe, next: Keyframe) => key.easing !== 'hold' && !isSameNumber(next.value, key.value);

/** Other properties that are moved by nothing but ready motions, among them one that also moves these. */
function propertiesMovedAlong({ tracks }: Layer, properties: readonly AnimatableProperty[]): AnimatableProperty[] {
  const motions = new Set(properties.flatMap((each) => tracks[each]?.filter(isGoingOn).map(keyMaker) ?? []));
  return animatableProperties.filter((each) => {
    const track = tracks[each];
    return !properties.includes(each) && track?.every(isReady) && track.some((key) => motions.has(keyMaker(key)));
  });
}

/** A motion in no more than this time, of which nothing is left outside of it. An end that it has to give up begins or ends at rest. */
function fitted(track: Track, [start, end]: Span, rest: number): Track {
  const isAtRest = ({ value }: Keyframe) => isSameNumber(value, rest);
  const isLate = track.length > 0 && track[0].time < start - sameKeyTime;
  const isEarly = track.length > 0 && track[track.length - 1].time > end + sameKeyTime;
  const first = isLate ? track.findIndex(isAtRest) : 0;
  const last = isEarly ? track.findLastIndex(isAtRest) : track.length - 1;
  const kept = first < 0 ? [] : track.slice(first, last + 1);
  if (!kept.length || !(isLate || isEarly)) return kept;
  const [from, to] = [kept[0].time, kept[kept.length - 1].time];
  const [newFrom, newTo] = [Math.max(from, start), Math.min(to, end)];
  if (newTo - newFrom < sameKeyTime) return [];
  return kept.map((key) => ({ ...key, time: to > from ? scaled(key.time, [from, to], [newFrom, newTo]) : newFrom }));
}

/** An entrance or exit that leads to `rest`, or from there. Keys that somebody had set beside it may have taken it elsewhere. */
function around(rest: number, track: Track, resting: Keyframe | undefined, property: AnimatableProperty): Track {
  const change = resting && changeOfAll(track, resting.value, rest, isAmount[property]);
  return change ? track.map((key) => ({ ...key, value: storableValue(property, change(key.value)) })) : track;
}

/** All three in one track. Where a motion ends, the exit says how it goes on. */
function joined(entrance: Track, motion: Track, exit: Track): Track {
  const isFree = (key: Keyframe) => !motion.some((each) => isKeyAt(each, key.time));
  return [
    ...entrance.filter(isFree),
    ...motion.map((key) => {
      const leaving = exit.find((each) => isKeyAt(each, key.time));
      return leaving ? { ...leaving, id: key.id, value: key.value } : key;
    }),
    ...exit.filter(isFree),
  ];
}
