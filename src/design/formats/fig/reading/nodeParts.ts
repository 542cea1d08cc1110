/*
 * Fills a node from a record part by part, running only the readers whose fields the record has.
 * The table of readers is joined with the field rows into `nodeParts`, where a part's place is
 * also its bit, and `partsByField` gives for a field the bits of the parts that look at it.
 * `readNodeParts` gathers these bits from the record, then runs the chosen readers in the table's
 * order and assigns each result to the node. So a later part sees, and may overwrite, what earlier
 * ones wrote. A reader that looks at a field not named for its part risks being passed over when
 * the record has only that field.
 */
import { type Constraint, type DesignNode, NodeMetadataKeys } from '#design/scene';
import { readComponentFields } from '../components/readComponentFields';
import { readComponentPropertyValues } from '../components/readComponentProperties';
import type { PartName } from '../fields/FigFieldRow';
import { type FieldOfPart, figFieldRows } from '../fields/figFields';
import { clampValue } from '../records/recordFields';
import type * as Fig from '../schema/FigRecords';
import { convertGuides } from './convertGuides';
import { convertStackLayout, readSizeLimits } from './convertStackLayout';
import { isDrawnInParts, readDrawnParts } from './drawnParts';
import { fillPaintsOf } from './frameBackgrounds';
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
  // The first reader has bit 0 and the second bit 1, so `said` of 3 runs just constraints and
  // base. A reader may return undefined: Object.assign ignores it and the node keeps its defaults.
  for (let k = 0; k < nodeParts.length; k++)
    if (said & (1 << k)) Object.assign(node, nodeParts[k].read(record, blobs, node));
}

type PartReaders = {
  /** All that the part says, or nothing. The node has by then what the parts before this one say. */
  readonly [Part in PartName]: (
    record: Fig.NodeChange,
    blobs: readonly Uint8Array[],
    node: DesignNode,
  ) => Pick<DesignNode, FieldOfPart<Part>> | undefined;
};

/**
 * The order of the keys is the order of reading. Strokes take the node's `vectorNetwork` and
 * textPath takes the whole node, so both must stay behind the parts that they build on.
 */
const readers: PartReaders = {
  constraints: (record) => ({
    horizontalConstraint: readConstraint(record.horizontalConstraint),
    verticalConstraint: readConstraint(record.verticalConstraint),
  }),
  base: ({ opacity = 1, visible = true, locked = false, blendMode = 'PASS_THROUGH' }) => ({
    opacity,
    visible,
    locked,
    blendMode,
  }),
  // Records without `fillPaints` may still get a fill from their background: a colour with alpha
  // 0.5 and a `backgroundOpacity` of 0.5 gives one solid paint of opacity 0.25.
  fills: (record) => ({ fills: convertFigPaints(fillPaintsOf(record)) }),
  effects: ({ effects, layoutGrids = [], guides }) => ({
    effects: convertFigEffects(effects),
    layoutGrids,
    guides: convertGuides(guides),
  }),
  styles: (record) => ({
    fillStyleId: readStyleId(record.styleIdForFill),
    strokeStyleId: readStyleId(record.styleIdForStrokeFill),
    textStyleId: readStyleId(record.styleIdForText),
    effectStyleId: readStyleId(record.styleIdForEffect),
    gridStyleId: readStyleId(record.styleIdForGrid),
  }),
  publishing: readPublishing,
  masks: readMask,
  corners: readCorners,
  shape: readShape,
  text: readText,
  stack: convertStackLayout,
  grid: readGridLayout,
  // For a record drawn in parts, the drawn outline replaces `fillGeometry`, and its fills replace
  // those of the fills part. That works only because geometry comes after fills in this table.
  geometry: (record, blobs) => ({
    ...readGeometry(record, blobs),
    ...(isDrawnInParts(record) && readDrawnParts(record, blobs)),
  }),
  strokes: (record, _blobs, { vectorNetwork }) => readStrokeSettings(record, vectorNetwork),
  limits: readSizeLimits,
  bindings: readBindings,
  modes: (record) => ({ variableModes: readVariableModes(record) }),
  autoRename: ({ autoRename = true }) => ({ autoRename }),
  plugins: (record) => ({
    pluginData: readPluginData(record),
    layoutDirection: readRecordMetadata(record, NodeMetadataKeys.layoutDirection) ?? 'AUTO',
    librarySource: readRecordMetadata(record, NodeMetadataKeys.librarySource),
  }),
  exports: (record) => ({ exportSettings: readExportSettings(record) }),
  relaunch: ({ pluginRelaunchData = [] }) => ({
    pluginRelaunchData: pluginRelaunchData.map(
      ({ pluginID: pluginId = '', command = '', message = '', isDeleted = false }) => ({
        pluginId,
        command,
        message,
        isDeleted,
      }),
    ),
  }),
  components: readComponentFields,
  variant: readVariant,
  textPath: (record, blobs, node) => applyTextPath(node, readTextPath(record, blobs), record),
};

