import { type Constraint, type DesignNode, NodeMetadataKeys } from '#design/scene';
import { readComponentFields } from '../components/readComponentFields';
import { blankNode } from '../records/blankNode';
import { clampValue } from '../records/recordFields';
import type * as Fig from '../schema/FigRecords';
import { convertGuides } from './convertGuides';
import { convertStackLayout, readSizeLimits } from './convertStackLayout';
import { figTransformToPlacement } from './figTransformToPlacement';
import { type ImportedNodeType, resolveImportedNodeType } from './nodeTypes';
import { readExportSettings } from './readExportSettings';
import { readGeometry } from './readGeometry';
import { readGridLayout } from './readGridLayout';
import { convertFigEffects, convertFigPaints } from './readPaints';
import { readRecordMetadata } from './readRecordMetadata';
import { readStrokeSettings } from './readStrokeSettings';
import { readStyleId } from './readStyleId';
import { readOccurrenceMetadata, readSourceMetadata } from './source/readSourceMetadata';
import { convertTextFields } from './text/convertTextFields';
import { applyTextPath, readTextPath } from './text/textPaths';
import { readBindingScales, readBoundVariables, readVariableModes } from './variableBindings';

export interface ConvertedNode {
  /** What it becomes. */
  readonly nodeType: ImportedNodeType;
  /** Not yet in any design, and without an id. */
  readonly node: DesignNode;
}

/**
 * What a record of a file is as a layer. `blobs` are those that it names by their numbers. What the studio doesn't model stays in the node's
 * source for the way back, but for an occurrence, a layer that an instance shows.
 */
export function convertNodeChange(
  record: Fig.NodeChange,
  blobs: readonly Uint8Array[],
  mode: 'source' | 'occurrence' = 'source',
): ConvertedNode {
  const nodeType = resolveImportedNodeType(record);
  const type = nodeType === 'DOCUMENT' || nodeType === 'VARIABLE' ? 'FRAME' : nodeType;
  // To join all these into a new record takes five times as long as to write them into one that has the fields.
  const node = blankNode(type);
  const write = (fields: Partial<DesignNode>) => Object.assign(node, fields);
  write({
    name: record.name ?? nodeType,
    source: mode === 'source' ? readSourceMetadata(record, blobs) : readOccurrenceMetadata(record),
    horizontalConstraint: readConstraint(record.horizontalConstraint),
    verticalConstraint: readConstraint(record.verticalConstraint),
  });
  write(figTransformToPlacement(record, type));
  write(readLook(record));
  write(readCorners(record));
  write(readShape(record));
  if (record.textData || record.fontName) write(convertTextFields(record, blobs));
  write(convertStackLayout(record));
  write(readGridLayout(record));
  write(readGeometry(record, blobs));
  write(readStrokeSettings(record, node.vectorNetwork));
  write(readSizeLimits(record));
  write(readBindings(record));
  write(readExtras(record));
  write(readComponentFields(record));
  write(applyTextPath(node, readTextPath(record, blobs), record));
  return { nodeType, node };
}

function readLook(record: Fig.NodeChange) {
  const { styleType, maskType = 'ALPHA' } = record;
  const sharedStyleType = styleTypes.find((type) => type === styleType) ?? null;
  return {
    opacity: record.opacity ?? 1,
    visible: record.visible ?? true,
    locked: record.locked ?? false,
    internalOnly: record.internalOnly === true || sharedStyleType !== null,
    blendMode: record.blendMode ?? 'PASS_THROUGH',
    // In old files frames have nothing but a background.
    fills: convertFigPaints(record.fillPaints ?? record.backgroundPaints),
    effects: convertFigEffects(record.effects),
    layoutGrids: record.layoutGrids ?? [],
    guides: convertGuides(record.guides),
    fillStyleId: readStyleId(record.styleIdForFill, record.inheritFillStyleID),
    strokeStyleId: readStyleId(record.styleIdForStrokeFill, record.inheritFillStyleIDForStroke),
    textStyleId: readStyleId(record.styleIdForText, record.inheritTextStyleID),
    effectStyleId: readStyleId(record.styleIdForEffect, record.inheritEffectStyleID),
    gridStyleId: readStyleId(record.styleIdForGrid, record.inheritGridStyleID),
    sharedStyleType,
    isMask: record.mask ?? false,
    // Files have one name for both kinds of outlines.
    maskType: maskType === 'OUTLINE' ? 'VECTOR' : maskType,
    maskIsOutline: record.maskIsOutline ?? false,
    clipsContent: record.frameMaskDisabled === false && record.resizeToFit !== true,
  } satisfies Partial<DesignNode>;
}

