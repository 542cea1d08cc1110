/*
 * Reads one layer of a project file in steps that build on each other: its rough form, colours and
 * flags, geometry, effects, numbers, points and at last its tracks. The first step that fails
 * throws, and no layer is returned. The caller hands the same `totals` to one layer after another,
 * so that the limits of effects and keys hold for all of them together.
 */
import { type Draft, isIntegerWithin, isNumberWithin, isRecord } from '#basics';
import { projectLimits } from '../checks/projectLimits';
import { hasValidHandles, hasValidPosition, validateVectorGeometry } from '../checks/validateVectorGeometry';
import { validateLayerEffects } from '../effects/validateLayerEffects';
import { isValidBezier } from '../keyframes/easing';
import { easingNames, type Keyframe, type Track } from '../keyframes/Keyframe';
import { sortedByTime } from '../keyframes/keyframeValueAt';
import { restValue } from '../keyframes/restValue';
import { type AnimatableProperty, animatableProperties, type Layer, layerKinds } from '../project/AnimationProject';
import { fileLayerRanges } from './fileLayerRanges';
import { normalizeProjectColor } from './normalizeProjectColor';

/** What the layers read so far hold together. */
export interface FileTotals {
  /**
   * Raised before the limit is tested, so after an error the totals include what was refused.
   */
  effects: number;
  /**
   * Keys of the layer's own tracks and of its effects' tracks go into this one sum.
   */
  keys: number;
}

/** Checks one layer of a project file and returns it in the form in which projects store it. Its times end with `duration`. */
export function readFileLayer(value: unknown, duration: number, totals: FileTotals): Layer {
  // Has to come first, as everything below reads fields of `value` without asking whether they are
  // there.
  if (!isLayerRecord(value)) throw new Error('Некорректные данные слоя.');
  // A copy, so that the assignments below leave the fields of `value` alone. A layer is hidden
  // only by a plain `false`; a missing `visible` means shown, a missing `locked` or `closed` means
  // no. Fields not named here are carried over as they are.
  const layer: Draft<Layer> = {
    ...value,
    fill: normalizeProjectColor(value.fill),
    stroke: normalizeProjectColor(value.stroke),
    visible: value.visible !== false,
    locked: Boolean(value.locked),
    closed: Boolean(value.closed),
  };
  validateVectorGeometry(layer);
  if (layer.effects !== undefined) layer.effects = readEffects(layer.effects, duration, totals);
  // The name of the field travels as the error's cause, beside a message that is the same for all.
  const far = farNumber(layer, duration);
  if (far) throw new Error('Параметры слоя выходят за допустимые пределы.', { cause: far });
  if (!layer.points.every(isPathPoint)) throw new Error('Некорректный контур.');
  layer.tracks = readTracks(layer.tracks, duration, totals);
  return layer;
}

/** Says more than it tests: the fields that have checks of their own are tested right after. */
function isLayerRecord(value: unknown): value is Layer {
  // `isRecord` must stay in front, since the other conditions read fields. An empty name passes.
  return (
    isRecord(value) &&
    layerKinds.some((kind) => kind === value.kind) &&
    typeof value.name === 'string' &&
    value.name.length <= 150 &&
    Array.isArray(value.points) &&
    value.points.length <= projectLimits.points &&
    isRecord(value.tracks)
  );
}

function readEffects(effects: unknown, duration: number, totals: FileTotals): Layer['effects'] & object {
  // The tracks are counted from the checked effects, as only these are known to have the form that
  // the loop relies on.
  const checked = validateLayerEffects(effects, duration);
  totals.effects += checked.length;
  if (totals.effects > projectLimits.effects) throw new Error('В проекте может быть не более 200 эффектов.');
  for (const track of checked.flatMap((effect) => Object.values(effect.tracks))) countKeys(track, totals);
  return checked;
}

/**
 * Reaching the limit exactly is allowed; one key more throws.
 */
function countKeys(track: readonly unknown[], totals: FileTotals): void {
  totals.keys += track.length;
  if (totals.keys > projectLimits.keys) throw new Error('Слишком много ключевых кадров.');
}

/** The first field whose number lies beyond what files can have. */
function farNumber(layer: Layer, duration: number): keyof Layer | undefined {
  const far = animatableProperties.find(
    (property) => !isNumberWithin(restValue(layer, property), ...fileLayerRanges[property]),
  );
  if (far) return far;
  // Narrower than the schema for projects handed over as values, which goes up to 100.
  if (!isIntegerWithin(layer.sides, 3, 64)) return 'sides';
  if (!isNumberWithin(layer.inPoint, 0, duration)) return 'inPoint';
  // Relies on `inPoint` having passed already, as it is the lower end here. With `inPoint` 2 and a
  // duration of 5, an `outPoint` of 2 passes, while 1.9 and 5.1 are reported.
  return isNumberWithin(layer.outPoint, layer.inPoint, duration) ? undefined : 'outPoint';
}

function isPathPoint(point: unknown): boolean {
  return isRecord(point) && hasValidPosition(point) && hasValidHandles(point);
}

function readTracks(tracks: Record<string, unknown>, duration: number, totals: FileTotals): Layer['tracks'] {
  return Object.fromEntries(
    Object.entries(tracks).map(([property, track]) => {
      if (!isAnimatable(property) || !Array.isArray(track)) throw new Error('Неизвестная дорожка анимации.');
      // Counted before the keys are read, so a file with too many is refused without checking and
      // sorting them.
      countKeys(track, totals);
      return [property, readTrack(track, property, duration)];
    }),
  );
}

function isAnimatable(property: string): property is AnimatableProperty {
  // Asks for own keys only, or a track named "constructor" would pass for a property.
  return Object.hasOwn(fileLayerRanges, property);
}

function readTrack(keys: unknown[], property: AnimatableProperty, duration: number): Track {
  const isKey = (key: unknown): key is Keyframe =>
    isRecord(key) &&
    isNumberWithin(key.time, 0, duration) &&
    isNumberWithin(key.value, ...fileLayerRanges[property]) &&
    easingNames.some((easing) => easing === key.easing) &&
    (key.bezier === undefined || isValidBezier(key.bezier));
  // Every key is tested before sorting, which needs times that can be compared. An empty track
  // passes.
  if (!keys.every(isKey)) throw new Error('Некорректный ключевой кадр.');
  const track = sortedByTime(keys);
  // Once sorted, equal times are neighbours. The first key is compared with `undefined`, which no
  // time equals.
  if (track.some((key, index) => key.time === track[index - 1]?.time))
    throw new Error('На одной дорожке не может быть двух ключей в один момент времени.');
  return track;
}
