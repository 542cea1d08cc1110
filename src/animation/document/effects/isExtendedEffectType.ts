import { extendedEffects } from './catalog/extendedEffects';

/** Whether the effect belongs to the catalogue's extended group, which has filter builders of its own. */
export function isExtendedEffectType(type: string): boolean {
  return extendedEffectTypes.has(type);
}

export const extendedEffectTypes: ReadonlySet<string> = new Set(extendedEffects.map(({ type }) => type));
