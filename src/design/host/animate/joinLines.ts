import { layerLimits } from '#animation/document';
import { isTranslationOnly, roundTo } from '#design/scene';
import { type DrawnPart, plainPart } from './DrawnPart';

/**
 * At most so many parts, if that can be had by joining neighbouring lines of the very same look, such as those of a pencil.
 * Each becomes one line of several contours, which shows the same: where opaque lines cross, nobody sees which one is above.
 */
export function joinLines(parts: readonly DrawnPart[], most: number): readonly DrawnPart[] {
  const runs = runsOfLines(parts);
  const longest = Math.min(layerLimits.contours, Math.max(...runs.map((run) => run.length)));
  const countParts = (length: number) => runs.reduce((sum, run) => sum + Math.ceil(run.length / length), 0);
  let length = 1;
  while (length < longest && countParts(length) > most) length++;
  return runs.flatMap((run) => inSlices(run, length).map(asOneLine));
}

export function inSlices<Item>(items: readonly Item[], length: number): (readonly Item[])[] {
  return Array.from({ length: Math.ceil(items.length / length) }, (_, k) => items.slice(k * length, (k + 1) * length));
}

function runsOfLines(parts: readonly DrawnPart[]): DrawnPart[][] {
  const runs: DrawnPart[][] = [];
  let last: string | undefined;
  for (const part of parts) {
    const look = lookOfLine(part);
    if (look !== undefined && look === last) runs[runs.length - 1].push(part);
    else runs.push([part]);
    last = look;
  }
  return runs;
}

/** Nothing for all but a lone opaque line without effects that lies straight. */
function lookOfLine({ element, parts, clip, effects, opacity, isBlended, place }: DrawnPart): string | undefined {
  const line = lineWithin(element);
  if (!line || parts || clip || effects.length || opacity < 1 || isBlended || !isTranslationOnly(place))
    return undefined;
  const look = [...line.attributes].filter(({ name }) => name !== 'd').map(({ name, value }) => `${name}=${value}`);
  const isPlain = line.getAttribute('fill') === 'none' && !/opacity|transform|url\(/.test(look.join());
  return isPlain && movable.test(line.getAttribute('d') ?? '') ? look.join() : undefined;
}

/** The path itself, or the only one in bare groups. */
function lineWithin(element: Element): Element | undefined {
  if (element.tagName === 'path') return element;
  const isBare = element.tagName === 'g' && !element.attributes.length && element.children.length === 1;
  return isBare ? lineWithin(element.children[0]) : undefined;
}

function asOneLine(lines: readonly DrawnPart[]): DrawnPart {
  const [first, ...others] = lines;
  const line = others.length && lineWithin(first.element)?.cloneNode();
  if (!line) return first;
  (line as Element).setAttribute('d', lines.map(placedData).join(''));
  return plainPart(first.name, line as Element);
}

/** Absolute commands whose numbers are all places. */
const movable = /^[MLQCZ\d\s,.e-]+$/;

function placedData({ element, place }: DrawnPart): string {
  const [, , x, , , y] = place;
  let count = 0;
  const data = lineWithin(element)?.getAttribute('d') ?? '';
  return data.replace(/-?[\d.]+(?:e-?\d+)?/g, (value) => `${roundTo(Number(value) + (count++ % 2 ? y : x), 3)}`);
}