const styleTypes = ['FILL', 'TEXT', 'EFFECT', 'GRID'] as const;

function readCorners(record: Fig.NodeChange) {
  const { cornerRadius = 0 } = record;
  return {
    cornerRadius,
    topLeftRadius: record.rectangleTopLeftCornerRadius ?? cornerRadius,
    topRightRadius: record.rectangleTopRightCornerRadius ?? cornerRadius,
    bottomRightRadius: record.rectangleBottomRightCornerRadius ?? cornerRadius,
    bottomLeftRadius: record.rectangleBottomLeftCornerRadius ?? cornerRadius,
    independentCorners: record.rectangleCornerRadiiIndependent ?? false,
    cornerSmoothing: record.cornerSmoothing ?? 0,
  } satisfies Partial<DesignNode>;
}

/** Only what the record has; the others have their defaults. */
function readShape({
  type,
  booleanOperation,
  count,
  starInnerScale = Number.NaN,
}: Fig.NodeChange): Partial<DesignNode> {
  return {
    ...(type === 'BOOLEAN_OPERATION' && {
      booleanOperation: booleanOperations[booleanOperation ?? 'UNION'] ?? 'UNION',
    }),
    ...(count !== undefined && { pointCount: clampValue(count, 3, 60) }),
    ...(Number.isFinite(starInnerScale) && { starInnerRadius: clampValue(starInnerScale, 0, 1) }),
  };
}

const booleanOperations: Readonly<Record<string, DesignNode['booleanOperation']>> = {
  SUBTRACT: 'SUBTRACT',
  INTERSECT: 'INTERSECT',
  EXCLUDE: 'EXCLUDE',
  XOR: 'EXCLUDE',
};

function readConstraint(value: string | undefined): Constraint {
  return constraints.find((each) => each === value) ?? 'MIN';
}

const constraints = ['CENTER', 'MAX', 'STRETCH', 'SCALE'] as const;

function readBindings(record: Fig.NodeChange) {
  const remembered = readRecordMetadata(record, NodeMetadataKeys.boundVariables) ?? {};
  return {
    boundVariables: readBoundVariables(record, remembered),
    variableBindingScales: readBindingScales(record),
    variableAssignmentScales: {},
    variableModes: readVariableModes(record),
  } satisfies Partial<DesignNode>;
}

function readExtras(record: Fig.NodeChange) {
  return {
    expanded: true,
    autoRename: record.autoRename ?? true,
    layoutDirection: readRecordMetadata(record, NodeMetadataKeys.layoutDirection) ?? 'AUTO',
    exportSettings: readExportSettings(record),
    pluginData: readPluginData(record),
    pluginRelaunchData: (record.pluginRelaunchData ?? []).map(
      ({ pluginID: pluginId = '', command = '', message = '', isDeleted = false }) => ({
        ...{ pluginId, command, message, isDeleted },
      }),
    ),
    librarySource: readRecordMetadata(record, NodeMetadataKeys.librarySource),
  } satisfies Partial<DesignNode>;
}

/** What extensions keep with a layer, the studio's own entries included. */
export function readPluginData({ pluginData = [] }: Fig.NodeChange): DesignNode['pluginData'] {
  return pluginData.map(({ pluginID: pluginId = '', key = '', value = '' }) => ({ pluginId, key, value }));
}
