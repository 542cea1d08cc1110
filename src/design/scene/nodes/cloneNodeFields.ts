import { cloneInstanceOverrides } from '../components/InstanceOverrides';
import { cloneVectorNetwork } from '../geometry/vectorNetworks';
import {
  cloneEach,
  cloneEffects,
  cloneGeometry,
  clonePaints,
  cloneStrokes,
  cloneStyleRuns,
  cloneTextGlyphs,
} from './cloneRecords';
import type { DesignNode, NodeField } from './DesignNode';
import { createSourceMetadata } from './SourceMetadata';

export type CopiedNodeFields = Omit<DesignNode, 'id' | 'parentId' | 'childIds'>;

/**
 * Everything that a copy of the node starts with. With a `componentId` the copy is one that follows this node in an instance, and new to
 * the file. A "fig-import" copy shares lists and records with the node, for the reader fills it from the file anyway.
 */
export function cloneNodeFields(
  node: DesignNode,
  componentId: string | null,
  mode: 'deep' | 'fig-import' = 'deep',
): CopiedNodeFields {
  const { id: _id, parentId: _parentId, childIds: _childIds, ...fields } = node;
  const copy: Record<string, unknown> = fields;
  for (const field of mode === 'deep' ? copiedFields : mapFields) {
    if (node[field] !== undefined) copy[field] = cloneField(field, node[field]);
    else if (listFields.has(field)) copy[field] = [];
  }
  if (componentId !== null) fields.componentId = componentId;
  if (componentId !== null || mode === 'fig-import') fields.source = createSourceMetadata();
  return fields;
}

/** A value of the field that shares no list, record or byte with the given one. */
export function cloneField<Field extends NodeField>(field: Field, value: DesignNode[Field]): DesignNode[Field] {
  const clone: ((value: NonNullable<DesignNode[Field]>) => DesignNode[Field]) | undefined = cloneByField[field];
  return clone && value ? clone(value) : value;
}

type FieldClones = { readonly [Field in NodeField]?: (value: NonNullable<DesignNode[Field]>) => DesignNode[Field] };

const mapClones = {
  boundVariables: cloneRecord,
  variableBindingScales: cloneRecord,
  variableAssignmentScales: cloneRecord,
  variableModes: cloneRecord,
  componentPropertyAssignments: cloneRecord,
  componentPropertyValues: cloneRecord,
  instanceOverrides: cloneInstanceOverrides,
} satisfies FieldClones;

const cloneByField: FieldClones = {
  ...mapClones,
  source: structuredClone,
  fills: clonePaints,
  textDecorationFills: clonePaints,
  strokes: cloneStrokes,
  effects: cloneEffects,
  styleRuns: cloneStyleRuns,
  fillGeometry: cloneGeometry,
  strokeGeometry: cloneGeometry,
  layoutGrids: (grids) => grids.map((grid) => ({ ...grid, ...(grid.color && { color: { ...grid.color } }) })),
  guides: cloneEach,
  fontVariations: cloneEach,
  fontFeatures: cloneEach,
  textParagraphs: cloneEach,
  dashPattern: (lengths) => [...lengths],
  gridTemplateColumns: cloneEach,
  gridTemplateRows: cloneEach,
  componentPropertyDefinitions: structuredClone,
  componentPropertyReferences: cloneEach,
  symbolLinks: cloneEach,
  variantPropSpecs: cloneEach,
  pluginData: cloneEach,
  pluginRelaunchData: cloneEach,
  exportSettings: cloneEach,
  librarySource: structuredClone,
  derivedLayout: cloneRecord,
  arcData: ({ startingAngle, endingAngle, innerRadius }) => ({ startingAngle, endingAngle, innerRadius }),
  vectorNetwork: cloneVectorNetwork,
  textPicture: (bytes) => new Uint8Array(bytes),
  derivedTextGlyphs: cloneTextGlyphs,
  textPathData: (path) => ({
    ...path,
    network: cloneVectorNetwork(path.network),
    normalizedSize: { ...path.normalizedSize },
  }),
  textPathBox: cloneRecord,
  gridPosition: cloneRecord,
  targetAspectRatio: cloneRecord,
};

/** Lists that a copy has even where an incomplete record lacks them. */
const listFields: ReadonlySet<string> = new Set<NodeField>([
  'gridTemplateColumns',
  'gridTemplateRows',
  'componentPropertyDefinitions',
  'componentPropertyReferences',
  'symbolLinks',
  'variantPropSpecs',
  'pluginData',
  'pluginRelaunchData',
  'exportSettings',
]);

const mapFields = Object.keys(mapClones) as (keyof typeof mapClones)[];
const copiedFields = Object.keys(cloneByField) as NodeField[];

function cloneRecord<Value extends object>(value: Value): Value {
  return { ...value };
}
