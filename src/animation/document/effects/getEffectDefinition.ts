import { EffectCatalog } from './EffectCatalog';
import type { EffectDefinition } from './EffectDefinition';

/** The catalogue's entry for an effect type; letter case and spaces count. */
export function getEffectDefinition(type: string): EffectDefinition {
  const definition = definitionsByType.get(type);
  if (!definition) throw new Error('Неизвестный эффект.');
  return definition;
}

const definitionsByType = new Map(EffectCatalog.map((definition) => [definition.type, definition]));
