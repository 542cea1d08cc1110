/*
 * Builds the zod schemas of a project that is handed over as a value, from single numbers and
 * texts up to keys, layers, compositions and the whole. Small helpers make the schema of a field,
 * plain tables gather these fields, and strict objects made of the tables refuse unknown ones.
 * Where a value has a validator of its own, such as a gradient or an image, `accepted` turns its
 * errors into schema issues. Optional fields are exactly optional: the key may be missing, but may
 * not hold `undefined`.
 */
import { z } from 'zod';
import { isIdentifier } from '#basics';
import { validatePreservedSvg } from '../artwork/validatePreservedSvg';
import { compositionSeconds, layerLimits, projectLimits } from '../checks/projectLimits';
import { validateLayerGradient } from '../checks/validateLayerGradient';
import { validateLayerEffects } from '../effects/validateLayerEffects';
import { isValidBezier } from '../keyframes/easing';
import { easingNames, type KeyBezier, type Keyframe } from '../keyframes/Keyframe';
import { validateEmbeddedImage } from '../pictures/validateEmbeddedImage';
import {
  type AnimatableProperty,
  type AnimationProject,
  type Composition,
  type EmbeddedImage,
  type Layer,
  type LayerEffect,
  type LayerGradient,
  layerKinds,
  type PreservedSvg,
} from '../project/AnimationProject';
import { forEachProperty } from '../project/forEachProperty';
import { isProjectColor } from './normalizeProjectColor';
import { propertyShape } from './propertyShape';
import { schemaPropertyRanges } from './schemaPropertyRanges';

type Range = readonly [min: number, max: number];

/** Seconds that a project may last. */
export const longestDuration = 180;

/**
 * Both ends belong to the range. NaN and the infinities are refused by `z.number()` itself.
 */
const within = ([min, max]: Range) => z.number().min(min).max(max);
/**
 * Fractions are refused, not rounded: 24.5 frames per second is an error.
 */
const wholeWithin = (min: number, max: number) => z.int().min(min).max(max);
/**
 * Nothing is trimmed, so a single space passes while an empty text doesn't.
 */
const text = (longest: number) => z.string().min(1).max(longest);
const identifier = z.custom<string>(isIdentifier, 'Invalid identifier');
const color = z.custom<string>(isProjectColor, 'Invalid color');
/**
 * The limit is that of the longest project, not of the one at hand: in a project of 10 seconds a
 * key at 170 still passes here.
 */
const time = within([0, longestDuration]);
const length = within([0, 32_768]);
const coordinate = within(schemaPropertyRanges.x);
/**
 * Each of the four numbers may be missing by itself; `inX` without `inY` passes here.
 */
const handle = coordinate.exactOptional();
const fillRule = z.enum(['nonzero', 'evenodd']);

/**
 * Serves both the layer's own path and each contour, so the limit holds for every list of points
 * by itself, not for their sum.
 */
const points = z
  .array(z.strictObject({ x: coordinate, y: coordinate, inX: handle, inY: handle, outX: handle, outY: handle }))
  .max(projectLimits.points);
const contours = z.array(z.strictObject({ points, closed: z.boolean() })).max(layerLimits.contours);
const clipShapes = z.array(z.strictObject({ contours, fillRule })).max(layerLimits.contours);

const gradient = (name: string) => accepted<LayerGradient>(validateLayerGradient, `Invalid ${name} gradient`);

/**
 * `satisfies` makes the compiler ask for an entry for each key of `Layer`, optional ones included.
 * Without an entry, the strict object would refuse every layer that has the new field.
 */
