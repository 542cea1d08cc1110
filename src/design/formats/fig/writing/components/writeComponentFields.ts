import { isDeepEqual } from '#basics';
import {
  type ComponentPropertyDefinition,
  type ComponentPropertyReference,
  type DesignNode,
  isStandIn,
  layersBelow,
} from '#design/scene';
import { convertComponentPropertyDefinitions } from '../../components/readComponentProperties';
import { guidToString } from '../../identifiers/figGuid';
import { definedFields, pickFields } from '../../records/recordFields';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { mainComponentOf } from '../identity/instanceAddresses';
import { parseFigGuidId, propertyGuidForWrite } from '../identity/nodeGuids';
import { encodeKeptRawValue } from '../source/encodeKeptRawValue';
import { inFileNames } from '../source/layerInFile';
import { writeAssignments } from './writeAssignments';
import type { WriteTree } from './writeSlotContent';
import { propertyDefinitionToFig } from './writtenPropertyValues';

/** What a node is as a component, a variant or an instance, but for what the instance changes. */
export function writeComponentFields(context: FigWriteContext, node: DesignNode, writeTree: WriteTree): Fig.NodeChange {
  const guidOf = (id: string) => propertyGuidForWrite(context, id);
  const lists: Fig.NodeChange = {
    componentPropDefs: withoutInherited(context, node, writePropertyDefinitions(context, node)),
    componentPropRefs: node.componentPropertyReferences
      .filter(({ field }) => field !== 'SLOT_CONTENT')
      .map(({ propertyId, field }) => ({
        defID: guidOf(propertyId),
        componentPropNodeField: referenceFields[field].nodeField,
      })),
    componentPropAssignments: writeAssignments(context, node, writeTree),
    variantPropSpecs: variantSpecs(context, node).map(({ propDefId, value }) => ({
      propDefId: guidOf(propDefId),
      value,
    })),
  };
  return {
    ...writePublication(node),
    ...(isStandIn(context.graph, node) && { isSoftDeleted: true }),
    ...Object.fromEntries(Object.entries(lists).filter(([, list]) => list.length)),
  };
}

/** Each as its record had it, unless it is another one now. What files say of properties beyond what the studio knows stays in any case. */
function writePropertyDefinitions(context: FigWriteContext, node: DesignNode): Fig.ComponentPropDef[] {
  const { componentPropDefs = [] } = encodeKeptRawValue(
    context,
    pickFields(node.source.fig.rawNodeFields as Fig.NodeChange, ['componentPropDefs']), // kept as it was read
  );
  const before = new Map(componentPropDefs.map((each) => [each.id && guidToString(each.id), each]));
  const named = inFileNames(context.graph, node).componentPropertyDefinitions;
  return node.componentPropertyDefinitions.map((definition, k) => {
    const known = before.get(definition.id);
    const defaultValue = shownDefault(context, node, definition);
    const [read] = known ? convertComponentPropertyDefinitions({ componentPropDefs: [known] }) : [];
    const id = propertyGuidForWrite(context, definition.id);
    const isSame = isDeepEqual(read, named[k]) && defaultValue === definition.defaultValue;
    if (known && isSame && isDeepEqual(known.id, id)) return known;
    return { ...unknownParts(known), ...propertyDefinitionToFig(context, id, { ...definition, defaultValue }) };
  });
}

/** Variants leave to their set what it says of a property, too: hundreds of components that one could swap in would stand in each of them. */
function withoutInherited(
  context: FigWriteContext,
  node: DesignNode,
  definitions: readonly Fig.ComponentPropDef[],
): Fig.ComponentPropDef[] {
  const set = definitions.some(({ parentPropDefId }) => parentPropDefId) && context.graph.parentOf(node);
  const ofSet = set ? writePropertyDefinitions(context, set) : [];
  return definitions.map((definition) => {
    const { parentPropDefId } = definition;
    const parent = parentPropDefId && ofSet.find(({ id }) => isDeepEqual(id, parentPropDefId));
    if (!parent) return definition;
    const own = Object.entries(definition).filter(
      ([field, value]) => !isDeepEqual(value, parent[field as keyof Fig.ComponentPropDef]),
    );
    return Object.fromEntries(own);
  });
}

