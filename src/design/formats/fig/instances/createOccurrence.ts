import { guidToString, parseGuid, referenceToString } from '../identifiers/figGuid';
import { resolveImportedNodeType } from '../reading/nodeTypes';
import { mergeConsumptionMaps, readOverrideBindingScales } from '../reading/variableBindings';
import { parentIdOf, type SourceIndex } from '../records/SourceIndex';
import type { ComponentPropAssignment, NodeChange } from '../schema/FigRecords';
import type { ShownComponent } from './chooseComponent';
import type { Occurrence, PropertyClaim } from './Occurrence';
import type { OverrideClaims } from './OverrideClaims';
import type { OverrideOwner } from './OverrideEntry';
import type { AppliedReference, PropertyField } from './propertyReferences';
import { mainComponentOf } from './recordPaths';
import { uniformScaleOf } from './scaleOccurrences';
import { withoutRepeated } from './withoutRepeated';

/** What lies in a layer. */
export interface Body {
  readonly children: readonly Occurrence[];
  /** The component as this instance shows it. */
  readonly base?: Occurrence;
  readonly isDangling?: boolean;
}

interface OccurrenceRequest {
  readonly source: NodeChange;
  readonly record: NodeChange;
  readonly applied: readonly AppliedReference[];
  readonly shown: ShownComponent;
  readonly body: Body;
  readonly slotContentId: string | undefined;
  /** How deep the outermost instance lies that shows a copy of it; nothing for what has its record in its place. */
  readonly holderRank: number | undefined;
}

const noClaims: PropertyClaim[] = [];
const none: readonly never[] = [];

/** A layer as it shows, with what it takes from its component. `claims` hears what was chosen for it. */
export function createOccurrence(index: SourceIndex, claims: OverrideClaims, request: OccurrenceRequest): Occurrence {
  const { source, record, applied, shown, body, slotContentId, holderRank } = request;
  const { base } = body;
  const { current, replaced, swap } = shown;
  const sourceId = source.guid ? guidToString(source.guid) : '';
  const sourceComponentId = referenceToString(source.symbolData?.symbolID);
  const inheritsName = base !== undefined && index.sources.get(base.sourceId)?.type === 'INSTANCE';
  const scales = readOverrideBindingScales(record, current ? uniformScaleOf(record) : 1);
  const occurrence: Occurrence = {
    sourceId,
    sourceComponentId,
    sourceComponentOverrideKey: overrideKeyOf(index, sourceComponentId),
    mainComponentId: base ? (base.mainComponentId ?? base.sourceId) : null,
    mainComponentOverrideKey: base?.mainComponentOverrideKey ?? base?.overrideKey,
    // Only instances get some.
    propertyClaims: record.symbolData ? [...(base?.propertyClaims ?? none)] : noClaims,
    variableBindingScales: base ? { ...base.variableBindingScales, ...scales } : scales,
    hasOwnName: inheritsName && base.hasOwnName,
    record: holderRank === undefined ? source : undefined,
    choices: choicesOf(applied, swap, holderRank),
    overrideKey: referenceToString(source.overrideKey),
    properties: {
      ...propertiesOf(withoutReplaced(index, source, record, replaced), base, shown),
      ...(record.type === 'INSTANCE' && {
        componentPropAssignments: assignmentsOf(index, shown, holderRank),
      }),
    },
    children: body.children,
    defaultInstanceName: defaultInstanceName(index, source),
  };
  if (slotContentId !== undefined) occurrence.slotContentId = slotContentId;
  if (base?.layoutScale !== undefined) occurrence.layoutScale = base.layoutScale;
  const bound = applied.flatMap(({ field, entry: { origin, rank } }): [PropertyField, number][] =>
    origin === 'assignment' && rank !== undefined ? [[field, rank]] : [],
  );
  if (swap || bound.length || replaced.size)
    claims.note(occurrence, { swapRank: swap?.rank, boundFields: new Map(bound), replaced: base && replaced });
  if (base && replaced.size) {
    const name = base.defaultInstanceName ?? base.properties.name;
    if (!occurrence.hasOwnName && name !== undefined) occurrence.properties = { ...occurrence.properties, name };
  }
  return occurrence;
}