const layerFields = {
  ...propertyShape,
  cornerRadius: length,
  id: identifier,
  name: text(140),
  kind: z.enum(layerKinds),
  visible: z.boolean(),
  locked: z.boolean(),
  fill: color,
  stroke: color,
  points,
  closed: z.boolean(),
  subpaths: contours.exactOptional(),
  fillRule: fillRule.exactOptional(),
  clips: z
    .array(z.strictObject({ width: length, height: length, shapes: clipShapes }))
    .max(layerLimits.clips)
    .exactOptional(),
  sides: wholeWithin(3, 100),
  inPoint: time,
  outPoint: time,
  exclusiveEnd: z.boolean().exactOptional(),
  sourceTime: z
    .strictObject({
      offset: within([-3600, 3600]),
      rate: within([-16, 16]),
      repeat: z.enum(['once', 'loop', 'ping-pong']),
    })
    .exactOptional(),
  tracks: z.strictObject(forEachProperty((property) => track(property).exactOptional())),
  effects: accepted<LayerEffect[]>(
    (effects) => validateLayerEffects(effects, longestDuration),
    'Invalid layer effects, parameters or keyframes',
  ).exactOptional(),
  svg: accepted<PreservedSvg>(validatePreservedSvg, 'Invalid preserved SVG').exactOptional(),
  fillGradient: gradient('fill').exactOptional(),
  strokeGradient: gradient('stroke').exactOptional(),
  strokeLinecap: z.enum(['butt', 'round', 'square']).exactOptional(),
  strokeLinejoin: z.enum(['miter', 'round', 'bevel']).exactOptional(),
  strokeMiterlimit: within([1, 1000]).exactOptional(),
  image: accepted<EmbeddedImage>(validateEmbeddedImage, 'Invalid embedded PNG/JPEG/WebP image').exactOptional(),
  clipToRoundedBounds: z.boolean().exactOptional(),
  compositionId: identifier.exactOptional(),
} satisfies Record<keyof Layer, z.ZodType>;

const layer: z.ZodType<Layer> = z.strictObject(layerFields);

/**
 * Shared by the project and its compositions. The limit of layers counts one list at a time;
 * `readBack` is what counts those of the whole project together.
 */
const frame = {
  fps: wholeWithin(1, 60),
  background: color,
  layers: z.array(layer).max(projectLimits.layers),
};

/**
 * A composition must be at least 16 pixels each way, while the project itself may go down to 1.
 */
const compositionFields = {
  ...frame,
  id: identifier,
  name: text(100),
  width: wholeWithin(16, 4096),
  height: wholeWithin(16, 4096),
  duration: within(compositionSeconds),
} satisfies Record<keyof Composition, z.ZodType>;

/**
 * The two times must be in UTC and end with "Z", as `z.iso.datetime()` takes no offset such as
 * "+03:00" by default.
 */
const projectFields = {
  ...frame,
  schemaVersion: z.literal(1),
  id: identifier,
  title: text(140),
  width: wholeWithin(1, 4096),
  height: wholeWithin(1, 4096),
  duration: within([compositionSeconds[0], longestDuration]),
  compositions: z.array(z.strictObject(compositionFields)).max(projectLimits.compositions).exactOptional(),
  createdAt: z.iso.datetime(),
  updatedAt: z.iso.datetime(),
} satisfies Record<keyof AnimationProject, z.ZodType>;

/** The form of every record in a project, in which no other field may stand. What the records must be to each other is checked elsewhere. */
export const projectSchema: z.ZodType<AnimationProject> = z.strictObject(projectFields);

/** What each field may hold, for those who look at single ones. */
export const fieldSchemas = { layer: layerFields, composition: compositionFields, project: projectFields } as const;

/**
 * Made anew for each property, because the range of `value` differs: 5000 is fine for a key of
 * `rotation` but too much for one of `strokeWidth`. Neither the order of the keys nor repeated
 * times or ids are looked at. A function declaration, like `accepted`, so that the tables above
 * can call it while the module loads.
 */
function track(property: AnimatableProperty) {
  const key = z.strictObject({
    id: identifier,
    time,
    value: within(schemaPropertyRanges[property]),
    easing: z.enum(easingNames),
    bezier: z.custom<KeyBezier>(isValidBezier, 'Invalid easing curve').exactOptional(),
  } satisfies Record<keyof Keyframe, z.ZodType>);
  return z.array(key).max(projectLimits.keysOfTrack);
}

/** Whatever `validate`, which tests values of any kind, takes without an error. */
function accepted<Value>(validate: (value: Value) => unknown, message: string) {
  // Only an error counts: what `validate` returns is dropped, so a validator that answers `false`
  // would let everything pass, and a corrected copy would never reach the result. The text of its
  // error is lost too, and `message` stands in its place.
  return z.custom<Value>((value) => {
    try {
      validate(value as Value);
      return true;
    } catch {
      return false;
    }
  }, message);
}
