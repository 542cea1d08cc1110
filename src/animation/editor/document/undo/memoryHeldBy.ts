import type { AnimationProject, Layer } from '#animation/document';

/**
 * About how many bytes a project holds besides what is `counted` already, which it adds to. Versions of a project share
 * everything that stayed the same, so a picture that eighty steps have in common counts once.
 */
export function memoryHeldBy(project: AnimationProject, counted: Set<object>): number {
  let characters = 0;
  for (const { layers } of [project, ...(project.compositions ?? [])]) {
    if (isKnown(layers, counted)) continue;
    for (const layer of layers) if (!isKnown(layer, counted)) characters += layerText(layer, counted);
  }
  return characters * 2;
}

function layerText(layer: Layer, counted: Set<object>): number {
  let characters = plainFields;
  for (const part of Object.values(layer))
    if (typeof part === 'object' && part !== null && !isKnown(part, counted)) characters += textLength(part);
  return characters;
}

/** Characters of a layer's names, numbers and colours. */
const plainFields = 500;

function isKnown(part: object, counted: Set<object>): boolean {
  if (counted.has(part)) return true;
  counted.add(part);
  return false;
}

/** Measured once, since parts never change in place. */
function textLength(part: object): number {
  const known = textLengths.get(part);
  if (known !== undefined) return known;
  const { length } = JSON.stringify(part);
  textLengths.set(part, length);
  return length;
}

const textLengths = new WeakMap<object, number>();
