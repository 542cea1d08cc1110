/*
 * Rewrites the references of a single node through a set of id maps, for planning a transfer as
 * well as for joining its results with what a document has. The fields are cloned first, then
 * those that can refer to something are replaced, and the source metadata is adjusted to what
 * really changed. How strict it is depends on the maps: a property without a type is an error, but
 * maps that answer for every id leave unknown ones as they are.
 */
import { isDeepEqual } from '#basics';
import { boundFieldOf } from '../components/bindingNames';
import type { ComponentPropertyDefinition } from '../components/ComponentProperty';
import type { InstanceOverrides } from '../components/InstanceOverrides';
import type { FieldWith } from '../fields/nodeFields';
import { getComponentBehaviour, remapBehaviourIds } from '../metadata/behaviours';
import { encodeEngineMetadata, isEngineMetadataEntry } from '../metadata/engineMetadata';
import { NodeMetadataKeys } from '../metadata/nodeMetadataKeys';
import { type CopiedNodeFields, cloneNodeFields } from '../nodes/cloneNodeFields';
import type { DesignNode } from '../nodes/DesignNode';
import { createSourceMetadata, type SourceMetadata } from '../nodes/SourceMetadata';
import type { Paint } from '../paints/Paint';
import { remapTextRunReferences } from '../variables/textRunReferences';
import { mapReference, type TransferMaps } from './TransferMaps';

/** A copy of the node's fields that refers to what its references become. */
export function remapNodeForTransfer(node: DesignNode, maps: TransferMaps): CopiedNodeFields {
  const fields = cloneNodeFields(node, null);
  const nodeId = (id: string) => mapReference(maps, 'node', id);
  const variableId = (id: string) => mapReference(maps, 'variable', id);
  const propertyId = (id: string) => mapReference(maps, 'property', id);
  // No style stays null; an empty id becomes null, too.
  const styleId = (id: string | null) => (id ? mapReference(maps, 'style', id) : null);
  /** For what may also lead to something that wasn't taken along. */
  const nodeIfTaken = (id: string) => maps.node.get(id) ?? id;
  // Keeps an id that has no entry, instead of asking `mapReference` for it.
  const propertyIfTaken = (id: string) => maps.property.get(id) ?? id;
  const paint = <Kind extends Paint>(each: Kind): Kind =>
    each.sourceNodeId ? { ...each, sourceNodeId: nodeIfTaken(each.sourceNodeId) } : each;

  // Read once from the clone; the entry in `pluginData` that holds it is encoded anew below, with
  // the new property ids.
  const behaviour = getComponentBehaviour(fields);
  // The type asks for every field marked as referring, so a newly marked one doesn't compile until
  // it is handled here.
  const remapped: Pick<CopiedNodeFields, FieldWith<'refers', true>> = {
    componentId: fields.componentId && nodeId(fields.componentId),
    instanceOverrides: remapOverrides(fields.instanceOverrides, nodeId, variableId),
    boundVariables: mapEntries(fields.boundVariables, (field, id) => [field, variableId(id)]),
    variableModes: mapEntries(fields.variableModes, (collectionId, modeId) => [
      mapReference(maps, 'collection', collectionId),
      mapReference(maps, 'mode', modeId),
    ]),
    fillStyleId: styleId(fields.fillStyleId),
    strokeStyleId: styleId(fields.strokeStyleId),
    textStyleId: styleId(fields.textStyleId),
    effectStyleId: styleId(fields.effectStyleId),
    gridStyleId: styleId(fields.gridStyleId),
    styleRuns: remapTextRunReferences(fields.styleRuns, {
      variable: variableId,
      style: (id) => mapReference(maps, 'style', id),
      node: nodeIfTaken,
    }),
    fills: fields.fills.map(paint),
    strokes: fields.strokes.map(paint),
    componentPropertyDefinitions: fields.componentPropertyDefinitions.map(
      (definition): ComponentPropertyDefinition => ({
        ...definition,
        id: propertyId(definition.id),
        defaultValue: propertyValue(definition.type, definition.defaultValue, nodeId),
        ...(definition.preferredValues && { preferredValues: definition.preferredValues.map(nodeIfTaken) }),
      }),
    ),
    componentPropertyReferences: fields.componentPropertyReferences.map((reference) => ({
      ...reference,
      propertyId: propertyId(reference.propertyId),
    })),
    componentPropertyAssignments: mapEntries(fields.componentPropertyAssignments, (id, value) => {
      // The value alone doesn't show whether it is a component id or plain text. Guessing could
      // leave a swap pointing at a component of the other document, hence the error.
      const type = maps.propertyTypes.get(id);
      if (!type) throw new Error(`Missing property transfer type: ${id}`);
      return [propertyId(id), propertyValue(type, value, nodeId)];
    }),
    variantPropSpecs: fields.variantPropSpecs.map((spec) => ({ ...spec, propDefId: propertyIfTaken(spec.propDefId) })),
    pluginData: fields.pluginData.map((entry) =>
      behaviour && isEngineMetadataEntry(entry, NodeMetadataKeys.behaviour)
        ? encodeEngineMetadata(NodeMetadataKeys.behaviour, remapBehaviourIds(behaviour, propertyIfTaken))
        : entry,
    ),
  };
  // `source` comes last to replace the cloned one. It is worked out from the original node, whose
  // old values are needed for the comparison.
  return { ...fields, ...remapped, source: sourceElsewhere(node, remapped) };
}