function unknownParts({
  initialValue: _initialValue,
  varValue: _varValue,
  preferredValues: _preferredValues,
  description: _description,
  slotPropConfig: _slotPropConfig,
  ...parts
}: Fig.ComponentPropDef = {}): Fig.ComponentPropDef {
  return parts;
}

/** What a variant stands for, by the properties of its set. Its name says it, too, but not where commas and equals signs are parts of names. */
function variantSpecs({ graph }: FigWriteContext, node: DesignNode): DesignNode['variantPropSpecs'] {
  const set = node.type === 'COMPONENT' ? graph.parentOf(node) : undefined;
  if (set?.type !== 'COMPONENT_SET') return node.variantPropSpecs;
  const specs = set.componentPropertyDefinitions.flatMap(({ id, name, type }) => {
    const value = type === 'VARIANT' ? node.componentPropertyValues[name] : undefined;
    return value === undefined ? [] : [{ propDefId: id, value }];
  });
  // In the order of its file, as far as that has them.
  const inFile = node.variantPropSpecs.map(({ propDefId }) => propDefId);
  const placeOf = ({ propDefId }: (typeof specs)[number]) =>
    inFile.includes(propDefId) ? inFile.indexOf(propDefId) : inFile.length;
  return specs.sort((a, b) => placeOf(a) - placeOf(b));
}

/** In files the layers of a component follow its defaults. Here they can have been edited since. */
function shownDefault(
  context: FigWriteContext,
  component: DesignNode,
  { id, defaultValue }: ComponentPropertyDefinition,
): string {
  if (component.type !== 'COMPONENT') return defaultValue;
  const shown = layersBelow(context.graph, component.id).flatMap((layer) =>
    layer.componentPropertyReferences.flatMap(({ propertyId, field }) => {
      if (propertyId !== id || field === 'SLOT_CONTENT') return [];
      if (field === 'VISIBLE') return String(layer.visible);
      if (field === 'TEXT') return layer.text;
      // Once it is detached, it shows none.
      return layer.componentId === null ? [] : mainComponentOf(context, layer.componentId);
    }),
  );
  return shown.find((value) => value !== defaultValue) ?? defaultValue;
}

function writePublication(node: DesignNode): Fig.NodeChange {
  const { type, isPublishable, isSymbolPublishable, symbolDescription, symbolLinks } = node;
  return {
    ...definedFields<Fig.NodeChange>({
      componentKey: node.componentKey || undefined,
      sourceLibraryKey: node.sourceLibraryKey || undefined,
      publishID: parseFigGuidId(node.publishId),
      overrideKey: parseFigGuidId(node.overrideKey),
      sharedSymbolVersion: node.sharedSymbolVersion || undefined,
      publishedVersion: node.publishedVersion || undefined,
    }),
    ...((type === 'COMPONENT_SET' || isPublishable) && { isPublishable }),
    ...((type === 'COMPONENT' || isSymbolPublishable) && { isSymbolPublishable }),
    ...(node.isExposedInstance && { propsAreBubbled: true }),
    ...(symbolDescription && { symbolDescription }),
    ...(symbolLinks.length > 0 && { symbolLinks: symbolLinks.map((link) => ({ ...link })) }),
  };
}

const referenceFields = {
  VISIBLE: { nodeField: 'VISIBLE', resolvedDataType: 'BOOLEAN' },
  TEXT: { nodeField: 'TEXT_DATA', resolvedDataType: 'STRING' },
  INSTANCE_SWAP: { nodeField: 'OVERRIDDEN_SYMBOL_ID', resolvedDataType: 'SYMBOL_ID' },
  SLOT_CONTENT: { nodeField: 'SLOT_CONTENT_ID', resolvedDataType: 'SLOT_CONTENT_ID' },
} as const satisfies Record<ComponentPropertyReference['field'], object>;

/** The same references as newer programs read them, beside what the fields follow. */
export function propertyReferenceEntries(
  context: FigWriteContext,
  { componentPropertyReferences }: DesignNode,
): readonly Fig.VariableDataMapEntry[] {
  return componentPropertyReferences.map(({ propertyId, field }) => {
    const { nodeField, resolvedDataType } = referenceFields[field];
    const defId = propertyGuidForWrite(context, propertyId);
    return {
      variableField: nodeField,
      variableData: { value: { propRefValue: { defId } }, dataType: 'PROP_REF', resolvedDataType },
    };
  });
}
