import {
  afterEffectsEffectName,
  EffectCatalog,
  type EffectDefinition,
  type EffectLook,
  getEffectDefinition,
  type MotionPreset,
  motionPresets,
} from '#animation/document';
import { textMatches } from '#basics';
import { translate } from '#platform';
import { lookPresets } from '../../looks/lookPresets';
import { otherWords } from './otherWords';

/** What somebody looks for: a part of a name or description, and "all" or one category. */
interface CatalogueQuery {
  query: string;
  category: string;
}

export const looksCategory = 'looks';

export function findEffects(wanted: CatalogueQuery): readonly EffectDefinition[] {
  return EffectCatalog.filter(
    ({ type, label, category, description }) =>
      isInCategory(category, wanted) &&
      matches(wanted, [...inBoth(label), ...inBoth(description), afterEffectsEffectName(type), type, otherWords(type)]),
  );
}

/** Looks show in their own category, and elsewhere only to those who look for one. */
export function findLooks(wanted: CatalogueQuery): readonly EffectLook[] {
  if (wanted.category !== looksCategory && (wanted.category !== 'all' || !wanted.query.trim())) return [];
  return lookPresets.filter(({ id, label, steps }) =>
    matches(wanted, [id, ...inBoth(label), ...steps.flatMap(([type]) => [type, translate(effectLabel(type))])]),
  );
}

export function findMotions(wanted: CatalogueQuery): readonly MotionPreset[] {
  return motionPresets.filter(
    ({ id, name, category, description }) =>
      isInCategory(category, wanted) && matches(wanted, [...inBoth(name), ...inBoth(description), otherWords(id)]),
  );
}

export function effectLabel(type: string): string {
  return getEffectDefinition(type).label;
}

function isInCategory(category: string, wanted: CatalogueQuery): boolean {
  return wanted.category === 'all' || wanted.category === category;
}

function matches({ query }: CatalogueQuery, fields: string[]): boolean {
  return textMatches(fields.join(' '), query);
}

/** The source text and what people see of it. */
function inBoth(text: string): string[] {
  return [text, translate(text)];
}
