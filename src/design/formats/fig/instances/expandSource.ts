import { designLimits } from '#design/scene';
import { guidToString } from '../identifiers/figGuid';
import type { SourceIndex } from '../records/SourceIndex';
import type { NodeChange } from '../schema/FigRecords';
import { chooseComponent, isSwapped, type ShownComponent, withChosenInstance } from './chooseComponent';
import { type Body, choicesOf, createOccurrence } from './createOccurrence';
import { diagnosticOf, type ExpansionOptions, InstancePathError, type SegmentFailure } from './ExpansionOptions';
import type { Occurrence } from './Occurrence';
import { OverrideClaims } from './OverrideClaims';
import { type OverrideEntry, type OverrideOwner, splitSymbolOverrides } from './OverrideEntry';
import {
  type AppliedReference,
  applyPropertyReferences,
  defaultPropertyValues,
  mergeAssignments,
  noValues,
  type PropertyValues,
} from './propertyReferences';
import { findRecordsBelow, mainComponentOf, startsIn } from './recordPaths';

const expectations = { INSTANCE: 'an instance', SYMBOL: 'a component', CANVAS: 'a page' } as const;

/** Unfolds a page, a component or an instance to all layers that it shows. */
export function expandSource(
  index: SourceIndex,
  id: string,
  type: keyof typeof expectations,
  options: ExpansionOptions = {},
): Occurrence {
  if (index.sources.get(id)?.type !== type) throw new Error(`Expected ${expectations[type]} source`);
  return new Expansion(index, options).expand({ id, values: noValues, entries: [], rank: 0, holderRank: undefined });
}

/** Components within components can unfold to more layers than any memory holds. */
export const tooManyLayers = 'В дизайне больше 10 000 слоёв после раскрытия компонентов.';

/** Each level is a layer, or the component behind one. */
const maxLevels = 256;

interface Place {
  readonly id: string;
  /** What the properties of the component around it say. */
  readonly values: PropertyValues;
  /** What instances around it say about it and the layers in it. */
  readonly entries: readonly OverrideEntry[];
  readonly rank: number;
  /** How deep the outermost instance lies that shows a copy of it; nothing for what has its record in its place. */
  readonly holderRank: number | undefined;
}

const noOverrides: ReturnType<typeof splitSymbolOverrides> = { structural: [], claims: [] };

const none: readonly never[] = [];

class Expansion {
  readonly #index: SourceIndex;
  readonly #options: ExpansionOptions;
  #inProgress = new Set<string>();
  readonly #slotContentsInProgress = new Set<string>();
  #levels = 0;
  readonly #claims: OverrideClaims;
  #layers = 0;

  constructor(index: SourceIndex, options: ExpansionOptions) {
    this.#index = index;
    this.#options = options;
    this.#claims = new OverrideClaims(index, options);
  }

  expand(place: Place): Occurrence {
    // An instance and its component are one layer.
    if (++this.#layers > designLimits.layers) throw new Error(tooManyLayers);
    return this.#expand(place);
  }

  #expand({ id, values, entries, rank, holderRank }: Place): Occurrence {
    if (this.#inProgress.has(id)) throw new Error(`Cyclic component expansion at ${id}`);
    if (this.#levels === maxLevels) throw new Error('Вложенность дизайна превышает 64 уровня.');
    const source = this.#sourceOf(id);
    const { record: referring, applied } = applyPropertyReferences(source, values);
    const whole = withChosenInstance(referring, entries);
    // Who swaps an instance, even for the same component, says anew all that it had changed inside.
    const record = whole.symbolData && isSwapped(this.#index, whole, entries) ? withoutChangesInside(whole) : whole;
    this.#inProgress.add(id);
    this.#levels++;
    try {
      const owner: OverrideOwner = { id, rank, mainComponentId: null, unresolved: [] };
      const { structural, claims } = record.symbolData?.symbolOverrides
        ? splitSymbolOverrides(record, owner)
        : noOverrides;
      // What was said further outside comes last and wins.
      const said = structural.length ? [...structural, ...entries] : entries;
      const sorted = said.length > 1 ? [...said].sort((a, b) => b.owner.rank - a.owner.rank) : said;
      const shown = chooseComponent(this.#index, { source, record, applied, entries: sorted, rank }, (entry, failure) =>
        this.#reportEntry(entry, failure),
      );
      const slotContentId = this.#slotContentOf(source, applied);
      const body = this.#expandBody({ record, values, owner, applied, shown, slotContentId, holderRank });
      const occurrence = createOccurrence(this.#index, this.#claims, {
        source,
        record,
        applied,
        shown,
        body,
        slotContentId,
        holderRank,
      });
      this.#claims.settle(occurrence, record, claims, body, rank);
      for (const diagnostic of owner.unresolved)
        this.#options.onUnresolvedAssignment?.({ ...diagnostic, mainComponentId: occurrence.mainComponentId });
      return occurrence;
    } finally {
      this.#inProgress.delete(id);
      this.#levels--;
    }
  }

  /** What an instance has put into a slot may show the instance's component again, which has something else there. */
  #expandSlotContent(id: string, expand: () => readonly Occurrence[]): readonly Occurrence[] {
    if (this.#slotContentsInProgress.has(id)) throw new Error(`Cyclic component expansion at ${id}`);
    this.#slotContentsInProgress.add(id);
    try {
      return this.#expandAnew(expand);
    } finally {
      this.#slotContentsInProgress.delete(id);
    }
  }

  /** What was chosen for a place doesn't belong to the component around. Choices that lead back to themselves end at the limits. */
  #expandAnew<Result>(expand: () => Result): Result {
    const around = this.#inProgress;
    this.#inProgress = new Set();
    try {
      return expand();
    } finally {
      this.#inProgress = around;
    }
  }

  #sourceOf(id: string): NodeChange {
    const source = this.#index.sources.get(id);
    if (!source) throw new Error(`Missing source node ${id}`);
    return source;
  }

