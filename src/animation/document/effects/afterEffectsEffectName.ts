import { EffectCatalog } from './EffectCatalog';

/** The effect's name in After Effects, by which people may search for it; empty when there is no such effect type. */
export function afterEffectsEffectName(type: string): string {
  return namesByType.get(type) ?? '';
}

const namesByType = new Map(EffectCatalog.map(({ type, label, aeName }) => [type, aeName ?? label]));
