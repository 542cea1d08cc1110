import type { AepProperty } from '../project/AepProjectData';

const flattened = new WeakMap<readonly AepProperty[], AepProperty[]>();

/** The properties, each followed by all that lies below it. */
export function flattenAepProperties(properties: readonly AepProperty[]): AepProperty[] {
  const remembered = flattened.get(properties);
  if (remembered) return remembered;
  const all: AepProperty[] = [];
  const add = (property: AepProperty) => {
    all.push(property);
    property.children.forEach(add);
  };
  properties.forEach(add);
  flattened.set(properties, all);
  return all;
}

/** The first with the name, at any depth. */
export function findAepProperty(properties: readonly AepProperty[], matchName: string): AepProperty | undefined {
  return flattenAepProperties(properties).find((property) => property.matchName === matchName);
}

/** The static value; files leave out what was never changed. */
export function aepPropertyValue(
  properties: readonly AepProperty[],
  matchName: string,
  fallback: readonly number[],
): readonly number[] {
  const value = findAepProperty(properties, matchName)?.value;
  return value?.length ? value : fallback;
}

/** The same for a value of one number. */
export function aepPropertyNumber(properties: readonly AepProperty[], matchName: string, fallback: number): number {
  return aepPropertyValue(properties, matchName, [fallback])[0];
}

export function isNearZero(value: number): boolean {
  return Math.abs(value) <= 1e-7;
}
