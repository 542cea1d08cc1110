import { parseGuid, referenceToString } from '../identifiers/figGuid';
import type { SourceIndex } from '../records/SourceIndex';
import type { ComponentPropAssignment, NodeChange } from '../schema/FigRecords';
import type { SegmentFailure } from './ExpansionOptions';
import { instanceInPlaceOf } from './instanceInPlaceOf';
import type { OverrideEntry, OverrideOwner } from './OverrideEntry';
import type { AppliedReference } from './propertyReferences';
import { componentAliases } from './recordPaths';

/** What an instance shows: its component, and what was chosen for that. */
export interface ShownComponent {
  readonly current: string | undefined;
  readonly replaced: ReadonlySet<string>;
  readonly groups: readonly AssignmentGroup[];
  /** What is meant for the layers inside. */
  readonly below: readonly OverrideEntry[];
  /** Who chose the component in the end. What was said further inside about its layers was said of another one. */
  readonly swap?: OverrideOwner | undefined;
}

/** What stands for everything that is no instance, or an instance that nobody speaks about. */
const nothingShown: ShownComponent = { current: undefined, replaced: new Set(), groups: [], below: [] };

interface AssignmentGroup {
  readonly assignments: readonly ComponentPropAssignment[];
  /** How deep the choice was made. Who chooses a component takes over what was chosen for the one before, since it follows no model any more. */
  readonly rank: number;
}

interface Choice {
  readonly source: NodeChange;
  readonly record: NodeChange;
  readonly applied: readonly AppliedReference[];
  /** What instances around say, the outermost last. */
  readonly entries: readonly OverrideEntry[];
  readonly rank: number;
}

/** Finds what an instance shows after all that others have chosen for it. `report` hears of entries that lead nowhere. */
export function chooseComponent(
  index: SourceIndex,
  { source, record, applied, entries, rank }: Choice,
  report: (entry: OverrideEntry, failure: SegmentFailure) => void,
): ShownComponent {
  if (!record.symbolData && !entries.length) return nothingShown;
  // What was said of the layers of a frame that gave way to an instance is as void as what was said of another component.
  const declared = referenceToString(source.type === 'FRAME' ? source.guid : source.symbolData?.symbolID);
  let current = referenceToString(record.symbolData?.symbolID);
  const superseded = applied.flatMap(({ field, entry }) =>
    field === 'symbolData' ? entry.superseded.map(({ componentId }) => referenceToString(componentId)) : [],
  );
  const replaced = new Set(current ? [declared, ...superseded].filter((id) => id !== undefined) : []);
  const aliases = new Set([declared, current].flatMap((id) => componentAliases(index, id)));
  const chosen = applied.find(({ field, entry }) => field === 'symbolData' && entry.origin === 'assignment');
  const ownRank = Math.min(rank, chosen?.entry.rank ?? rank);
  let groups: AssignmentGroup[] = [{ assignments: record.componentPropAssignments ?? [], rank: ownRank }];
  let below: OverrideEntry[] = [];
  let swap: OverrideOwner | undefined;
  for (const entry of entries) {
    const path = aliases.has(entry.path[0]) ? entry.path.slice(1) : entry.path;
    if (path.length) {
      below.push(path === entry.path ? entry : { ...entry, path });
      continue;
    }
    if (entry.swap && !current) report(entry, { segment: entry.swap, count: 0 });
    else if (entry.swap && current) {
      replaced.add(current);
      current = entry.swap;
      swap = entry.owner;
      below = below.filter(({ owner }) => owner.rank <= entry.owner.rank);
      groups = groups.map((group) => ({ ...group, rank: Math.min(group.rank, entry.owner.rank) }));
      for (const alias of componentAliases(index, current)) aliases.add(alias);
    }
    if (entry.assignments.length) groups.push({ assignments: entry.assignments, rank: entry.owner.rank });
  }
  if (current) replaced.delete(current);
  return { current, replaced, groups, below, swap };
}

/** Whether somebody further outside has chosen the component of this instance. */
export function isSwapped(index: SourceIndex, { symbolData }: NodeChange, entries: readonly OverrideEntry[]): boolean {
  const aliases = componentAliases(index, referenceToString(symbolData?.symbolID));
  return entries.some(({ swap, path }) => swap && (!path.length || (path.length === 1 && aliases.includes(path[0]))));
}

/** The record, or the instance that somebody further outside has in the place of this frame. */
export function withChosenInstance(record: NodeChange, entries: readonly OverrideEntry[]): NodeChange {
  if (record.type !== 'FRAME' || !entries.length) return record;
  const { swap } = entries.find(({ path, isForFrame }) => isForFrame && !path.length) ?? {};
  return swap === undefined ? record : instanceInPlaceOf(record, parseGuid(swap));
}
