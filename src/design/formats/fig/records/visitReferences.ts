/*
 * Calls `visit` with the ids that a record refers to: its styles, its components, what its slots
 * hold, and then the same for its overrides, as deep as they go. It looks in much the same places
 * as `collectReferences`, but hands the ids over one by one in a single stream and doesn't say
 * which kind each is. The same id can come more than once, and the record isn't changed.
 */
import { referenceToString } from '../identifiers/figGuid';
import type { ComponentPropDef, NodeChange } from '../schema/FigRecords';
import type { ResourceResolver } from './createResourceResolver';
import { STYLE_FIELDS } from './resolveAssetReferences';

/**
 * Has to put up with undefined, which comes for empty fields and for keys that `resolve` can't
 * place.
 */
type Visit = (id: string | undefined) => void;

/** Shows the ids of all that a whole record needs besides the layers below it: styles, components and what lies in slots. */
export function visitReferences(record: NodeChange, resolve: ResourceResolver, visit: Visit): void {
  visitStyles(record, resolve, visit);
  visitComponents(record, resolve, visit);
  for (const { varValue } of record.componentPropAssignments ?? [])
    visit(referenceToString(varValue?.value?.slotContentIdValue?.guid));
  // An override is a record too and can have overrides itself, so all the steps above run again
  // for it.
  for (const override of record.symbolData?.symbolOverrides ?? []) visitReferences(override, resolve, visit);
}

function visitStyles(record: NodeChange, resolve: ResourceResolver, visit: Visit): void {
  // Empty fields don't reach `resolve` at all. Only today's names are read, those to which
  // `renameOldFields` moves the old ones.
  for (const field of STYLE_FIELDS) if (record[field]) visit(resolve(record[field]));
  for (const style of record.textData?.styleOverrideTable ?? []) visitStyles(style, resolve, visit);
}

function visitComponents(record: NodeChange, resolve: ResourceResolver, visit: Visit): void {
  const { symbolData, overriddenSymbolID, componentPropDefs = [], componentPropAssignments = [] } = record;
  visit(referenceToString(symbolData?.symbolID));
  visit(referenceToString(overriddenSymbolID));
  for (const definition of componentPropDefs) visitSwapTargets(definition, resolve, visit);
  for (const { value, varValue } of componentPropAssignments) {
    // An assigned component can stand in either of two places, so both are shown, even if they
    // name the same one.
    visit(referenceToString(value?.guidValue));
    visit(referenceToString(varValue?.value?.symbolIdValue?.guid));
  }
}

/** What a property offers may lie in a library that nobody has put into the file. */
function visitSwapTargets(definition: ComponentPropDef, resolve: ResourceResolver, visit: Visit): void {
  const { type, initialValue, varValue, preferredValues } = definition;
  // For other types the values aren't looked at, so a guid in them is not shown.
  if (type !== 'INSTANCE_SWAP' && type !== 'SLOT') return;
  visit(referenceToString(initialValue?.guidValue));
  visit(referenceToString(varValue?.value?.symbolIdValue?.guid));
  for (const { key } of preferredValues?.instanceSwapValues ?? []) if (key) visit(resolve({ assetRef: { key } }));
}
