/*
 * Checks one layer of a shared project against the frame rate and duration of the composition
 * around it, and throws at the first thing that doesn't fit. checkLayer is the way in: it has the
 * content checked, then compares the id with those of the layers before. Within the content, the
 * early steps prove the shapes that later ones cast to, so their order counts. Layers, tracks and
 * effects that passed are remembered in one weak map, together with the place they passed for, and
 * are skipped when they come again unchanged.
 */
import {
  type AnimatableProperty,
  animatableProperties,
  easingNames,
  firstLayerFields,
  isProjectColor,
  isValidBezier,
  type Keyframe,
  keyframeFields,
  layerFields,
  layerKinds,
  projectLimits,
  schemaPropertyRanges,
  validateLayerEffects,
} from '#animation/document';
import { isNumberWithin } from '#basics';
import { tickOf } from '../keyed/KeyedLayer';
import { checkFieldSet, checkLaterFields, isCollaborationId, isPlainRecord, type PlainRecord } from './plainRecords';
import { rejectCollaborationInput } from './refusals';

/** The fields of a layer that a change may address one by one. */
export const collaborationLayerFields = layerFields.filter(
  (field) => field !== 'id' && field !== 'tracks' && field !== 'effects',
);

/**
 * A layer must have all of the first fields and may have others from the full list; names outside
 * both are refused.
 */
const fieldSet = { required: firstLayerFields, optional: layerFields };

/** Effects are checked here, too, and are the most that a layer can hold. */
const checkedFields = [...firstLayerFields, 'effects'];

const coordinate = [-100_000, 100_000] as const;

/** The least and the greatest value, on the layer itself and in its keys. */
const layerNumberRanges = { ...schemaPropertyRanges, sides: [3, 100] } as const;

/** What a layer must fit into. */
interface LayerHome {
  /**
   * Turns key times into ticks, so the same keys can be distinct at one rate and collide at
   * another.
   */
  readonly fps: number;
  /** Seconds. */
  readonly duration: number;
}

/** `ids` are those of the layers before it in the same composition. */
export function checkLayer(layer: unknown, home: LayerHome, ids: Set<string>): void {
  if (!isPlainRecord(layer)) rejectCollaborationInput('слой');
  // The id is compared outside the remembered check, because it depends on the neighbours: a layer
  // that passed before can still be a duplicate in this list.
  checkOnce(layer, placeOf(home), () => checkContent(layer, home));
  if (ids.has(layer.id as string)) rejectCollaborationInput('повторяющийся ID слоя');
  ids.add(layer.id as string);
}

/** Layers, their tracks and their effects never change in place, so each has to pass only once where it lies. */
function checkOnce(part: unknown, place: string, check: () => void): void {
  // One place is kept for a part, so a layer that comes back under another rate or duration is
  // checked again and its entry replaced. A check that throws leaves no entry.
  if (checkedFor.get(part as object) === place) return;
  check();
  checkedFor.set(part as object, place); // whatever passes is one
}

const checkedFor = new WeakMap<object, string>();

/**
 * At 30 frames per second and 5 seconds this gives "30/5". Tracks put their property in front,
 * since the same array under another property has other limits to meet.
 */
const placeOf = ({ fps, duration }: LayerHome) => `${fps}/${duration}`;

function checkContent(layer: PlainRecord, home: LayerHome): void {
  checkFieldSet(layer, fieldSet);
  if (!isCollaborationId(layer.id)) rejectCollaborationInput('повторяющийся ID слоя');
  // Has to come before the loops below: it proves that `tracks` is a plain record and `points` an
  // array.
  checkSettings(layer, home.duration);
  for (const [field, [min, max]] of Object.entries(layerNumberRanges))
    if (Object.hasOwn(layer, field) && !isNumberWithin(layer[field], min, max))
      rejectCollaborationInput('числовое поле слоя');
  // The range above lets 4.5 through, so whole numbers need a test of their own.
  if (!Number.isInteger(layer.sides)) rejectCollaborationInput('число сторон');
  for (const [property, track] of Object.entries(layer.tracks as PlainRecord))
    checkOnce(track, `${property} ${placeOf(home)}`, () => checkTrack(property, track, home));
  checkStroke(layer);
  for (const point of layer.points as readonly unknown[]) checkPoint(point);
  if (layer.effects !== undefined) checkOnce(layer.effects, placeOf(home), () => checkEffects(layer.effects, home));
  checkLaterFields(layer, 'layer', checkedFields);
}

