/*
 * Gathers the ids of the styles, components and slot contents that a record refers to, for itself
 * and for its overrides at any depth. The record is first flattened into one list with its
 * overrides; each of the three results is then collected over that list, and what has no id is
 * dropped at the end. The record isn't changed, and an id that is named twice stands in its list
 * twice.
 */
import { referenceToString } from '../identifiers/figGuid';
import type { ComponentPropDef, NodeChange } from '../schema/FigRecords';
import type { ResourceResolver } from './createResourceResolver';
import { STYLE_FIELDS } from './resolveAssetReferences';

/** What a whole record needs besides the layers below it, by ids. */
export interface RecordReferences {
  readonly styles: readonly string[];
  readonly components: readonly string[];
  readonly slotContents: readonly string[];
}

export function collectReferences(record: NodeChange, resolve: ResourceResolver): RecordReferences {
  const records = withOverrides(record);
  // The helpers hand back undefined wherever a field is empty or `resolve` finds nothing, so these
  // gaps go in one place.
  const present = (ids: readonly (string | undefined)[]) => ids.filter((id) => id !== undefined);
  return {
    styles: present(records.flatMap((each) => stylesOf(each, resolve))),
    components: present(records.flatMap((each) => componentsOf(each, resolve))),
    slotContents: present(
      records.flatMap(({ componentPropAssignments = [] }) =>
        componentPropAssignments.map(({ varValue }) => referenceToString(varValue?.value?.slotContentIdValue?.guid)),
      ),
    ),
  };
}

/**
 * An override can have a `symbolData` with overrides of its own, so this goes down until there are
 * none. The record itself comes first.
 */
function withOverrides(record: NodeChange): readonly NodeChange[] {
  return [record, ...(record.symbolData?.symbolOverrides ?? []).flatMap(withOverrides)];
}

function stylesOf(record: NodeChange, resolve: ResourceResolver): readonly (string | undefined)[] {
  // Some characters can have other styles than the rest of their text, so each row of the style
  // table is read like the record.
  return [record, ...(record.textData?.styleOverrideTable ?? [])].flatMap((each) => [
    ...STYLE_FIELDS.map((field) => resolve(each[field])),
    ...oldStyleFields.map((field) => referenceToString(each[field])),
  ]);
}

/**
 * Records that haven't gone through `renameOldFields` still name their styles under these, by a
 * guid that needs no `resolve`.
 */
const oldStyleFields = [
  ...(['inheritFillStyleID', 'inheritFillStyleIDForStroke', 'inheritTextStyleID'] as const),
  ...(['inheritEffectStyleID', 'inheritGridStyleID'] as const),
];

function componentsOf(record: NodeChange, resolve: ResourceResolver): readonly (string | undefined)[] {
  const { symbolData, overriddenSymbolID, componentPropDefs = [], componentPropAssignments = [] } = record;
  return [
    referenceToString(symbolData?.symbolID),
    referenceToString(overriddenSymbolID),
    ...componentPropDefs.flatMap((definition) => swapTargetsOf(definition, resolve)),
    ...componentPropAssignments.flatMap(({ value, varValue }) => [
      referenceToString(value?.guidValue),
      referenceToString(varValue?.value?.symbolIdValue?.guid),
    ]),
  ];
}

/** What a property offers may lie in a library that nobody has put into the file. */
function swapTargetsOf(
  { type, initialValue, varValue, preferredValues }: ComponentPropDef,
  resolve: ResourceResolver,
): readonly (string | undefined)[] {
  // Definitions of other types add nothing, whatever their values hold.
  if (type !== 'INSTANCE_SWAP' && type !== 'SLOT') return [];
  return [
    referenceToString(initialValue?.guidValue),
    referenceToString(varValue?.value?.symbolIdValue?.guid),
    ...(preferredValues?.instanceSwapValues ?? []).map(({ key }) => (key ? resolve({ assetRef: { key } }) : undefined)),
  ];
}
