/*
 * Rebuilds a layer with lists of keys and effects from its keyed form, and checks what others may
 * have sent on the way. Each level first asks `originOf` what its keyed object was made from. That
 * is found by identity, so a changed copy has no origin and is built anew, while untouched tracks,
 * effects and keys within it still lead back to their old objects. Bad shapes are refused as
 * input, but keys that no longer fit the composition are a conflict.
 */
import {
  animatableProperties,
  type CompositionFrame,
  type Keyframe,
  keyframeFields,
  type Layer,
  type LayerEffect,
  type Track,
} from '#animation/document';
import { isDeepEqual } from '#basics';
import { checkFieldSet, isCollaborationId, isPlainRecord } from '../checks/plainRecords';
import { CollaborationConflict, rejectCollaborationInput } from '../checks/refusals';
import {
  type KeyedEffect,
  type KeyedKey,
  type KeyedLayer,
  type KeyedTrack,
  tickOf,
  timebaseOf,
  timeOf,
} from './KeyedLayer';
import { listInOrder } from './listInOrder';
import { originOf } from './normaliseCollaborationLayer';

/** The composition in which keys lie. */
type Home = Pick<CompositionFrame, 'fps' | 'duration'>;

/** The layer of a keyed layer, which somebody else may have changed. What stayed the same is the very object it was. */
export function fromCollaborationLayer(keyed: KeyedLayer, home: Home): Layer {
  const origin = originOf(keyed);
  // The short way, for a layer that nobody touched. The frame rate must be the one it was keyed
  // with, or its ticks would mean other times; the long way then reports a conflict if there are
  // keys.
  if (origin?.fps === home.fps && tracksOf(origin.value).every((track) => isOnTickGrid(track, home)))
    return origin.value;
  const { tracks: keyedTracks, effects: keyedEffects, effectOrder, ...fields } = keyed;
  if (!isPlainRecord(keyedTracks)) rejectCollaborationInput('дорожки слоя');
  for (const property of Object.keys(keyedTracks))
    if (!(animatableProperties as readonly string[]).includes(property)) rejectCollaborationInput('свойство анимации');
  const tracks = tracksWithKeys(keyedTracks, home);
  const effects = listInOrder(keyedEffects, effectOrder, ['порядок эффектов', 'ID эффектов']).map((effect) =>
    effectOf(effect, home),
  );
  // An empty list of effects is left out altogether, as a length of 0 spreads to nothing.
  const layer: Layer = {
    ...fields,
    tracks,
    ...(effects.length && { effects: asBefore(effects, originOf(keyedEffects)?.value) }),
  };
  // Reached with an origin when the short way was closed. A layer without keys whose composition
  // went from 30 to 60 frames a second, for example, has nothing that depends on the rate and can
  // still be the same object.
  return asBefore(layer, origin?.value);
}

/** What says the same is the very object it was, and all that is remembered about it still holds. */
const asBefore = <T>(value: T, before: T | undefined): T => (before && isDeepEqual(value, before) ? before : value);

const tracksOf = (layer: Layer) =>
  [layer, ...(layer.effects ?? [])].flatMap(({ tracks }) => Object.values<Track>(tracks));

/** Other times would come back as those of the nearest tick. */
function isOnTickGrid(track: Track, home: Home): boolean {
  // The duration belongs to the place because of the last key: one at 0.25 + 1e-10 seconds is on
  // the grid only if the composition ends exactly there. Only the latest place is remembered for a
  // track, so another one is worked out again and takes over.
  const place = `${home.fps}/${home.duration}`;
  const known = tracksOnGrid.get(track);
  if (known?.place === place) return known.isOnGrid;
  const isOnGrid = track.every(({ time }) => time === timeOf(tickOf(time, home.fps), home));
  tracksOnGrid.set(track, { place, isOnGrid });
  return isOnGrid;
}

const tracksOnGrid = new WeakMap<Track, { readonly place: string; readonly isOnGrid: boolean }>();

function effectOf(keyed: KeyedEffect, home: Home): LayerEffect {
  if (!isPlainRecord(keyed.params) || !isPlainRecord(keyed.tracks)) rejectCollaborationInput('эффект');
  return asBefore({ ...keyed, tracks: tracksWithKeys(keyed.tracks, home) }, originOf(keyed)?.value);
}

/**
 * The keyed form has a track for each of the first properties even without keys. Those are dropped
 * here, or a layer would come back with empty tracks it never had.
 */
function tracksWithKeys(tracks: Readonly<Record<string, unknown>>, home: Home): Record<string, Track> {
  const entries = Object.entries(tracks).map(([name, track]) => [name, fromKeyedTrack(track, home)] as const);
  return Object.fromEntries(entries.filter(([, track]) => track.length));
}

/**
 * Fields of a key as they are in the keyed form: `tick` and `timebase` are required in place of
 * `time`, which is itself refused there.
 */
const keyFields = {
  required: [...keyframeFields.required.filter((field) => field !== 'time'), 'tick', 'timebase'],
  optional: keyframeFields.optional,
};

/** The keys by time. They were made for the composition's frame rate, or they no longer fit. */
export function fromKeyedTrack(track: unknown, home: Home): Track {
  if (!isPlainRecord(track)) rejectCollaborationInput('дорожка');
  const origin = originOf(track as KeyedTrack);
  if (origin?.fps === home.fps && isOnTickGrid(origin.value, home)) return origin.value;
  // Two people can each add a key under an id of its own, so their changes touch different paths
  // and don't collide. That both lie at one moment shows only here.
  const ticks = new Set<number>();
  const keys = Object.entries(track).map(([id, key]) => {
    if (!isPlainRecord(key) || key.id !== id || !isCollaborationId(id)) rejectCollaborationInput('ID ключа');
    checkFieldSet(key, keyFields);
    const { tick, timebase } = key;
    // The timebase has to match exactly: at 60 frames a second it is 60,000,000, and a key made
    // for 30 is not converted.
    if (!Number.isSafeInteger(tick) || (tick as number) < 0 || timebase !== timebaseOf(home.fps))
      throw new CollaborationConflict([], 'Изменилась частота кадров или некорректное время ключа.');
    if (ticks.has(tick as number)) throw new CollaborationConflict([], 'На этом кадре уже существует другой ключ.');
    ticks.add(tick as number);
    return keyOf(key as unknown as KeyedKey, home); // its value and easing are checked with the whole project
  });
  // A record says nothing about time, and its keys come in the order they were added or, for ids
  // like whole numbers, by number.
  return keys.sort((a, b) => a.time - b.time || a.id.localeCompare(b.id));
}

function keyOf(keyed: KeyedKey, home: Home): Keyframe {
  const { tick, timebase: _, ...fields } = keyed;
  const time = timeOf(tick, home);
  const origin = originOf(keyed)?.value;
  // The time is compared as well, since the same tick can stand for another time once the duration
  // has moved by less than a tick.
  return origin?.time === time ? origin : { ...fields, time };
}
