import { type EffectParameterDefinition, getEffectDefinition, type LayerEffect } from '#animation/document';

/** The parameter that an effect shows first: one with keys, if there is one. */
export function openingParameterOf({ type, tracks }: LayerEffect): EffectParameterDefinition {
  const { parameters } = getEffectDefinition(type);
  return parameters.find(({ key }) => tracks[key]?.length) ?? parameters[0];
}