  #slotContentOf(source: NodeChange, applied: readonly AppliedReference[]): string | undefined {
    const slotContentId = slotContentIn(applied);
    if (slotContentId === undefined || this.#index.sources.has(slotContentId)) return slotContentId;
    if (!this.#options.onMissingSlotContent) throw new Error(`Missing slot content ${slotContentId}`);
    this.#options.onMissingSlotContent({ slotId: source.guid ? guidToString(source.guid) : '', slotContentId });
    return undefined;
  }

  #expandBody({ record, values, owner, applied, shown, slotContentId, holderRank }: BodyRequest): Body {
    const { current, replaced, groups, below } = shown;
    const rank = owner.rank + 1;
    if (!current) {
      if (slotContentId) {
        // What an instance has put into a slot is no copy.
        const isChosen = choicesOf(applied, undefined, holderRank).includes('slotContent');
        const contentHolder = isChosen ? undefined : holderRank;
        const expand = () => this.#expandChildren(slotContentId, noValues, below, rank, contentHolder);
        return { children: this.#expandSlotContent(slotContentId, expand) };
      }
      const isComponent = record.type === 'SYMBOL';
      const chosen = isComponent
        ? groups.reduce(
            (all, group) => mergeAssignments(all, group.assignments, group.rank),
            defaultPropertyValues(record),
          )
        : values;
      return { children: this.#expandChildren(owner.id, chosen, below, rank, holderRank) };
    }
    const mainComponentId = mainComponentOf(this.#index, current);
    if (this.#index.sources.get(mainComponentId)?.type !== 'SYMBOL') {
      if (!this.#options.onMissingComponent) throw new Error(`Missing source node ${mainComponentId}`);
      this.#options.onMissingComponent({ ownerId: owner.id, componentId: mainComponentId });
      return { children: [], isDangling: true };
    }
    owner.mainComponentId = mainComponentId;
    const chosen = groups
      .filter(({ assignments }) => assignments.length)
      .map(({ assignments, rank }): OverrideEntry => {
        return { owner: { ...owner, rank }, declaredPath: [], path: [], swap: undefined, assignments };
      });
    const passed = replaced.size
      ? below.map((entry) => ({ ...entry, boundary: { replaced, path: entry.path } }))
      : below;
    const component = {
      id: current,
      values: noValues,
      entries: [...chosen, ...passed],
      rank,
      holderRank: holderRank ?? owner.rank,
    };
    const base = replaced.size ? this.#expandAnew(() => this.#expand(component)) : this.#expand(component);
    return { children: base.children, base };
  }

  #expandChildren(
    parentId: string,
    values: PropertyValues,
    entries: readonly OverrideEntry[],
    rank: number,
    holderRank: number | undefined,
  ): readonly Occurrence[] {
    const children = this.#index.children.get(parentId) ?? none;
    if (!children.length && !entries.length) return none;
    const routed = new Map<NodeChange, OverrideEntry[]>();
    const contentOf = (slot: NodeChange) => slotContentIn(applyPropertyReferences(slot, values).applied);
    for (const entry of entries) {
      const [segment, ...rest] = entry.path;
      const found = findRecordsBelow(this.#index, parentId, segment, contentOf);
      if (found.length !== 1) {
        this.#reportEntry(entry, { segment, count: found.length });
        continue;
      }
      const [{ record, top }] = found;
      const passed = record === top ? { ...entry, path: rest } : entry;
      const others = routed.get(top);
      if (others) others.push(passed);
      else routed.set(top, [passed]);
    }
    return children.map((child) => {
      if (!child.guid) throw new Error('Indexed child has no GUID');
      return this.expand({
        id: guidToString(child.guid),
        values,
        entries: routed.get(child) ?? none,
        rank,
        holderRank,
      });
    });
  }

  /** Says that an entry has no layer to go to, unless it was meant for a component that was swapped out. */
  #reportEntry({ owner, declaredPath, assignments, boundary }: OverrideEntry, failure: SegmentFailure): void {
    const isVoid =
      failure.count === 0 &&
      boundary &&
      [...boundary.replaced].some((componentId) => startsIn(this.#index, componentId, boundary.path));
    if (isVoid) return;
    const diagnostic = diagnosticOf(owner.id, owner.mainComponentId, declaredPath, failure);
    if (!this.#options.onUnresolvedAssignment) throw new InstancePathError(diagnostic, failure);
    owner.unresolved.push({ ...diagnostic, assignments });
  }
}

function slotContentIn(applied: readonly AppliedReference[]): string | undefined {
  return applied.find(({ field }) => field === 'slotContent')?.entry.value.slotContentId ?? undefined;
}

interface BodyRequest extends Pick<Place, 'holderRank'> {
  readonly record: NodeChange;
  readonly values: PropertyValues;
  readonly owner: OverrideOwner;
  readonly applied: readonly AppliedReference[];
  readonly shown: ShownComponent;
  readonly slotContentId: string | undefined;
}

/** An instance as it is said to be, and not what it says about its layers, nor where these came to lie. */
function withoutChangesInside({ symbolData, derivedSymbolData: _layout, ...record }: NodeChange): NodeChange {
  const { symbolOverrides: _overrides, ...shown } = symbolData ?? {};
  return { ...record, symbolData: shown };
}
