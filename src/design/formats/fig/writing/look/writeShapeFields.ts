/*
 * Turns the look of a node into fields of a file record: strokes, corners, effects, constraints,
 * styles, grids and guides. The main function merges partial records from its helpers into one
 * object, in which a later part would win over an earlier one with the same field. Many fields are
 * left out at a default value, so whatever reads the record has to assume the same defaults. The
 * write context is passed on where paints, effects, text or style references need it.
 */
import type { DesignNode, Effect, VectorVertex } from '#design/scene';
import { usualNode } from '../../records/blankNode';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { styleReference } from '../identity/styleReferences';
import { serializeTextProps } from '../text/serializeTextProps';
import { fillPaintsWithBindings, safeColor } from './figPaints';
import { guidesToFig, layoutGridToFig } from './layoutGrids';
import { writeStrokeBase } from './strokeBase';
import { withUnseenParts } from './unseenParts';

/** What a node says of itself, in its own record and where an instance changes it. What has its usual value is left out. */
export function writeShapeFields(context: FigWriteContext, node: DesignNode): Fig.NodeChange {
  const { type, fills, arcData, strokeMiterLimit, pointCount, starInnerRadius, booleanOperation = 'UNION' } = node;
  // Values of a blank node of this type, against which the star and polygon numbers are compared.
  // A star writes both count and starInnerScale even at their usual values; other shapes write one
  // only where it differs.
  const usual = usualNode(type);
  // Files have one outline for all strokes of a node.
  const { cap: strokeCap = node.strokeCap, join: strokeJoin = node.strokeJoin } = node.strokes[0] ?? {};
  // The node's own dashes are those that its first stroke had when it was read, and may be gone with that.
  const { dashPattern = [] } = node.strokes[0] ?? node;
  // Whoever doesn't say it has the join of its vertices.
  const saysJoin = strokeJoin !== 'MITER' || node.vectorNetwork?.vertices.some(hasJoin);
  // Spreading false, undefined or an empty string adds no field, so each condition decides whether
  // its field exists at all. frameMaskDisabled is the reverse of clipsContent and is written even
  // when false, except for a VECTOR. The dash pattern is copied, so that the record doesn't share
  // its array with the node.
  return {
    ...writeStrokeBase(node),
    ...(node.blendMode !== 'PASS_THROUGH' && { blendMode: node.blendMode }),
    ...(node.locked && { locked: true }),
    ...writeBorderWeights(node),
    ...(fills.length > 0 && { fillPaints: fillPaintsWithBindings(context, node) }),
    ...serializeCornerRadii(node),
    // Shapes that were one keep both in files.
    ...((type === 'POLYGON' || type === 'STAR' || pointCount !== usual.pointCount) && { count: pointCount }),
    ...((type === 'STAR' || starInnerRadius !== usual.starInnerRadius) && { starInnerScale: starInnerRadius }),
    ...(node.effects.length > 0 && {
      effects: withUnseenParts(context, node, 'effects', node.effects.map(effectToFig)),
    }),
    ...(type === 'TEXT' && serializeTextProps(context, node)),
    ...(type !== 'VECTOR' && { frameMaskDisabled: !node.clipsContent }),
    ...writeStyleGridGuideFields(context, node),
    ...(node.horizontalConstraint !== 'MIN' && { horizontalConstraint: node.horizontalConstraint }),
    ...(node.verticalConstraint !== 'MIN' && { verticalConstraint: node.verticalConstraint }),
    ...(strokeCap !== 'NONE' && { strokeCap }),
    ...(saysJoin && { strokeJoin }),
    ...(strokeMiterLimit !== usualMiterLimit && { miterLimit: strokeMiterLimit }),
    ...(dashPattern.length > 0 && { dashPattern: [...dashPattern] }),
    ...(arcData && { arcData }),
    ...(type === 'BOOLEAN_OPERATION' && {
      booleanOperation: booleanOperation === 'EXCLUDE' ? 'XOR' : booleanOperation,
    }),
    ...(node.handleMirroring !== 'NONE' && { handleMirroring: node.handleMirroring }),
    ...(!node.autoRename && { autoRename: false }),
  };
}

