import { type Constraint, type DesignNode, NodeMetadataKeys } from '#design/scene';
import { readComponentFields } from '../components/readComponentFields';
import { readComponentPropertyValues } from '../components/readComponentProperties';
import { clampValue } from '../records/recordFields';
import type * as Fig from '../schema/FigRecords';
import { convertGuides } from './convertGuides';
import { convertStackLayout, readSizeLimits } from './convertStackLayout';
import { readExportSettings } from './readExportSettings';
import { readGeometry } from './readGeometry';
import { readGridLayout } from './readGridLayout';
import { convertFigEffects, convertFigPaints } from './readPaints';
import { readPluginData } from './readPluginData';
import { readRecordMetadata } from './readRecordMetadata';
import { readStrokeSettings } from './readStrokeSettings';
import { readStyleId } from './readStyleId';
import { convertTextFields } from './text/convertTextFields';
import { applyTextPath, readTextPath } from './text/textPaths';
import { readBindingScales, readBoundVariables, readVariableModes } from './variableBindings';

/**
 * Writes into a node what a record says. A record speaks of few of the 150 fields that a node has: only these are read, and all others stay the
 * defaults that nodes share, which takes half of the time and of the memory.
 */
export function readNodeParts(record: Fig.NodeChange, blobs: readonly Uint8Array[], node: DesignNode): void {
  let said = 0;
  for (const field in record) said |= partsByField.get(field) ?? 0;
  for (let k = 0; k < nodeParts.length; k++)
    if (said & (1 << k)) Object.assign(node, nodeParts[k].read(record, blobs, node));
}

/** Some fields of a node, which has by then what the parts before this one say. */
type PartReader = (record: Fig.NodeChange, blobs: readonly Uint8Array[], node: DesignNode) => Partial<DesignNode>;

/** Each with the fields of a record that say it. */
export const nodeParts: readonly { readonly from: readonly (keyof Fig.NodeChange)[]; readonly read: PartReader }[] = [
  {
    from: ['horizontalConstraint', 'verticalConstraint'],
    read: (record) => ({
      horizontalConstraint: readConstraint(record.horizontalConstraint),
      verticalConstraint: readConstraint(record.verticalConstraint),
    }),
  },
  {
    from: ['opacity', 'visible', 'locked', 'blendMode'],
    read: ({ opacity = 1, visible = true, locked = false, blendMode = 'PASS_THROUGH' }) => ({
      opacity,
      visible,
      locked,
      blendMode,
    }),
  },
  {
    // In old files frames have nothing but a background.
    from: ['fillPaints', 'backgroundPaints'],
    read: ({ fillPaints, backgroundPaints }) => ({ fills: convertFigPaints(fillPaints ?? backgroundPaints) }),
  },
  {
    from: ['effects', 'layoutGrids', 'guides'],
    read: ({ effects, layoutGrids = [], guides }) => ({
      effects: convertFigEffects(effects),
      layoutGrids,
      guides: convertGuides(guides),
    }),
  },
  {
    // biome-ignore format: a list reads best in lines.
    from: [
      'styleIdForFill', 'styleIdForStrokeFill', 'styleIdForText', 'styleIdForEffect', 'styleIdForGrid',
      'inheritFillStyleID', 'inheritFillStyleIDForStroke', 'inheritTextStyleID',
      'inheritEffectStyleID', 'inheritGridStyleID',
    ] as const,
    read: (record) => ({
      fillStyleId: readStyleId(record.styleIdForFill, record.inheritFillStyleID),
      strokeStyleId: readStyleId(record.styleIdForStrokeFill, record.inheritFillStyleIDForStroke),
      textStyleId: readStyleId(record.styleIdForText, record.inheritTextStyleID),
      effectStyleId: readStyleId(record.styleIdForEffect, record.inheritEffectStyleID),
      gridStyleId: readStyleId(record.styleIdForGrid, record.inheritGridStyleID),
    }),
  },
  { from: ['styleType', 'internalOnly'], read: readPublishing },
  { from: ['mask', 'maskType', 'maskIsOutline', 'frameMaskDisabled', 'resizeToFit'], read: readMask },
  {
    // biome-ignore format: a list reads best in lines.
    from: [
      'cornerRadius', 'rectangleTopLeftCornerRadius', 'rectangleTopRightCornerRadius',
      'rectangleBottomRightCornerRadius', 'rectangleBottomLeftCornerRadius',
      'rectangleCornerRadiiIndependent', 'cornerSmoothing',
    ] as const,
    read: readCorners,
  },
  { from: ['type', 'booleanOperation', 'count', 'starInnerScale'], read: readShape },
  { from: ['type', 'textData', 'fontName'], read: readText },
  {
    // biome-ignore format: a list reads best in lines.
    from: [
      'stackMode', 'stackSpacing', 'stackPadding', 'stackVerticalPadding', 'stackHorizontalPadding',
      'stackPaddingRight', 'stackPaddingBottom', 'stackPrimarySizing', 'stackCounterSizing',
      'stackPrimaryAlignItems', 'stackJustify', 'stackCounterAlignItems', 'stackCounterAlign',
      'stackWrap', 'stackCounterSpacing', 'stackPositioning', 'stackChildPrimaryGrow',
      'stackChildAlignSelf', 'stackCounterAlignContent', 'stackReverseZIndex', 'bordersTakeSpace',
    ] as const,
    read: convertStackLayout,
  },
  { from: ['pluginData'], read: readGridLayout },
  { from: ['vectorData', 'fillGeometry', 'strokeGeometry', 'arcData'], read: readGeometry },
  {
    // biome-ignore format: a list reads best in lines.
    from: [
      'vectorData', 'strokePaints', 'strokeWeight', 'strokeAlign', 'strokeCap', 'strokeJoin',
      'dashPattern', 'borderTopWeight', 'borderRightWeight', 'borderBottomWeight', 'borderLeftWeight',
      'borderStrokeWeightsIndependent', 'miterLimit',
    ] as const,
    read: (record, _blobs, { vectorNetwork }) => readStrokeSettings(record, vectorNetwork),
  },
  { from: ['minSize', 'maxSize', 'targetAspectRatio'], read: readSizeLimits },
  {
    from: ['variableConsumptionMap', 'parameterConsumptionMap', 'pluginData', 'fillPaints', 'strokePaints'] as const,
    read: readBindings,
  },
  { from: ['variableModeBySetMap'], read: (record) => ({ variableModes: readVariableModes(record) }) },
  { from: ['autoRename'], read: ({ autoRename = true }) => ({ autoRename }) },
  {
    from: ['pluginData'],
    read: (record) => ({
      pluginData: readPluginData(record),
      layoutDirection: readRecordMetadata(record, NodeMetadataKeys.layoutDirection) ?? 'AUTO',
      librarySource: readRecordMetadata(record, NodeMetadataKeys.librarySource),
    }),
  },
  { from: ['pluginData', 'exportSettings'], read: (record) => ({ exportSettings: readExportSettings(record) }) },
  {
    from: ['pluginRelaunchData'],
    read: ({ pluginRelaunchData = [] }) => ({
      pluginRelaunchData: pluginRelaunchData.map(
        ({ pluginID: pluginId = '', command = '', message = '', isDeleted = false }) => ({
          pluginId,
          command,
          message,
          isDeleted,
        }),
      ),
    }),
  },
  {
    // biome-ignore format: a list reads best in lines.
    from: [
      'symbolData', 'componentPropDefs', 'componentPropRefs', 'componentPropAssignments',
      'isStateGroup', 'stateGroupPropertyValueOrders', 'variantPropSpecs', 'componentKey',
      'sourceLibraryKey', 'publishID', 'overrideKey', 'sharedSymbolVersion', 'publishedVersion',
      'isPublishable', 'isSymbolPublishable', 'propsAreBubbled', 'symbolDescription', 'symbolLinks',
    ] as const,
    read: readComponentFields,
  },
  { from: ['name', 'variantPropSpecs', 'componentPropDefs'], read: readVariant },
  {
    from: ['vectorData', 'textPathStart'],
    read: (record, blobs, node) => applyTextPath(node, readTextPath(record, blobs), record),
  },
];

