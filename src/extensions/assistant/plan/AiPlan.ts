import { z } from 'zod';
import { EffectCatalog, motionPresets, projectLimits } from '#animation/document';
import { lookRecipes } from '#animation/timeline';
import {
  aiLimits,
  between,
  bezier,
  color,
  easing,
  effectParameter,
  effectParams,
  identifier,
  kind,
  layerChanges,
  partly,
  property,
  whole,
} from './planValues';

const planKey = z.strictObject({
  time: between(-0.0001, 180.0001),
  value: between(-360_000, 360_000),
  easing: easing.default('ease-in-out'),
  bezier: bezier.nullish(),
});

const keys = { mode: z.enum(['merge', 'replace']).default('merge'), keys: z.array(planKey).max(aiLimits.keys) };
const layer = { layerId: identifier };
const effect = { ...layer, effectId: identifier };

/** All that the assistant can do. A layer's or effect's id may also be the `ref` that an earlier operation gave it. */
const operation = z.discriminatedUnion('op', [
  z.strictObject({ op: z.literal('addLayer'), ref: identifier, kind, properties: layerChanges.default({}) }),
  z.strictObject({ op: z.literal('updateLayer'), ...layer, changes: layerChanges }),
  z.strictObject({ op: z.literal('removeLayer'), ...layer }),
  z.strictObject({ op: z.literal('duplicateLayer'), ...layer, ref: identifier, changes: layerChanges.exactOptional() }),
  z.strictObject({ op: z.literal('reorderLayer'), ...layer, toIndex: whole(0, projectLimits.layers - 1) }),
  z.strictObject({ op: z.literal('setKeyframes'), ...layer, property, ...keys }),
  z.strictObject({ op: z.literal('removeKeyframes'), ...layer, property: property.exactOptional() }),
  z.strictObject({
    op: z.literal('applyMotionPreset'),
    ...layer,
    presetId: z.enum(motionPresets.map(({ id }) => id)),
    strength: between(0, 3).exactOptional(),
    cycles: whole(1, 8).exactOptional(),
  }),
  z.strictObject({
    op: z.literal('applyMotionRecipe'),
    layerIds: z.array(identifier).min(1).max(40),
    recipeId: z.enum(lookRecipes.map(({ id }) => id)),
    start: between(0, 180),
    duration: between(0.05, 60),
    strength: between(0, 2).exactOptional(),
    stagger: between(0, 60).exactOptional(),
  }),
  z.strictObject({
    op: z.literal('addEffect'),
    ...layer,
    ref: identifier,
    type: z.enum(EffectCatalog.map(({ type }) => type)),
    params: effectParams.default({}),
  }),
  z.strictObject({
    op: z.literal('updateEffect'),
    ...effect,
    params: effectParams.default({}),
    enabled: z.boolean().exactOptional(),
  }),
  z.strictObject({ op: z.literal('removeEffect'), ...effect }),
  z.strictObject({ op: z.literal('setEffectKeyframes'), ...effect, parameter: effectParameter, ...keys }),
  z.strictObject({
    op: z.literal('setDocument'),
    changes: partly({
      title: z.string().trim().min(1).max(100),
      width: whole(16, 4096),
      height: whole(16, 4096),
      duration: between(0.1, 60),
      fps: whole(1, 60),
      background: color,
    }),
  }),
  z.strictObject({ op: z.literal('importAnimation'), attachmentId: identifier }),
]);

/** What the assistant proposes: checked whole, shown to the user, and done whole or not at all. */
export const aiPlanSchema = z.strictObject({
  requestId: identifier,
  projectId: identifier,
  /** Null for the project's own composition. */
  compositionId: identifier.nullable(),
  projectFingerprint: z.string().regex(/^[\da-f]{16}$/),
  version: z.literal(1),
  summary: z.string().trim().min(1).max(aiLimits.summary),
  operations: z.array(operation).max(aiLimits.operations),
});

export type AiPlan = z.infer<typeof aiPlanSchema>;
export type AiOperation = AiPlan['operations'][number];
export type AiPlanKey = z.infer<typeof planKey>;
export type AiOperationOf<Op extends AiOperation['op']> = Extract<AiOperation, { op: Op }>;