/**
 * A limit of 4 is left out, while 10 is written as miterLimit 10.
 */
const usualMiterLimit = 4;

/**
 * An explicit MITER on a vertex counts as well. One such vertex makes the record state the node's
 * join, even where that is MITER and would otherwise be left out.
 */
function hasJoin({ strokeJoin }: VectorVertex): boolean {
  return strokeJoin !== undefined;
}

function writeBorderWeights(node: DesignNode): Fig.NodeChange {
  const { borderTopWeight, borderRightWeight, borderBottomWeight, borderLeftWeight, independentStrokeWeights } = node;
  const weights = { borderTopWeight, borderRightWeight, borderBottomWeight, borderLeftWeight };
  // The four weights go out together or not at all: a top of 2 with zeros elsewhere writes the
  // zeros, too. They are kept even if the independent flag is off, and the flag is then left out.
  return {
    ...(independentStrokeWeights && { borderStrokeWeightsIndependent: true }),
    ...((independentStrokeWeights || Object.values(weights).some(Boolean)) && weights),
  };
}

function serializeCornerRadii(node: DesignNode): Fig.NodeChange {
  const { cornerRadius, topLeftRadius, topRightRadius, bottomLeftRadius, bottomRightRadius, cornerSmoothing } = node;
  const hasOwnCorners = Math.max(topLeftRadius, topRightRadius, bottomLeftRadius, bottomRightRadius) > 0;
  // Radii of 8, 0, 0 and 0 have a maximum of 8, so all four are written, with the flag as it
  // stands, even if false. Where independentCorners is on, four zeros are written as well. A
  // cornerRadius above 0 goes beside them and doesn't replace them.
  return {
    ...(cornerRadius > 0 && { cornerRadius }),
    ...((hasOwnCorners || node.independentCorners) && {
      rectangleCornerRadiiIndependent: node.independentCorners,
      rectangleTopLeftCornerRadius: topLeftRadius,
      rectangleTopRightCornerRadius: topRightRadius,
      rectangleBottomLeftCornerRadius: bottomLeftRadius,
      rectangleBottomRightCornerRadius: bottomRightRadius,
    }),
    ...(cornerSmoothing > 0 && { cornerSmoothing }),
  };
}

function effectToFig(effect: Effect): Fig.Effect {
  const { type, color, offset, radius, spread, visible, blendMode = 'NORMAL', showShadowBehindNode } = effect;
  // LAYER_BLUR alone changes its name here. A showShadowBehindNode of false is still written,
  // since only undefined leaves it out.
  return {
    type: type === 'LAYER_BLUR' ? 'FOREGROUND_BLUR' : type,
    color: safeColor(color),
    offset,
    radius,
    spread,
    visible,
    blendMode,
    ...(showShadowBehindNode !== undefined && { showShadowBehindNode }),
  };
}

function writeStyleGridGuideFields(context: FigWriteContext, node: DesignNode): Fig.NodeChange {
  const { fillStyleId, strokeStyleId, textStyleId, effectStyleId, gridStyleId, layoutGrids, guides } = node;
  // A style id that is null or empty adds no field; one that is set goes through styleReference
  // and isn't written as it stands.
  return {
    ...(fillStyleId && { styleIdForFill: styleReference(context, fillStyleId) }),
    ...(strokeStyleId && { styleIdForStrokeFill: styleReference(context, strokeStyleId) }),
    ...(textStyleId && { styleIdForText: styleReference(context, textStyleId) }),
    ...(effectStyleId && { styleIdForEffect: styleReference(context, effectStyleId) }),
    ...(gridStyleId && { styleIdForGrid: styleReference(context, gridStyleId) }),
    ...(layoutGrids.length > 0 && { layoutGrids: layoutGrids.map(layoutGridToFig) }),
    ...(guides.length > 0 && { guides: guidesToFig(guides) }),
  };
}