function overrideKeyOf(index: SourceIndex, id: string | undefined): string | undefined {
  return id === undefined ? undefined : referenceToString(index.sources.get(id)?.overrideKey);
}

/** Variants are called like their set. */
function defaultInstanceName(index: SourceIndex, source: NodeChange): string | undefined {
  const parent = source.type === 'INSTANCE' ? undefined : index.sources.get(parentIdOf(source) ?? '');
  return parent && resolveImportedNodeType(parent) === 'COMPONENT_SET' ? parent.name : source.name;
}

/** The record without the fields that an instance merely repeats from a component that was replaced since: they are no changes of its own. */
function withoutReplaced(
  index: SourceIndex,
  { symbolData }: NodeChange,
  record: NodeChange,
  replaced: ReadonlySet<string>,
): NodeChange {
  const declared = referenceToString(symbolData?.symbolID);
  if (!declared || !replaced.has(declared)) return record;
  const component = index.sources.get(mainComponentOf(index, declared));
  return component ? withoutRepeated(record, component) : record;
}

function propertiesOf(record: NodeChange, base: Occurrence | undefined, { current }: ShownComponent): NodeChange {
  if (!base && record.type !== 'INSTANCE') return record;
  const inherited = base ? inheritedProperties(base.properties) : {};
  return {
    ...inherited,
    ...record,
    ...(current && { symbolData: { ...record.symbolData, symbolID: parseGuid(current) } }),
    ...(base && mergeConsumptionMaps(inherited, record)),
  };
}

function assignmentsOf(
  index: SourceIndex,
  { groups }: ShownComponent,
  holderRank: number | undefined,
): ComponentPropAssignment[] {
  const own = groups.filter(({ rank }) => isChosenInPlace(rank, holderRank)).flatMap(({ assignments }) => assignments);
  return own.filter(({ varValue }) => {
    const slotContentId = referenceToString(varValue?.value?.slotContentIdValue?.guid);
    return slotContentId === undefined || index.sources.has(slotContentId);
  });
}

/** A copy leaves to its model in the component what that, or an instance around that, has chosen. */
function isChosenInPlace(rank: number, holderRank = rank): boolean {
  return rank <= holderRank;
}

/** What was chosen for a layer where it has its record. */
export function choicesOf(
  applied: readonly AppliedReference[],
  swap: OverrideOwner | undefined,
  holderRank: number | undefined,
): readonly PropertyField[] {
  if (!applied.length && !swap) return none;
  const assigned = applied.filter(
    ({ entry: { origin, rank = 0 } }) => origin === 'assignment' && isChosenInPlace(rank, holderRank),
  );
  const fields = assigned.map(({ field }) => field);
  return swap && isChosenInPlace(swap.rank, holderRank) ? [...fields, 'symbolData'] : fields;
}

/** What an instance takes from its component: it isn't published like that, and says itself how it stands in the auto layout around it. */
export function inheritedProperties(properties: NodeChange): NodeChange {
  const {
    componentKey: _componentKey,
    sourceLibraryKey: _sourceLibraryKey,
    publishID: _publishID,
    publishedVersion: _publishedVersion,
    sharedSymbolVersion: _sharedSymbolVersion,
    isSymbolPublishable: _isSymbolPublishable,
    variantPropSpecs: _variantPropSpecs,
    componentPropDefs: _componentPropDefs,
    overrideKey: _overrideKey,
    stackChildPrimaryGrow: _stackChildPrimaryGrow,
    stackChildAlignSelf: _stackChildAlignSelf,
    stackPositioning: _stackPositioning,
    ...rest
  } = properties;
  return rest;
}
