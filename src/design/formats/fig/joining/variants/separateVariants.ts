/*
 * Moves the own new variants of a set down where they would cover those that another device made
 * at the same time. It changes `joined` in place, one set after another, and takes the distance
 * from how far the other device's new variants reach below the old ones.
 */
import { resolveImportedNodeType } from '../../reading/nodeTypes';
import type * as Fig from '../../schema/FigRecords';
import { parentOf, unmoved } from '../places/inSamePlaces';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/** New variants come below all others, which is the same place on both devices. The own ones go on below those of the other one, and their set grows by these. */
export function separateVariants(
  joined: Map<string, Fig.NodeChange>,
  before: Records,
  [own, other]: readonly Records[],
): void {
  const made = [...joined].filter(([guid]) => !before.has(guid));
  for (const home of new Set(made.map(([, record]) => parentOf(record)))) {
    const set = joined.get(home ?? '');
    // With a stack mode the set's layout places its children, so moving them here would be
    // pointless.
    const isFree = resolveImportedNodeType(set ?? {}) === 'COMPONENT_SET' && (set?.stackMode ?? 'NONE') === 'NONE';
    if (!home || !set?.size || !isFree) continue;
    const [mine, theirs] = [own, other].map((file) =>
      made.filter(([guid, record]) => parentOf(record) === home && file.has(guid)),
    );
    // A variant that both files have is in both lists, and must not count as covering itself.
    if (!mine.some(([, one]) => theirs.some(([, each]) => one !== each && overlap(one, each)))) continue;
    const known = [...other].filter(([guid, record]) => parentOf(record) === home && before.has(guid));
    const [end, start] = [theirs, known].map((variants) => Math.max(...variants.map(([, variant]) => endOf(variant))));
    // If the old variants end at 100 and theirs at 140, this is 40: an own one at 110 goes to 150
    // and keeps its gap of 10.
    const growth = end - start;
    // Without old variants `start` is -Infinity and the growth infinite, so the set stays as it
    // is.
    if (growth <= 0 || !Number.isFinite(growth)) continue;
    for (const [guid, { transform = unmoved, ...record }] of mine)
      joined.set(guid, { ...record, transform: { ...transform, m12: transform.m12 + growth } });
    const { fillGeometry: _fill, strokeGeometry: _stroke, ...rest } = set;
    // The own height already has room for the own variants where they were, so the growth alone is
    // added.
    joined.set(home, { ...rest, size: { ...set.size, y: (own.get(home)?.size?.y ?? set.size.y) + growth } });
  }
}

const endOf = ({ transform = unmoved, size }: Fig.NodeChange) => transform.m12 + (size?.y ?? 0);

/**
 * Edges that only touch don't overlap: 0 to 30 and 30 to 60 are apart.
 */
function overlap(one: Fig.NodeChange, other: Fig.NodeChange): boolean {
  return (
    [
      ['m02', 'x'],
      ['m12', 'y'],
    ] as const
  ).every(([place, side]) => {
    const [from, to] = [one, other].map(({ transform = unmoved }) => transform[place]);
    return from < to + (other.size?.[side] ?? 0) && to < from + (one.size?.[side] ?? 0);
  });
}
