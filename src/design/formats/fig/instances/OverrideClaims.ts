import { referenceToString } from '../identifiers/figGuid';
import { mergeConsumptionMaps, readOverrideBindingScales } from '../reading/variableBindings';
import type { SourceIndex } from '../records/SourceIndex';
import type { NodeChange } from '../schema/FigRecords';
import { applyDerivedSymbolData, dropStaleDerivedText, dropStaleOutline } from './derivedData';
import { diagnosticOf, type ExpansionOptions, InstancePathError } from './ExpansionOptions';
import type { Occurrence } from './Occurrence';
import { type FieldOverride, pathOf } from './OverrideEntry';
import { findBelow, followPath, isFound, namesComponentOf, pathBelow } from './occurrencePaths';
import type { PropertyField } from './propertyReferences';
import { startsIn } from './recordPaths';
import { resizeChildrenForInstance } from './resizeChildren';
import { applyUniformScale, scaled, uniformScaleOf } from './scaleOccurrences';

/** What was chosen for a layer, against which later claims count. */
interface LayerChoices {
  /** How deep the assignment was made that set a field. */
  readonly boundFields: ReadonlyMap<PropertyField, number>;
  /** Components that others have taken the place of. */
  readonly replaced: ReadonlySet<string> | undefined;
  /** How deep the instance lies that chose the component. */
  readonly swapRank: number | undefined;
}

/** What instances say about the fields of the layers in them. */
export class OverrideClaims {
  readonly #index: SourceIndex;
  readonly #options: ExpansionOptions;
  readonly #choices = new Map<Occurrence, LayerChoices>();

  constructor(index: SourceIndex, options: ExpansionOptions) {
    this.#index = index;
    this.#options = options;
  }

  note(occurrence: Occurrence, choices: LayerChoices): void {
    this.#choices.set(occurrence, choices);
  }

  /** What waited for the layers to be there: changed fields, sizes, and what the file's own program has worked out. */
  settle(
    occurrence: Occurrence,
    record: NodeChange,
    claims: readonly FieldOverride[],
    { base, isDangling }: { readonly base?: Occurrence; readonly isDangling?: boolean },
    rank: number,
  ): void {
    for (const claim of claims) {
      if (isDangling && !(claim.path.length === 1 && namesComponentOf(occurrence, claim.path[0]))) continue;
      if (this.#isForReplaced(occurrence, claim.path, rank)) continue;
      const target = this.#resolve(occurrence, claim.path);
      if (target) this.#applyClaim(occurrence, target, claim, rank);
    }
    if (referenceToString(record.symbolData?.symbolID)) applyUniformScale(occurrence, record);
    const { size, type, derivedSymbolData = [] } = record;
    const baseSize = base?.properties.size;
    if (baseSize && size) resizeChildrenForInstance(occurrence, scaled(baseSize, uniformScaleOf(record)), size);
    if (type === 'INSTANCE' && size) {
      occurrence.properties = { ...occurrence.properties, size };
      occurrence.derivedSize = size;
    }
    if (isDangling || !this.#options.derivedBounds) return;
    for (const derived of derivedSymbolData) {
      const path = pathOf(derived.guidPath);
      const target = path.length ? this.#resolve(occurrence, path) : undefined;
      if (!target || target === occurrence) continue;
      const hasOtherWords = (this.#choices.get(target)?.boundFields.get('textData') ?? rank) < rank;
      applyDerivedSymbolData(target, derived, hasOtherWords);
    }
  }

  /** Whether a path leads into an instance for which somebody further outside has chosen a component. */
  #isForReplaced(start: Occurrence, path: readonly string[], rank: number): boolean {
    let each = start;
    for (const segment of pathBelow(start, path).slice(0, -1)) {
      const [next] = findBelow(each, segment);
      if (!next) return false;
      if ((this.#choices.get(next)?.swapRank ?? rank) < rank) return true;
      each = next;
    }
    return false;
  }

  #applyClaim(occurrence: Occurrence, target: Occurrence, { path, fields }: FieldOverride, rank: number): void {
    const bound: ReadonlyMap<string, number> | undefined = this.#choices.get(target)?.boundFields;
    // What an instance further outside chose counts more than what this one says.
    const free = Object.entries(fields).filter(([field]) => (bound?.get(field) ?? rank) >= rank);
    if (!free.length) return;
    const properties: NodeChange = Object.fromEntries(free);
    target.variableBindingScales = { ...target.variableBindingScales, ...readOverrideBindingScales(properties) };
    const characters = properties.textData?.characters;
    if (characters !== undefined && characters !== target.properties.textData?.characters) delete target.derivedSize;
    const before = dropStaleOutline(dropStaleDerivedText(target.properties, properties), properties);
    target.properties = {
      ...before,
      ...properties,
      ...mergeConsumptionMaps(before, properties),
      ...withCharacters(before, properties),
      ...(isBeforeScaling(target, properties) && { size: before.size }),
    };
    if (properties.name !== undefined) target.hasOwnName = true;
    occurrence.propertyClaims.push({ declaredBy: occurrence.sourceId, path, properties });
  }

  #resolve(occurrence: Occurrence, path: readonly string[]): Occurrence | undefined {
    const target = followPath(occurrence, path);
    if (isFound(target)) return target;
    if (target.count === 0 && this.#wasSwappedOut(occurrence, path)) return undefined;
    const { sourceId, mainComponentId } = occurrence;
    const diagnostic = diagnosticOf(sourceId, mainComponentId, path, target);
    if (!this.#options.onUnresolvedProperty) throw new InstancePathError(diagnostic, target);
    this.#options.onUnresolvedProperty(diagnostic);
    return undefined;
  }

  /** Whether a path was meant for a component, or a frame, that something else has taken the place of. */
  #wasSwappedOut(start: Occurrence, path: readonly string[]): boolean {
    const rest = pathBelow(start, path);
    const replaced = [...(this.#choices.get(start)?.replaced ?? [])];
    if (replaced.some((componentId) => startsIn(this.#index, componentId, rest))) return true;
    const next = rest.length ? findBelow(start, rest[0]) : [];
    if (next.length) return next.length === 1 && this.#wasSwappedOut(next[0], rest.slice(1));
    return rest.length > 0 && this.#wasInFrame(start, rest);
  }

  /** Whether a path starts in a slot that was filled, or in a frame in whose place an instance was chosen. */
  #wasInFrame({ children }: Occurrence, path: readonly string[]): boolean {
    return children.some((child) => {
      const showsOther = child.slotContentId !== undefined || this.#choices.get(child)?.replaced?.has(child.sourceId);
      if (showsOther) return startsIn(this.#index, child.sourceId, path);
      return child.mainComponentId === null && this.#wasInFrame(child, path);
    });
  }
}

/** Other programs say what size a scaled instance would have otherwise, beside a level that the studio doesn't write. It stays as large as it is. */
function isBeforeScaling({ properties }: Occurrence, claimed: NodeChange): boolean {
  return 'overrideLevel' in claimed && uniformScaleOf(properties) !== 1;
}

/** Who says only how the characters look leaves them as they are. */
function withCharacters(before: NodeChange, { textData }: NodeChange): NodeChange {
  return textData && textData.characters === undefined ? { textData: { ...before.textData, ...textData } } : {};
}