/** Each with the fields of a record that say it. */
export const nodeParts = Object.entries(readers).map(([name, read]) => ({
  from: [...new Set(figFieldRows.flatMap(([, { part, from }]) => (part === name ? from : [])))],
  read,
}));

/** A bit for each part that looks at a field. */
const partsByField = new Map<string, number>();
// Bits are joined because one field may serve several parts. Shifts work on 32 bits, which the 24
// parts fit into; a 33rd part would share the bit of the first.
for (const [k, { from }] of nodeParts.entries())
  for (const field of from) partsByField.set(field, (partsByField.get(field) ?? 0) | (1 << k));

function readConstraint(value: string | undefined): Constraint {
  // MIN isn't in the list, as it is what everything else, missing or unknown, becomes.
  return constraints.find((each) => each === value) ?? 'MIN';
}

const constraints = ['CENTER', 'MAX', 'STRETCH', 'SCALE'] as const;

function readPublishing({ styleType, internalOnly }: Fig.NodeChange) {
  const sharedStyleType = styleTypes.find((type) => type === styleType) ?? null;
  // A style of a known type is internal even if the record says `internalOnly: false`. With a type
  // that isn't known, the record's own flag decides.
  return { internalOnly: internalOnly === true || sharedStyleType !== null, sharedStyleType };
}

const styleTypes = ['FILL', 'TEXT', 'EFFECT', 'GRID'] as const;

function readMask(record: Fig.NodeChange): Pick<DesignNode, FieldOfPart<'masks'>> {
  const { mask = false, maskType = 'ALPHA', maskIsOutline = false, frameMaskDisabled, resizeToFit } = record;
  // Clipping needs an explicit `frameMaskDisabled: false`. A record without the field doesn't
  // clip, and `resizeToFit` turns clipping off in any case.
  return {
    isMask: mask,
    // Files have one name for both kinds of outlines.
    maskType: maskType === 'OUTLINE' ? 'VECTOR' : maskType,
    maskIsOutline,
    clipsContent: frameMaskDisabled === false && resizeToFit !== true,
  };
}

function readCorners(record: Fig.NodeChange): Pick<DesignNode, FieldOfPart<'corners'>> {
  const { cornerRadius = 0 } = record;
  // A corner's own 0 counts, as `??` passes over only null and undefined: a `cornerRadius` of 8
  // with a top left radius of 0 gives 0, 8, 8, 8.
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

function readShape(
  { type, booleanOperation = 'UNION', count, starInnerScale = Number.NaN }: Fig.NodeChange,
  _blobs: readonly Uint8Array[],
  node: DesignNode,
): Pick<DesignNode, FieldOfPart<'shape'>> {
  // A count of 100 becomes 60 and one of 2 becomes 3, while a missing count leaves the node's own.
  // The NaN default of `starInnerScale` lets one check catch both missing and broken values. Only
  // boolean operations get the `booleanOperation` key.
  return {
    ...(type === 'BOOLEAN_OPERATION' && { booleanOperation: booleanOperations[booleanOperation] ?? 'UNION' }),
    pointCount: count === undefined ? node.pointCount : clampValue(count, 3, 60),
    starInnerRadius: Number.isFinite(starInnerScale) ? clampValue(starInnerScale, 0, 1) : node.starInnerRadius,
  };
}

/**
 * UNION needs no entry, since the reader falls back to it for names that aren't here. XOR and
 * EXCLUDE are one operation in a node.
 */
const booleanOperations: Readonly<Record<string, DesignNode['booleanOperation']>> = {
  SUBTRACT: 'SUBTRACT',
  INTERSECT: 'INTERSECT',
  EXCLUDE: 'EXCLUDE',
  XOR: 'EXCLUDE',
};

/** Other layers have the defaults of a text, unless they hold one. */
function readText(record: Fig.NodeChange, blobs: readonly Uint8Array[]) {
  const { type, textData, fontName } = record;
  return type === 'TEXT' || type === 'TEXT_PATH' || textData || fontName ? convertTextFields(record, blobs) : undefined;
}

function readBindings(record: Fig.NodeChange) {
  // Bindings noted in the metadata are handed along, or an empty object if there are none. When
  // nothing is bound, undefined leaves the node's shared defaults alone and the scales aren't
  // read.
  const boundVariables = readBoundVariables(record, readRecordMetadata(record, NodeMetadataKeys.boundVariables) ?? {});
  const isBound = Object.keys(boundVariables).length > 0;
  return isBound ? { boundVariables, variableBindingScales: readBindingScales(record) } : undefined;
}

/** What a variant stands for stands in its name. Those of other layers mean nothing. */
function readVariant(record: Fig.NodeChange) {
  // A SYMBOL named `Size=Large` is read as a variant, one named `Button` only if it has
  // `variantPropSpecs`.
  if (record.type !== 'SYMBOL' || (!record.variantPropSpecs && !record.name?.includes('='))) return undefined;
  return { componentPropertyValues: readComponentPropertyValues(record) };
}