/** What the node's record in its file still says in another one. There its references lead to something else, as do the ways to the layers of an instance. */
function sourceElsewhere({ source, ...node }: DesignNode, remapped: Partial<CopiedNodeFields>): SourceMetadata {
  // Compared by content, since remapped fields are new objects even where they say the same. With
  // `editedFields` ['name'] and `fillStyleId` going from 'S1' to 'S2', the result is ['name',
  // 'fillStyleId'].
  const changed = Object.entries(remapped).filter(([field, value]) => !isDeepEqual(value, Reflect.get(node, field)));
  const editedFields = [...new Set([...source.editedFields, ...changed.map(([field]) => field)])];
  // Both start out as in new metadata, whether or not a field changed.
  const { symbolOverrides, derivedSymbolData } = createSourceMetadata().fig;
  return {
    ...source,
    editedFields,
    fig: { ...source.fig, symbolOverrides, derivedSymbolData },
  };
}

/** Swaps choose a component; all other values say something themselves. */
function propertyValue(
  type: ComponentPropertyDefinition['type'],
  value: string,
  nodeId: (id: string) => string,
): string {
  // An 'INSTANCE_SWAP' of 'c1' becomes the new id of c1, while a 'TEXT' of 'c1' stays 'c1'. An
  // empty swap stays empty.
  return type === 'INSTANCE_SWAP' && value ? nodeId(value) : value;
}

function remapOverrides(
  { self, descendants }: InstanceOverrides,
  nodeId: (id: string) => string,
  variableId: (id: string) => string,
): InstanceOverrides {
  const remapFields = (fields: ReadonlyMap<string, unknown>) =>
    new Map(
      [...fields].map(([field, value]) => {
        // Values that lead nowhere are passed on as they are, under the same field name.
        const reference = overrideReference(field, value);
        if (!reference) return [field, value];
        return [field, reference.kind === 'node' ? nodeId(reference.id) : variableId(reference.id)];
      }),
    );
  const remapped = new Map<string, ReadonlyMap<string, unknown>>();
  for (const [id, fields] of descendants) {
    const target = nodeId(id);
    // Two layers that map to the same one would otherwise overwrite each other, and the overrides
    // of the first would be lost silently.
    if (remapped.has(target)) throw new Error(`Duplicate remapped override target ${target}`);
    remapped.set(target, remapFields(fields));
  }
  return { self: remapFields(self), descendants: remapped };
}

/** What a stored override leads to. Most only say that there is one. */
export function overrideReference(field: string, value: unknown): { kind: 'node' | 'variable'; id: string } | null {
  // Overrides hold values of any type, so all but non-empty strings are ruled out before the field
  // decides. `nodeReferences` asks here, too, which keeps the ids it finds in line with those that
  // get remapped.
  if (typeof value !== 'string' || !value) return null;
  if (field === 'componentId' || field === 'sourceComponentId') return { kind: 'node', id: value };
  return boundFieldOf(field) ? { kind: 'variable', id: value } : null;
}

function mapEntries(
  record: Readonly<Record<string, string>>,
  map: (key: string, value: string) => [key: string, value: string],
): Record<string, string> {
  // If two keys map to the same one, the later entry wins.
  return Object.fromEntries(Object.entries(record).map(([key, value]) => map(key, value)));
}
