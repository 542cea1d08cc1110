/*
 * Sets the exact shape of what the assistant is told, and builds the document part of it. Data
 * goes from a composition through describeDocument, which describes its layers one by one, into
 * the context that buildAiContext assembles and checks against aiContextSchema. The objects are
 * strict, so the describing functions and the schema have to change together: a described field
 * that the schema doesn't declare makes the whole context fail.
 */
import { z } from 'zod';
import {
  type AnimationProject,
  type Layer,
  layerFieldsFor,
  longestDuration,
  maxEffectKeysPerTrack,
  maxEffectsPerLayer,
  projectLimits,
  propertyShape,
  type Track,
} from '#animation/document';
import {
  aiLimits,
  between,
  bezier,
  color,
  easing,
  effectParams,
  identifier,
  kind,
  point,
  property,
  whole,
} from '../plan/planValues';

const seconds = between(0, longestDuration);

const key = z.strictObject({
  id: identifier,
  time: seconds,
  value: between(-360_000, 360_000),
  easing,
  bezier: bezier.exactOptional(),
});

/**
 * Fields written after the spread replace those of the same name in propertyShape. The ranges
 * describe layers that exist already and can be wider than what a plan may set: a polygon of 100
 * sides can be described, while layerChanges stops at 64.
 */
const contextLayer = z.strictObject({
  id: identifier,
  name: z.string().min(1).max(140),
  kind,
  visible: z.boolean(),
  locked: z.boolean(),
  ...propertyShape,
  cornerRadius: between(0, 32_768),
  fill: color,
  stroke: color,
  points: z.array(point).max(aiLimits.points),
  closed: z.boolean(),
  sides: whole(3, 100),
  inPoint: seconds,
  outPoint: seconds,
  fillRule: z.string().exactOptional(),
  strokeLinecap: z.string().exactOptional(),
  strokeLinejoin: z.string().exactOptional(),
  clipToRoundedBounds: z.boolean().exactOptional(),
  tracks: z.partialRecord(property, z.array(key).max(projectLimits.keysOfTrack)),
  effects: z
    .array(
      z.strictObject({
        id: identifier,
        type: z.string(),
        enabled: z.boolean(),
        params: effectParams,
        tracks: z.record(z.string().max(40), z.array(key).max(maxEffectKeysPerTrack)),
      }),
    )
    .max(maxEffectsPerLayer),
  /** What the layer draws; pictures and artwork themselves stay on the device. */
  artwork: z.enum(['image', 'svg', 'composition', 'vector']),
});

/** What the assistant learns of the edited composition: its structure, and short summaries of the attached animations. */
export const aiContextSchema = z.strictObject({
  version: z.literal(1),
  requestId: identifier,
  projectId: identifier,
  compositionId: identifier.nullable(),
  projectFingerprint: z.string().regex(/^[\da-f]{16}$/),
  selectedLayerIds: z.array(identifier).max(projectLimits.layers),
  time: seconds,
  document: z.strictObject({
    title: z.string().max(140),
    width: whole(1, 4096),
    height: whole(1, 4096),
    fps: whole(1, 60),
    duration: between(0.1, longestDuration),
    background: color,
    layers: z.array(contextLayer).max(projectLimits.layers),
  }),
  attachments: z
    .array(
      z.strictObject({
        id: identifier,
        label: z.string().max(140),
        layerCount: whole(0, projectLimits.layers),
        duration: between(0.1, longestDuration),
      }),
    )
    .max(aiLimits.attachments),
});

export type AiContext = z.infer<typeof aiContextSchema>;

/**
 * Picks the fields by name, since anything else a composition carries would be refused by the
 * strict document schema.
 */
export function describeDocument(composition: AnimationProject) {
  const { title, width, height, fps, duration, background, layers } = composition;
  return { title, width, height, fps, duration, background, layers: layers.map(describeLayer) };
}

/**
 * Worked out once, when the module loads, and shared by all layers.
 */
const plainFields = layerFieldsFor('assistant');

/**
 * Tracks without keys are left out, which the partial record of the schema allows. A layer without
 * effects gets an empty list, because the schema requires the field.
 */
function describeLayer(layer: Layer) {
  // Undefined fields are dropped altogether: the schema accepts a missing fillRule, but not one
  // that is present and undefined.
  const fields = plainFields.filter((field) => layer[field] !== undefined).map((field) => [field, layer[field]]);
  return {
    ...Object.fromEntries(fields),
    tracks: Object.fromEntries(Object.entries(layer.tracks).filter(([, track]: [string, Track]) => track.length)),
    effects: layer.effects ?? [],
    artwork: artworkOf(layer),
  };
}

/**
 * The order decides when several sources are set: a layer with both an image and a compositionId
 * is reported as 'image'. 'vector' is what remains when none of the three is there.
 */
function artworkOf({ image, svg, compositionId }: Layer): AiContext['document']['layers'][number]['artwork'] {
  if (image) return 'image';
  if (svg) return 'svg';
  return compositionId === undefined ? 'vector' : 'composition';
}
