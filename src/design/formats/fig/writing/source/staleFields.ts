import { type DesignNode, geometryBounds, keepsOutlines, type NodeField, type SceneGraph } from '#design/scene';
import { drawnParts, type PartName, type RecordField } from '../../fields/FigFieldRow';
import { figFieldRows } from '../../fields/figFields';
import { type FigGuid, guidToString } from '../../identifiers/figGuid';
import { isDrawnInParts } from '../../reading/drawnParts';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { stretchesInParent } from '../layout/stretchesInParent';
import { changedFields, recordOf } from './layerInFile';

/** What of a layer's old record no longer holds in the file that is written, worked out once in each save. */
export function staleOf(context: FigWriteContext, node: DesignNode): ReadonlySet<string> {
  const { graph, remembered } = context;
  const known = remembered.staleFields.get(node);
  if (known) return known;
  const stale = new Set([...staleFields(graph, node), ...renamedFields(context, node)]);
  if (isFromOtherSet(graph, node)) stale.add('variantPropSpecs');
  remembered.staleFields.set(node, stale);
  return stale;
}

/** Whether a variant names properties that its set doesn't have, since it came from another one. */
function isFromOtherSet(graph: SceneGraph, node: DesignNode): boolean {
  const set = node.variantPropSpecs.length ? graph.parentOf(node) : undefined;
  if (set?.type !== 'COMPONENT_SET') return false;
  const ids = new Set(set.componentPropertyDefinitions.map(({ id }) => id));
  return node.variantPropSpecs.some(({ propDefId }) => !ids.has(propDefId));
}

/** What names a variable or property that is called otherwise in this file than in the one that it came from. */
function renamedFields({ varIdToGuid, propertyIdToGuid }: FigWriteContext, node: DesignNode): readonly RecordField[] {
  const isRenamed = (guids: ReadonlyMap<string, FigGuid>) => (id: string) => {
    const guid = guids.get(id);
    return guid !== undefined && guidToString(guid) !== id;
  };
  const { componentPropertyReferences, componentPropertyAssignments, variantPropSpecs, boundVariables } = node;
  const properties = [
    ...componentPropertyReferences.map(({ propertyId }) => propertyId),
    ...variantPropSpecs.map(({ propDefId }) => propDefId),
    ...Object.keys(componentPropertyAssignments),
  ];
  return [
    ...(Object.values(boundVariables).some(isRenamed(varIdToGuid)) ? consumptionMaps : []),
    ...(properties.some(isRenamed(propertyIdToGuid)) ? ([...consumptionMaps, ...propertyLists] as const) : []),
  ];
}

const consumptionMaps = ['variableConsumptionMap', 'parameterConsumptionMap'] as const;
const propertyLists = ['componentPropRefs', 'componentPropAssignments', 'variantPropSpecs'] as const;

/**
 * What of a layer's old record no longer holds, by the record's fields: all that speaks of what the layer has otherwise by now. The rest goes back to
 * the file as it was, with all that the studio doesn't model.
 */
export function staleFields(graph: SceneGraph, node: DesignNode): ReadonlySet<string> {
  const changed = changedFields(graph, node);
  const stale = new Set<string>(saidAnew);
  for (const field of changed) for (const name of recordFieldsOf(field)) stale.add(name);
  // Reading can't tell whether what the file's own program has drawn still holds. It does while nothing has changed that it follows from.
  const hasChanged = (fields: ReadonlySet<string>) => [...changed].some((field) => fields.has(field));
  if (!keepsOutlines(node) && hasChanged(shapeFields)) for (const name of outlines) stale.add(name);
  if (node.type === 'TEXT' && hasChanged(letterFields)) stale.add('derivedTextData');
  addCompanions(stale);
  const record = recordOf(node.source.fig);
  if (record.componentPropAssignments?.some(isForSlot)) stale.add('componentPropAssignments');
  // Once a note or the like was edited, it is the outline that its file had drawn of it.
  if (isDrawnInParts(record) && drawnParts.some((name) => stale.has(name)))
    for (const name of ['type', 'fillGeometry']) stale.add(name);
  if (stretchesInParent(graph, node)) stale.add('stackChildAlignSelf');
  return stale;
}

/** What lies in a slot is written anew, and can get another name. */
function isForSlot({ varValue }: Fig.ComponentPropAssignment): boolean {
  return varValue?.value?.slotContentIdValue !== undefined;
}

/** Worked out with every save, from what the record had where there was something. */
const saidAnew: readonly RecordField[] = [
  'pageType',
  'symbolData',
  'size',
  'transform',
  'pluginData',
  'componentPropDefs',
];

const outlines = ['fillGeometry', 'strokeGeometry'] as const;

function fieldsOfParts(parts: readonly PartName[], ...others: readonly NodeField[]): ReadonlySet<string> {
  const ofParts = figFieldRows.filter(([, { part }]) => part !== null && parts.includes(part));
  return new Set([...ofParts.map(([field]) => field), ...others]);
}

const shapeFields = fieldsOfParts(['corners', 'shape', 'strokes', 'geometry'], 'type', 'width', 'height');
const letterFields = fieldsOfParts(['text', 'textPath'], 'width', 'height');

/** Whether a box, star or the like in an instance has another shape than its file has worked out. Its component has the record that would tell. */
export function hasOtherOutline(node: DesignNode): boolean {
  if (keepsOutlines(node)) return false;
  const { type, width, height, fillGeometry, source } = node;
  const bounds = type === 'STAR' || type === 'POLYGON' ? null : geometryBounds(fillGeometry);
  const isResized = bounds && (Math.abs(bounds.width - width) > 0.001 || Math.abs(bounds.height - height) > 0.001);
  return isResized || source.editedFields.some((field) => shapeFields.has(field));
}

/** The fields of a record that speak of a layer's. */
export function recordFieldsOf(field: string): readonly RecordField[] {
  return fieldsByName.get(field) ?? [];
}

const fieldsByName: ReadonlyMap<string, readonly RecordField[]> = new Map(
  figFieldRows.map(([field, { from }]) => [field, from]),
);

const sizings: readonly RecordField[] = ['stackPrimarySizing', 'stackCounterSizing'];

export function addCompanions(stale: Set<string>): void {
  for (const [name, others] of companions) if (stale.has(name)) for (const each of others) stale.add(each);
}

/** What is never read, because it repeats another field or means something only beside it. It stays or goes with that. */
const companions: readonly (readonly [RecordField, readonly RecordField[]])[] = [
  // Where older files have no list of its values, the name of a variant says them.
  ['name', ['variantPropSpecs']],
  // A variable can give the style of a font.
  ['fontName', ['fontVersion', 'semanticWeight', 'semanticItalic', ...consumptionMaps]],
  ['letterSpacing', ['textTracking']],
  ['derivedTextData', ['textUserLayoutVersion', 'textExplicitLayoutVersion']],
  // Its paths can have fills of their own, which stand there.
  ['vectorData', ['fillGeometry']],
  ['stackMode', ['gridRows', 'gridColumns', 'gridColumnsSizing', 'gridRowsSizing', ...sizings]],
  // A size that the parent gives counts as the layer's own in files.
  ['stackChildPrimaryGrow', sizings],
  ['stackChildAlignSelf', sizings],
  ['stackPositioning', sizings],
];

const canBeStale = new Set<string>([
  ...figFieldRows.flatMap(([, { from }]) => from),
  ...companions.flatMap(([, all]) => all),
]);

/** Whether a field of a record says something of a layer that can become stale. */
export function canBecomeStale(name: string): boolean {
  return canBeStale.has(name);
}