function checkSettings(layer: PlainRecord, duration: number): void {
  const { name, kind, inPoint } = layer;
  // The tests stop at the first failure, so `inPoint` is known to be a number within the duration
  // before it serves as the lower bound of `outPoint`.
  const isRight =
    typeof name === 'string' &&
    name.length >= 1 &&
    name.length <= 140 &&
    isOneOf(layerKinds, kind) &&
    [layer.visible, layer.locked, layer.closed].every((each) => typeof each === 'boolean') &&
    Array.isArray(layer.points) &&
    isProjectColor(layer.fill) &&
    isProjectColor(layer.stroke) &&
    isPlainRecord(layer.tracks) &&
    isNumberWithin(inPoint, 0, duration) &&
    isNumberWithin(layer.outPoint, inPoint, duration);
  if (!isRight) rejectCollaborationInput('параметры слоя');
}

function checkTrack(property: string, track: unknown, home: LayerHome): void {
  // The property must be a known one before the keys are read, because their value range is looked
  // up by it. The length is tested before the walk, so an overlong track costs nothing more.
  if (!isOneOf(animatableProperties, property) || !Array.isArray(track) || track.length > projectLimits.keysOfTrack)
    rejectCollaborationInput('дорожка');
  const ids = new Set<string>();
  const ticks = new Set<number>();
  for (const key of track) {
    validateCollaborationKey(key, property, home.duration);
    ids.add(key.id);
    ticks.add(tickOf(key.time, home.fps));
  }
  // Sets drop repeats, so a smaller size reveals them: three keys at ticks 0, 5 and 5 leave two
  // ticks. Times that differ by less than a tick can collide in this way.
  if (ids.size < track.length || ticks.size < track.length) rejectCollaborationInput('повторяющийся ключ или время');
}

/** `duration` is that of the composition, in seconds. */
function validateCollaborationKey(
  key: unknown,
  property: AnimatableProperty,
  duration: number,
): asserts key is Keyframe {
  if (!isPlainRecord(key)) rejectCollaborationInput('ключ');
  checkFieldSet(key, keyframeFields);
  if (
    !isCollaborationId(key.id) ||
    !isNumberWithin(key.time, 0, duration) ||
    !isNumberWithin(key.value, ...layerNumberRanges[property]) ||
    !isOneOf(easingNames, key.easing) ||
    !(key.bezier === undefined || isValidBezier(key.bezier))
  )
    rejectCollaborationInput('ключ');
}

/**
 * These three fields may be absent; undefined passes.
 */
function checkStroke({ strokeLinecap, strokeLinejoin, strokeMiterlimit }: PlainRecord): void {
  if (strokeLinecap !== undefined && !isOneOf(['butt', 'round', 'square'], strokeLinecap))
    rejectCollaborationInput('форма конца обводки');
  if (strokeLinejoin !== undefined && !isOneOf(['miter', 'round', 'bevel'], strokeLinejoin))
    rejectCollaborationInput('соединение обводки');
  if (strokeMiterlimit !== undefined && !isNumberWithin(strokeMiterlimit, 1, 1000))
    rejectCollaborationInput('предел обводки');
}

const pointFields = { required: ['x', 'y'], optional: ['inX', 'inY', 'outX', 'outY'] };

function checkPoint(point: unknown): void {
  if (!isPlainRecord(point) || !isNumberWithin(point.x, ...coordinate) || !isNumberWithin(point.y, ...coordinate))
    rejectCollaborationInput('точка');
  checkFieldSet(point, pointFields);
  // Handles are optional one by one: a point may have `inX` without `inY`.
  for (const handle of pointFields.optional)
    if (point[handle] !== undefined && !isNumberWithin(point[handle], ...coordinate))
      rejectCollaborationInput('ручка точки');
}

function checkEffects(effects: unknown, { fps, duration }: LayerHome): void {
  // The shared validation comes first; the loop adds what sharing needs on top, namely usable ids
  // and one key per tick within a track.
  for (const effect of validateLayerEffects(effects, duration)) {
    if (!isCollaborationId(effect.id)) rejectCollaborationInput('ID эффекта');
    for (const track of Object.values(effect.tracks)) {
      if (!track.every((key) => isCollaborationId(key.id))) rejectCollaborationInput('ID ключа эффекта');
      if (new Set(track.map((key) => tickOf(key.time, fps))).size < track.length)
        rejectCollaborationInput('повторяющееся время ключа эффекта');
    }
  }
}

function isOneOf<T extends string>(values: readonly T[], value: unknown): value is T {
  // The cast lets `includes` take an unknown value; it compares without conversion, so "1" never
  // matches 1.
  return (values as readonly unknown[]).includes(value);
}