/** A bit for each part that looks at a field. */
const partsByField = new Map<string, number>();
for (const [k, { from }] of nodeParts.entries())
  for (const field of from) partsByField.set(field, (partsByField.get(field) ?? 0) | (1 << k));

function readConstraint(value: string | undefined): Constraint {
  return constraints.find((each) => each === value) ?? 'MIN';
}

const constraints = ['CENTER', 'MAX', 'STRETCH', 'SCALE'] as const;

function readPublishing({ styleType, internalOnly }: Fig.NodeChange): Partial<DesignNode> {
  const sharedStyleType = styleTypes.find((type) => type === styleType) ?? null;
  return { internalOnly: internalOnly === true || sharedStyleType !== null, sharedStyleType };
}

const styleTypes = ['FILL', 'TEXT', 'EFFECT', 'GRID'] as const;

function readMask(record: Fig.NodeChange): Partial<DesignNode> {
  const { mask = false, maskType = 'ALPHA', maskIsOutline = false, frameMaskDisabled, resizeToFit } = record;
  return {
    isMask: mask,
    // Files have one name for both kinds of outlines.
    maskType: maskType === 'OUTLINE' ? 'VECTOR' : maskType,
    maskIsOutline,
    clipsContent: frameMaskDisabled === false && resizeToFit !== true,
  };
}

function readCorners(record: Fig.NodeChange): Partial<DesignNode> {
  const { cornerRadius = 0 } = record;
  return {
    cornerRadius,
    topLeftRadius: record.rectangleTopLeftCornerRadius ?? cornerRadius,
    topRightRadius: record.rectangleTopRightCornerRadius ?? cornerRadius,
    bottomRightRadius: record.rectangleBottomRightCornerRadius ?? cornerRadius,
    bottomLeftRadius: record.rectangleBottomLeftCornerRadius ?? cornerRadius,
    independentCorners: record.rectangleCornerRadiiIndependent ?? false,
    cornerSmoothing: record.cornerSmoothing ?? 0,
  };
}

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

/** Other layers have the defaults of a text, unless they hold one. */
function readText(record: Fig.NodeChange, blobs: readonly Uint8Array[]): Partial<DesignNode> {
  const { type, textData, fontName } = record;
  return type === 'TEXT' || type === 'TEXT_PATH' || textData || fontName ? convertTextFields(record, blobs) : {};
}

function readBindings(record: Fig.NodeChange): Partial<DesignNode> {
  const boundVariables = readBoundVariables(record, readRecordMetadata(record, NodeMetadataKeys.boundVariables) ?? {});
  const isBound = Object.keys(boundVariables).length > 0;
  return isBound ? { boundVariables, variableBindingScales: readBindingScales(record) } : {};
}

/** What a variant stands for stands in its name, and so it may in any other. */
function readVariant(record: Fig.NodeChange): Partial<DesignNode> {
  if (!record.variantPropSpecs && !record.name?.includes('=')) return {};
  return { componentPropertyValues: readComponentPropertyValues(record) };
}
