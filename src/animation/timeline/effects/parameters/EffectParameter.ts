/*
 * Narrows the effect parameter definitions by `kind` to numbers and colours.
 */
import type { EffectParameterDefinition } from '#animation/document';

export type NumberParameter = Extract<EffectParameterDefinition, { kind: 'number' }>;
export type ColorParameter = Extract<EffectParameterDefinition, { kind: 'color' }>;
