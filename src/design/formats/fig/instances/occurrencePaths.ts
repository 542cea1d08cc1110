import { referenceToString } from '../identifiers/figGuid';
import type { SegmentFailure } from './ExpansionOptions';
import type { Occurrence } from './Occurrence';

/** The layer that a path leads to from an instance, or the place where it ends. */
export function followPath(occurrence: Occurrence, path: readonly string[]): Occurrence | SegmentFailure {
  let target = occurrence;
  for (const segment of pathBelow(occurrence, path)) {
    const found = findBelow(target, segment);
    if (found.length !== 1) return { segment, count: found.length };
    [target] = found;
  }
  return target;
}

export function isFound(target: Occurrence | SegmentFailure): target is Occurrence {
  return 'sourceId' in target;
}

/** The path without its start, where that names the instance itself by its component. */
export function pathBelow(occurrence: Occurrence, path: readonly string[]): readonly string[] {
  return path.length && namesComponentOf(occurrence, path[0]) ? path.slice(1) : path;
}

export function namesComponentOf(occurrence: Occurrence, id: string): boolean {
  const { properties, mainComponentOverrideKey, sourceComponentOverrideKey, sourceComponentId } = occurrence;
  const current = referenceToString(properties.symbolData?.symbolID);
  return [current, mainComponentOverrideKey, sourceComponentOverrideKey, sourceComponentId].includes(id);
}

/** Layers inside nested instances have paths of their own. */
export function findBelow({ children }: Occurrence, id: string): readonly Occurrence[] {
  return children.flatMap((child) => {
    if (child.overrideKey === id || child.sourceId === id) return [child];
    return child.mainComponentId === null ? findBelow(child, id) : [];
  });
}
