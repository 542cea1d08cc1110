/*
 * Turns references by asset key into references by GUID, in a record and in all that `visitRecord`
 * reaches from it. For each of these it first completes the component properties, then passes the
 * references of variables, paints, modes and styles to one callback, which writes the GUID or
 * reports the key that `resolve` couldn't place. `completeProperties` also works alone: it returns
 * new lists and leaves its argument as it was.
 */
import { parseGuid } from '../identifiers/figGuid';
import { mergedConsumptionEntries } from '../reading/variableBindings';
import { visitVariableAliases } from '../reading/variableExpressions';
import type * as Fig from '../schema/FigRecords';
import type { ResourceReference, ResourceResolver } from './createResourceResolver';
import { visitRecord } from './visitRecord';

/** Something in a record that names, by its key, what the file doesn't have. */
export interface BindingDiagnostic {
  readonly sourceId: string;
  readonly field: string;
  readonly key: string;
  /** To the layer inside an instance that it is said about. */
  readonly path: readonly string[];
}

export const STYLE_FIELDS = [
  'styleIdForFill',
  'styleIdForStrokeFill',
  'styleIdForText',
  'styleIdForEffect',
  'styleIdForGrid',
] as const;

/** Gives references by key the GUID of what they mean, in place. */
export function resolveAssetReferences(
  record: Fig.NodeChange,
  sourceId: string,
  resolve: ResourceResolver,
  report: (diagnostic: BindingDiagnostic) => void,
): void {
  visitRecord(record, (each, path) => {
    Object.assign(each, completeProperties(each));
    visitReferences(each, (reference, field) => {
      const key = reference.assetRef?.key;
      // A GUID that is already there counts more than the key and stays. Without either there is
      // nothing to look up and nothing to report.
      if (reference.guid || key === undefined) return;
      const id = resolve(reference);
      if (id === undefined) report({ sourceId, field, key, path });
      else reference.guid = parseGuid(id);
    });
  });
}

function visitReferences(record: Fig.NodeChange, visit: (reference: ResourceReference, field: string) => void): void {
  for (const { variableData, variableField = 'unknown' } of mergedConsumptionEntries(record))
    if (variableData) visitVariableAliases(variableData, (alias) => visit(alias, variableField));
  for (const field of ['fillPaints', 'strokePaints'] as const)
    for (const { colorVar } of record[field] ?? []) if (colorVar?.value?.alias) visit(colorVar.value.alias, field);
  for (const { variableSetID } of record.variableModeBySetMap?.entries ?? [])
    if (variableSetID) visit(variableSetID, 'variableModeBySetMap');
  for (const field of STYLE_FIELDS) {
    const reference = record[field];
    if (reference) visit(reference, field);
  }
}

/** What properties do, of which newer files say some in the way of variables. */
export function completeProperties({
  componentPropDefs,
  componentPropRefs = [],
  parameterConsumptionMap,
}: Fig.NodeChange): Pick<Fig.NodeChange, 'componentPropDefs' | 'componentPropRefs'> {
  // A copy, since the `splice` below would otherwise change the list of the caller's record.
  const references = [...componentPropRefs];
  for (const { variableField, variableData } of parameterConsumptionMap?.entries ?? []) {
    const defID = variableData?.dataType === 'PROP_REF' ? variableData.value?.propRefValue?.defId : undefined;
    // Looked up rather than cast, so that fields which no property reference can have are passed
    // over.
    const componentPropNodeField = referenceFields.find((field) => field === variableField);
    if (!defID || !componentPropNodeField) continue;
    const place = references.findIndex((reference) => reference.componentPropNodeField === componentPropNodeField);
    // Each field keeps one reference, and the newer way of saying it wins. With a match at 1, the
    // entry at 1 is replaced; without one (-1) the index is the length, where there is nothing to
    // remove, so it is added at the end.
    references.splice(place < 0 ? references.length : place, 1, { defID, componentPropNodeField });
  }
  // What is absent is left out instead of set to undefined, so that `Object.assign` gives the
  // record no keys without a value.
  return {
    ...(componentPropDefs && { componentPropDefs: componentPropDefs.map(withInitialValue) }),
    ...(references.length > 0 && { componentPropRefs: references }),
  };
}

function withInitialValue(definition: Fig.ComponentPropDef): Fig.ComponentPropDef {
  const value = definition.varValue?.value;
  // An initial value that the definition already has isn't touched, even if the variable says
  // something else.
  return definition.initialValue || !value ? definition : { ...definition, initialValue: initialValueOf(value) };
}

const referenceFields = ['VISIBLE', 'TEXT_DATA', 'OVERRIDDEN_SYMBOL_ID', 'SLOT_CONTENT_ID'] as const;

function initialValueOf(value: Fig.VariableAnyValue): Fig.ComponentPropValue {
  const { symbolIdValue, boolValue, textValue, textDataValue } = value;
  if (symbolIdValue?.guid) return { guidValue: symbolIdValue.guid };
  // `textDataValue` goes before plain text. Only undefined counts as missing, so an empty text is
  // kept as an object with empty `characters`, and a `boolValue` of false is kept too.
  const text = textDataValue ?? (textValue === undefined ? undefined : { characters: textValue });
  return { ...(boolValue !== undefined && { boolValue }), ...(text && { textValue: text }) };
}
