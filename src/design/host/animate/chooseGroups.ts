import { projectLimits } from '#animation/document';
import { isTranslationOnly } from '#design/scene';
import type { DrawnPart } from './DrawnPart';
import { longestSide } from './wholeSide';

export interface GroupChoice {
  /** Groups that stay groups. The layers of all others lie in the one around them. */
  readonly groups: ReadonlySet<DrawnPart>;
  /** Parts that are too much for an animation, so that each becomes one picture. */
  readonly pictures: ReadonlySet<DrawnPart>;
}

/** Which of the parts can be groups, and which have to become pictures, for an animation to hold them all and more. The large ones stay what they are. */
export function chooseGroups(parts: readonly DrawnPart[]): GroupChoice {
  const smallestFirst = withInner(parts).sort((one, other) => areaOf(one) - areaOf(other));
  const pictures = new Set<DrawnPart>();
  const countLayers = (part: DrawnPart): number =>
    pictures.has(part) ? 1 : part.parts ? sumOf(part.parts, countLayers) : countShapes(part);
  const mostGroups = Math.min(mostUsed.compositions, smallestFirst.filter(isGroup).length);
  let layers = sumOf(parts, countLayers);
  const covered = new Set<DrawnPart>();
  for (const part of smallestFirst) {
    if (layers <= mostUsed.layers - mostGroups) break;
    // What sticks out of a small group may be larger than the group.
    const spared = covered.has(part) ? 0 : countLayers(part) - 1;
    if (!spared) continue;
    pictures.add(part);
    layers -= spared;
    for (const inner of withInner(part.parts ?? [])) covered.add(inner);
  }

  const shown = withInner(parts, pictures);
  const mostPoints = mostGroups ? mostUsed.pointsWithCompositions : mostUsed.points;
  let points = sumOf(shown, countPoints);
  for (const part of shown.toSorted((one, other) => countPoints(other) - countPoints(one))) {
    if (points <= mostPoints) break;
    points -= countPoints(part);
    pictures.add(part);
  }

  const candidates = shown
    .filter((part) => isGroup(part) && !pictures.has(part))
    .sort((one, other) => areaOf(other) - areaOf(one));
  const needed = candidates.filter((part) => needsGroup(part) && !isCutShape(part));
  const free = new Set(candidates.filter((part) => !needsGroup(part) && fitsComposition(part)));
  // Cut itself, a photo looks the same, but turns about the middle of what is cut off, too.
  const cropped = candidates.filter((part) => isCutShape(part) && !part.isCutByCanvas && fitsComposition(part));
  // People move those that lie in no other, however small they are, rather than what a card with a shadow holds.
  const levels = new Map<DrawnPart, number>();
  const noteLevel = (part: DrawnPart, level: number) => {
    if (free.has(part)) levels.set(part, level);
    else for (const inner of part.parts ?? []) noteLevel(inner, level + 1);
  };
  for (const part of parts) noteLevel(part, 0);
  const levelOf = (part: DrawnPart) => levels.get(part) ?? candidates.length;
  const byUse = [...free].sort((one, other) => levelOf(one) - levelOf(other));
  const groups = new Set([...needed, ...byUse, ...cropped].slice(0, mostUsed.compositions));
  const keepShallow = (part: DrawnPart, depth: number) => {
    if (depth >= projectLimits.nesting) groups.delete(part);
    for (const inner of part.parts ?? []) keepShallow(inner, groups.has(part) ? depth + 1 : depth);
  };
  for (const part of parts) keepShallow(part, 0);
  for (const part of needed) if (!groups.has(part)) pictures.add(part);
  return { groups, pictures };
}

/** What a new animation has of all that a project can hold. Whoever goes on with it draws, copies and groups. */
const mostUsed = {
  compositions: Math.floor((projectLimits.compositions * 2) / 3),
  layers: projectLimits.layers - 30,
  points: projectLimits.points * 0.8,
  pointsWithCompositions: projectLimits.pointsWithCompositions * 0.8,
};

/** Parts with several layers, as a shape with a border of its own. A frame's own box is in a group already. */
function isGroup(part: DrawnPart): boolean {
  return part.parts !== undefined || (part.size !== undefined && countShapes(part) > 1);
}

/** Whether its layers would look different without it. */
function needsGroup({ opacity, effects, clip }: DrawnPart): boolean {
  return opacity < 1 || effects.length > 0 || clip !== undefined;
}

function fitsComposition({ size }: DrawnPart): boolean {
  return !size || Math.max(size.width, size.height) <= longestSide;
}

/** A lone shape that lies straight can be cut itself. */
export function isCutShape({ parts = [], clip, effects }: DrawnPart): boolean {
  const [only] = parts;
  const isOneLayer = parts.length === 1 && !only.parts && countShapes(only) === 1 && !only.effects.length;
  return clip !== undefined && !effects.length && isOneLayer && isTranslationOnly(only.place);
}

/** The parts and all that lie in them, but for those within pictures. */
function withInner(parts: readonly DrawnPart[], pictures?: ReadonlySet<DrawnPart>): DrawnPart[] {
  return parts.flatMap((part) => [part, ...withInner(pictures?.has(part) ? [] : (part.parts ?? []), pictures)]);
}

function countShapes({ element }: DrawnPart): number {
  return Math.max(1, element.querySelectorAll('rect, ellipse, path, polygon, line').length);
}

/** About as many as its own layers have: one for each command of a path. */
function countPoints({ element, parts }: DrawnPart): number {
  if (parts) return 0;
  return sumOf([...element.querySelectorAll('path')], (path) => path.getAttribute('d')?.match(/[a-y]/gi)?.length ?? 0);
}

function areaOf({ size, parts = [] }: DrawnPart): number {
  return size ? size.width * size.height : Math.max(0, ...parts.map(areaOf));
}

function sumOf<Item>(items: readonly Item[], count: (item: Item) => number): number {
  return items.reduce((sum, item) => sum + count(item), 0);
}
